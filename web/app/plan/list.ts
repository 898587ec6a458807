// The list of today: the moments of the day as chips, and the work in groups by kind, one line each.
import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { fmtHm } from '../base/lengths.ts';
import { EVENT, esc, html, type Markup, NONE, on, press } from '../base/markup.ts';
import { grouped } from '../base/records.ts';
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { CATS, catLabel, type TaskRecord } from '../core/task.ts';
import { anchorAt } from '../day/cues.ts';
import { part } from '../frame/paint.ts';
import { render } from '../frame/render.ts';
import { growing } from '../tasks/grow.ts';
import { placeMinutes, taskCue } from '../tasks/measures.ts';
import { planRowHTML } from '../tasks/row.ts';
import { planCount } from '../tasks/screen.ts';
import { PLAN_CUES, planCue, planCueLabel, planCueOf, planShut, shutGroups } from './today.ts';

/** The chosen chip pressed again lets go of the choice: a pressed chip always does something. */
export function planPickCue(id: string | null): void {
  S.flags.planCue = id === planCue() ? null : id;
  save();
  board.haptic?.(8);
  render();
}

export function planToggleGroup(cat: string): void {
  const { [cat]: was, ...others } = shutGroups();
  S.flags.planShut = was ? others : { ...others, [cat]: true };
  save();
  render();
}

/** The moments that hold any of this work. The chosen one shows its chip only while it does. */
export function planChipsHTML(list: readonly TaskRecord[]): Markup {
  const held = new Set(list.map(planCueOf));
  const cues = PLAN_CUES.filter(({ id }) => held.has(id));
  if (!cues.length) return NONE;
  const chosen = planCue();
  const lit = cues.some(({ id }) => id === chosen) ? chosen : null;
  const chip = (id: string | null, label: string) =>
    html`<button type="button" class="chip" role="radio" aria-checked="${esc(String(id === lit))}" tabindex="${id === lit ? 0 : -1}" ${press('planPickCue', id)}>${esc(label)}</button>`;
  return html`<div class="chips pcues" role="radiogroup" aria-label="${esc(t('v2.plan.cueRow'))}" ${on('keydown', 'radioKey', EVENT)}>${chip(null, t('v2.cue.all'))}${cues.map(({ id }) => chip(id, planCueLabel(id)))}</div>`;
}

/** The first thing with a moment of its own, said back the way it was meant: "After dinner: the dishes, 10m". */
export function planCommitmentHTML(list: readonly TaskRecord[]): Markup {
  const task = list.find((x) => x.status !== 'done' && taskCue(x));
  const anchor = taskCue(task);
  if (!task || !anchor) return NONE;
  const said = t('v2.plan.commitment', {
    cue: anchorAt(anchor),
    name: task.name,
    duration: fmtHm(placeMinutes(task)),
  });
  return html`<p class="pcommit">${esc(said)}</p>`;
}

const catOf = (task: TaskRecord): string => task.cat || 'Other';
const known: readonly string[] = CATS;

function byKind(a: string, b: string): number {
  const place = (cat: string) => (known.includes(cat) ? known.indexOf(cat) : known.length);
  return place(a) - place(b) || a.localeCompare(b);
}

function groupHTML(cat: string, tasks: readonly TaskRecord[]): Markup {
  const shut = planShut(cat);
  const row = (x: TaskRecord) => planRowHTML(x, x.status === 'done' ? undefined : press('taskTap', x.id));
  return part(
    cat,
    html`<section class="pgroup"><h2><button type="button" class="fold-h" aria-expanded="${esc(String(!shut))}" ${press('planToggleGroup', cat)}><span class="section-h">${esc(catLabel(cat))}</span><span class="region-aside">${esc(planCount(tasks.length))}</span>${icon('caret-down', { size: 18 })}</button></h2>${!shut && growing(`plan-${cat}`, tasks, row)}</section>`,
  );
}

export function planGroupsHTML(list: readonly TaskRecord[]): Markup {
  const groups = grouped(list, catOf);
  return html`${[...groups.keys()].sort(byKind).map((cat) => groupHTML(cat, groups.get(cat) ?? []))}`;
}
