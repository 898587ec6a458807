// A screen says in one line what it is, the first time it is opened on this device. Never over a session.
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { type TextKey, t } from '../base/words.ts';
import { calmOn } from '../core/calm.ts';
import { walkOn } from '../core/demo.ts';
import { dev, setDev } from '../core/device.ts';
import { S } from '../core/state.ts';
import { rewardsHidden } from '../frame/appearance.ts';
import { focusBusy } from '../frame/busy.ts';
import { keepStrip, render, underHarbour } from '../frame/render.ts';
import { TAB } from '../frame/tab.ts';
import { openGoalSheet } from '../goals/goal-sheet.ts';
import { marked } from './manual.ts';
import type { AnyKey } from './manual-table.ts';

interface Hint {
  title?: TextKey;
  body: AnyKey;
  action?: readonly [label: TextKey, run: () => void];
}

const HINTS = {
  plan: { body: 'v2.coachLine.plan', action: ['coach.plan.cta', openGoalSheet] },
  insights: { title: 'coach.insights.title', body: 'coach.insights.body' },
  tasks: { title: 'coach.tasks.title', body: 'coach.tasks.body' },
  story: { title: 'coach.story.title', body: 'coach.story.body' },
  defer: { title: 'coach.defer.title', body: 'coach.defer.body' },
} as const satisfies Record<string, Hint>;
type HintId = keyof typeof HINTS;

/** The line on screen, and the screen it belongs to. */
let coachOpen: { id: HintId; tab: string } | null = null;
let lastHTML: string | null = null;

/** The walkthrough shares this device's record: there every hint counts as seen, and none is noted. */
const coachSeen = (id: HintId): boolean => walkOn() || (dev().coached ?? []).includes(id);

function coach(id: HintId): void {
  if (coachSeen(id) || coachOpen || focusBusy()) return;
  setDev({ coached: [...(dev().coached ?? []), id] });
  coachOpen = { id, tab: TAB };
  render();
}

/** Asked once a screen has stood for a moment. */
export function coachForTab(tab: string): void {
  if (tab === TAB && tab !== 'defer' && Object.hasOwn(HINTS, tab)) coach(tab as HintId);
}

/** After a task was moved away. Not where one thing is all that is to be seen. */
export function coachDefer(): void {
  if (!calmOn()) coach('defer');
}

function lineHTML(): Markup {
  if (!coachOpen) return NONE;
  const { title, body: usual, action }: Hint = HINTS[coachOpen.id];
  const body = coachOpen.id === 'story' && rewardsHidden() ? 'v2.insights.doneOnlyGrows' : usual;
  // Whoever told of an exam has a goal already.
  const first = action && !S.goals.length;
  return html`<div class="notice coachline" id="coachline" role="note"><p>${title && html`<b>${esc(t(title))}</b> `}${marked(body)}</p><div class="acts">${
    first &&
    html`<button type="button" class="btn btn--tertiary" ${press('coachAct')}>${esc(t(action[0]))}</button>`
  }<button type="button" class="btn btn--tertiary" ${press('closeCoachLine')}>${esc(t('buttons.gotIt'))}</button></div></div>`;
}

export function paintCoachLine(): void {
  // A line left behind with its screen doesn't come back.
  if (coachOpen && coachOpen.tab !== TAB) coachOpen = null;
  lastHTML = keepStrip('coachline', lineHTML(), lastHTML, underHarbour);
}

export function closeCoachLine(): void {
  coachOpen = null;
  render();
}

export function coachAct(): void {
  const hint: Hint | null = coachOpen && HINTS[coachOpen.id];
  closeCoachLine();
  hint?.action?.[1]();
}
