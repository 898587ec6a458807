// The icon in the tray or the menu bar, where the program is while its window is away.
import type { MenuItem, Tray } from '../host.ts';
import type { Program } from './program.ts';

/**
 * Makes the tray icon and builds its whole menu anew from the current state at each paint. A
 * choice that changes the widget or the start at login ends in another paint, so the ticks follow.
 * Before `makeTray` has run, painting does nothing. The keys are only displayed in this menu; they
 * are registered when the program starts.
 */
export const ADD_KEYS = 'CommandOrControl+Shift+Space';
const SIZES = [
  ['widgetOff', ''],
  ['widgetSmall', 'small'],
  ['widgetMedium', 'medium'],
  ['widgetLarge', 'large'],
] as const;

export function tray(p: Program) {
  let icon: Tray | null = null;
  const word = (name: string) => p.tr(`v2.desktop.${name}`);

  const widgetMenu = (): MenuItem[] => {
    const top = p.settings.widget?.top === true;
    return [
      ...SIZES.map(
        ([name, size]): MenuItem => ({
          label: word(name),
          kind: 'radio',
          on: p.widgetSize() === size,
          choose: () => void p.setWidget({ size }),
        }),
      ),
      { kind: 'line' },
      { label: word('widgetTop'), kind: 'check', on: top, choose: () => void p.setWidget({ top: !top }) },
    ];
  };

  function paintTray(): void {
    const shown = !!p.widgetSize();
    // While a widget is shown, the login item is ticked and locked, whatever `loginOn` says.
    const on = shown || p.loginOn();
    const next = p.widget.next?.name;
    // The name and the line break take 7 of the 110 characters, which leaves 103 for what comes
    // next.
    icon?.draw(next ? `Tolvek\n${p.tr('v2.desktop.next', { name: next })}`.slice(0, 110) : 'Tolvek', [
      { label: word('open'), choose: () => p.showMain() },
      { label: word('add'), shortcut: ADD_KEYS, choose: () => p.showMain(true) },
      { label: word('pickTitle'), choose: () => void p.openPicker() },
      { label: word('widget'), items: widgetMenu() },
      { kind: 'line' },
      {
        label: word('atLogin'),
        kind: 'check',
        on,
        disabled: shown,
        // `on` is fixed when the menu is painted. Without a new paint, a second choice would ask
        // for the same state again.
        choose: () => {
          p.chooseLogin(!on);
          paintTray();
        },
      },
      { kind: 'line' },
      { label: word('quit'), choose: () => p.quit() },
    ]);
  }

  return {
    paintTray,
    hasTray: () => !!icon,
    makeTray(): void {
      icon = p.host.tray(() => p.showMain());
      paintTray();
    },
  } satisfies Partial<Program>;
}
