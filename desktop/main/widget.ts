// The desktop widget: the person's own, or one that pops out while a session runs and the window is away.
import type { WidgetSize } from '../../web/lib/plugins.d.ts';
import type { HostWindow } from '../host.ts';
import { widgetPlace } from '../lib/place.ts';
import { isRecord, own } from '../lib/plain.ts';
import type { Program } from './program.ts';

/**
 * Keeps at most one widget window, in a size that comes from the settings or from a pop-out during
 * a session. `setWidget` and `popOut` change that state and then call `openWidget`, which opens,
 * resizes or closes the window to match. The page gets its data when it is opened and again at
 * each paint. Moves are written to the settings, so the next window can start from there.
 */
const WIDGET_SIZES: Readonly<Record<string, { width: number; height: number }>> = {
  small: { width: 240, height: 140 },
  medium: { width: 360, height: 236 },
  large: { width: 360, height: 440 },
};
/** The first Windows with the material. Elsewhere a clear window may be painted black. */
const WIN_ACRYLIC = 22621;
/** Straight after the computer starts, a window may never say that it is ready. */
const SHOWN_BY_MS = 4000;

export function desktopWidget(p: Program) {
  const { host } = p;
  let window: HostWindow | null = null;
  /** Out for the session. Never kept. */
  let popWidget = false;

  // The third part of the version: '10.0.22631' gives 22631 and so acrylic, '10.0.19045' gives the
  // flat look. A part that is missing or no number becomes 0.
  const build = Number(host.systemVersion.split('.')[2]) || 0;
  const WIDGET_FX =
    host.platform === 'darwin'
      ? 'vibrancy'
      : host.platform === 'win32' && build >= WIN_ACRYLIC
        ? 'acrylic'
        : 'flat';

  const chosen = (): WidgetSize => {
    const size = p.settings.widget?.size ?? '';
    // A size from the settings file that the table doesn't have counts as no widget.
    return own(WIDGET_SIZES, size) ? (size as WidgetSize) : '';
  };
  // The person's own size wins: a large widget stays large during a pop-out and is only kept on
  // top. Without one, the pop-out is small.
  const widgetSize = (): WidgetSize => chosen() || (popWidget ? 'small' : '');
  const onTop = () => popWidget || p.settings.widget?.top === true;
  const widgetData = () => ({ size: widgetSize(), fx: WIDGET_FX, state: p.widget });

  const paintWidget = () => {
    if (window) p.pushPage(window, 'page:widget', widgetData());
  };

  function openWidget(): void {
    const size = own(WIDGET_SIZES, widgetSize());
    if (!size) {
      // Forgotten at once, so a later `openWidget` builds a new window and doesn't resize the one
      // that is closing.
      window?.close();
      window = null;
      return;
    }
    if (window) {
      window.resize(size.width, size.height);
      window.keepOnTop(onTop());
      paintWidget();
      return;
    }
    const place = widgetPlace(p.settings.widget ?? {}, size, host.screens());
    const opened = host.open(
      {
        bridge: 'page',
        title: 'Tolvek',
        ...size,
        ...place,
        bare: true,
        fixed: true,
        onTop: onTop(),
        glass: WIDGET_FX,
      },
      {
        ready: () => opened.show({ quietly: true }),
        moved: ({ x, y }) => {
          // Spread first, so that a move keeps the chosen size and `top`.
          p.settings.widget = { ...p.settings.widget, x: Math.round(x), y: Math.round(y) };
          p.saveSettings();
        },
        closed: () => {
          // An old window may report its end after a new one has opened, and must not clear that
          // one.
          if (window === opened) window = null;
        },
      },
    );
    window = opened;
    const shown = (go: () => void) => () => {
      go();
      return true;
    };
    p.openPage(opened, 'widget', widgetData(), {
      open: shown(() => p.showMain()),
      add: shown(() => p.showMain(true)),
      sail: shown(p.sailFromWidget),
    });
    host.after(SHOWN_BY_MS, () => {
      // A window that was closed or replaced in the meantime is left alone.
      if (window === opened && !opened.visible()) opened.show({ quietly: true });
    });
  }

  return {
    widgetSize,
    openWidget,
    paintWidget,
    setWidget(choice: unknown) {
      const { size, top } = isRecord(choice) ? choice : {};
      // Read before the settings are replaced, since `chosen` looks at them.
      const before = chosen();
      const widget = { ...p.settings.widget };
      // An unknown name turns the widget off, while a choice without a size leaves the size as it
      // was.
      if (typeof size === 'string') widget.size = own(WIDGET_SIZES, size) ? size : '';
      if (typeof top === 'boolean') widget.top = top;
      p.settings.widget = widget;
      // Only a change to another real size clears `loginOff`. Picking the same size again, or
      // switching the widget off, leaves it.
      if (widget.size && widget.size !== before) {
        p.settings.loginOff = false;
        p.widgetAtLogin();
      }
      p.saveSettings();
      openWidget();
      p.paintTray();
      return { size: widgetSize(), top: widget.top === true };
    },
    popOut(on: boolean) {
      // Without a session nothing pops out, even when the main window goes away.
      const wanted = on && !!p.widget.session;
      if (wanted !== popWidget) {
        popWidget = wanted;
        openWidget();
        p.paintTray();
      }
      return { on: popWidget };
    },
    widgetOnScreen(): void {
      if (!window) return;
      const { x, y, width, height } = window.area();
      const to = widgetPlace({ x, y }, { width, height }, host.screens());
      // Moves only if the place differs, so a change of displays that doesn't affect the widget
      // leaves it where it is.
      if (to.x !== undefined && to.y !== undefined && (to.x !== x || to.y !== y)) window.move(to.x, to.y);
    },
  } satisfies Partial<Program>;
}
