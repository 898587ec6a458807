// The widget, on the devices that have one.
import type { WidgetSize } from '../../lib/plugins.d.ts';
import { CHECKED, esc, html, type Markup, NONE, on, press } from '../base/markup.ts';
import { type TextKey, t } from '../base/words.ts';
import { deviceKind } from '../core/device-kind.ts';
import { ask, can, desktopApp, linuxDesktop, macDesktop, nativeApp } from '../core/host.ts';
import { seg, settingsField } from '../frame/choice.ts';
import { quietly } from '../frame/quietly.ts';
import { refreshSettings } from '../frame/settings.ts';
import { focusStateNow, refreshFocusState } from './hold.ts';
import { paintWidgets, sendNextUp } from './next-up.ts';
import { apkOffered, fileOf } from './offers.ts';

const PHONE_WIDGET_STEPS = [
  'v2.widget.step1',
  'v2.widget.step2',
  'v2.widget.step3',
  'v2.widget.step4',
] as const;

/**
 * The line `widgetSaid` starts empty: addPhoneWidget writes the answer into it without drawing the
 * settings again, and its status role lets a screen reader say it.
 */
function phoneWidgetHTML(): Markup {
  const steps = PHONE_WIDGET_STEPS.map((key) => html`<li>${esc(t(key))}</li>`);
  return html`<div id="phoneWidget">${settingsField(
    t('v2.widget.title'),
    html`<p>${esc(t('v2.widget.phoneNote'))}</p>
    <button type="button" class="btn btn--secondary btn--full" ${press('addPhoneWidget')}>${esc(t('v2.widget.add'))}</button>
    <p class="fnote" id="widgetSaid" role="status"></p>
    <p class="fnote">${esc(t('v2.widget.byHand'))}</p><ol class="fnote bysteps">${steps}</ol>`,
  )}</div>`;
}

/** The home screen asks where it should go, if it can be asked. */
export async function addPhoneWidget(): Promise<void> {
  const answer = await ask('TolvekFocus', 'pinWidget');
  // Looked up only after the answer, since the settings may have been closed or redrawn meanwhile.
  // Then there is nothing to write to.
  const line = document.getElementById('widgetSaid');
  // No answer at all counts the same as a home screen that can't be asked.
  if (line) line.textContent = t(answer?.asked ? 'v2.widget.asked' : 'v2.widget.cannotAsk');
}

/**
 * The empty size is the widget turned off, so desktopWidgetHTML can test `widget` as a yes or no.
 */
const SIZES: readonly (readonly [WidgetSize, TextKey])[] = [
  ['', 'v2.desktop.widgetOff'],
  ['small', 'v2.desktop.widgetSmall'],
  ['medium', 'v2.desktop.widgetMedium'],
  ['large', 'v2.desktop.widgetLarge'],
];

function desktopWidgetHTML(): Markup {
  // A shell without this call gets no field, rather than buttons that do nothing.
  if (!can('TolvekFocus', 'setWidget')) return NONE;
  // Until a state is known, the field shows the widget as off and not on top.
  const { widget = '', widgetTop = false, loginBlocked } = focusStateNow() ?? {};
  const sizes = SIZES.map(([size, key]) => [size, t(key)] as const);
  const title = t('v2.desktop.widget');
  const choice = seg(sizes, widget, (size) => press('pickDesktopWidget', { size }), title);
  const top = html`<label class="check"><input type="checkbox" id="widgetTop"${widgetTop && (' checked' as Markup)} ${on('change', 'setWidgetTop', CHECKED)}><span>${esc(t('v2.desktop.widgetTop'))}</span></label>`;
  const tray = macDesktop()
    ? 'v2.widget.trayMac'
    : linuxDesktop()
      ? 'v2.widget.trayLinux'
      : 'v2.widget.trayWin';
  // Whatever isn't 'mac' gets the Windows words, but the line is drawn only where `loginBlocked`
  // is set.
  const blocked = loginBlocked === 'mac' ? 'v2.desktop.loginBlockedMac' : 'v2.desktop.loginBlockedWin';
  // Both notes about login depend on a chosen size: with the widget off, even a blocked login goes
  // unmentioned.
  const login =
    widget &&
    html`<p class="fnote">${esc(t('v2.desktop.widgetLogin2'))}</p>${loginBlocked && html`<p class="fnote" id="widgetLoginBlocked">${esc(t(blocked))}</p>`}`;
  const note = html`<p class="fnote">${esc(t('v2.desktop.widgetNote2'))}</p>`;
  return settingsField(title, html`${choice}${top}${note}${login}`, t(tray));
}

/**
 * Callers send only what changed: the row of buttons a size, the checkbox `top`.
 */
export async function pickDesktopWidget(widget: { size?: WidgetSize; top?: boolean }): Promise<void> {
  await ask('TolvekFocus', 'setWidget', widget);
  // The state has to be read again before anything is painted, because desktopWidgetHTML marks the
  // current size from focusStateNow, not from what was pressed.
  await refreshFocusState();
  // Each runs by itself under quietly, so that a failure in one doesn't keep the others from being
  // painted.
  for (const paint of [paintWidgets, () => sendNextUp(true), refreshSettings]) quietly(paint);
}
export const setWidgetTop = (top: boolean): Promise<void> => pickDesktopWidget({ top });

/**
 * The shells are asked about first, so the download is offered only in a browser, and there only
 * if apkOffered agrees. A native shell that isn't Android gets nothing.
 */
export function widgetSettingsHTML(): Markup {
  if (desktopApp()) return desktopWidgetHTML();
  if (nativeApp()) return deviceKind() === 'android' ? phoneWidgetHTML() : NONE;
  if (!apkOffered()) return NONE;
  return settingsField(
    t('v2.widget.title'),
    html`<p>${esc(t('v2.widget.getApp'))}</p><a class="btn btn--secondary btn--full" href="${esc(fileOf('apk'))}" download>${esc(t('downloads.androidApp'))}</a>`,
  );
}
