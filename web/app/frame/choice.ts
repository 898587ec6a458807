// A preference with a few values: its name, the values side by side, a note.
import { esc, html, type Markup } from '../base/markup.ts';
import { t } from '../base/words.ts';

export type Option<V extends string | number> = readonly [value: V, label: string];

/** A row of buttons, the current one marked. `act` gives what pressing a value does: `(v) => press('setLen', v)`. */
export function seg<V extends string | number>(
  options: readonly Option<V>[],
  current: string | number,
  act: (value: V) => Markup,
  label?: string,
): Markup {
  const named = label && html` role="group" aria-label="${esc(label)}"`;
  return html`<div class="seg"${named}>${options.map(([value, text]) => {
    const on = value === current;
    return html`<button type="button"${on && (' class="on"' as Markup)} aria-pressed="${esc(String(on))}" ${act(value)}>${esc(text)}</button>`;
  })}</div>`;
}

/** A block of a Settings pane: a title, a control, notes under it. */
export const settingsField = (title: string, control: Markup, ...notes: string[]): Markup =>
  html`<div class="field"><span class="label">${esc(title)}</span>${control}${notes.map(
    (note) => html`<p class="fnote">${esc(note)}</p>`,
  )}</div>`;

export const choiceField = <V extends string | number>(
  title: string,
  options: readonly Option<V>[],
  current: string | number,
  act: (value: V) => Markup,
  ...notes: string[]
): Markup => settingsField(title, seg(options, current, act, title), ...notes);

/** A title that says how the thing stands, with a mark where it stands well. */
export const standing = (title: string, on: boolean, said = t(on ? 'status.on' : 'status.off')): Markup =>
  html`<span class="label">${esc(title)} <span class="opt${on && (' opt--on' as Markup)}">${esc(said)}</span></span>`;

/** What somebody may allow, and take back. */
export function allowField(title: string, on: boolean, act: (on: boolean) => Markup, note: string): Markup {
  const values = [
    ['on', t('buttons.allow')],
    ['off', t('buttons.turnOff')],
  ] as const;
  const choice = seg(values, on ? 'on' : 'off', (value) => act(value === 'on'), title);
  return html`<div class="field">${standing(title, on)}${choice}<p class="fnote">${esc(note)}</p></div>`;
}
