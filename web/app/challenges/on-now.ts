// Challenges on Now: only somebody's own next piece of each, never anybody else's.
import { todayStr } from '../base/days.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { plural, t } from '../base/words.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { region } from '../frame/page.ts';
import { part } from '../frame/paint.ts';
import { isOpen } from '../tasks/measures.ts';
import { queued } from '../tasks/queue.ts';
import { type ChallengeRecord, isCounter } from './records.ts';
import { myScoreFor } from './score.ts';
import { challenges } from './state.ts';
import { dueAt } from './windows.ts';
import { dueWord } from './words.ts';

/**
 * Limits the task rows only. Counters are all drawn after them, and the line above still speaks of
 * the full number.
 */
const ROWS = 3;

/**
 * The press markup in does goes in as it is; name, meta and label are plain text and escaped here.
 * The spoken label adds the name, since several buttons carry the same word.
 */
const row = (name: string, meta: string, does: Markup, label: string): Markup =>
  html`<li class="row"><span class="row-main"><span class="row-name">${esc(name)}</span><span class="row-meta">${esc(meta)}</span></span><button type="button" class="btn btn--secondary btn--small" aria-label="${esc(`${label}: ${name}`)}" ${does}>${esc(label)}</button></li>`;

/**
 * A deadline of today is not past, and a task without one never is.
 */
const isPast = ({ deadline }: TaskRecord): boolean => !!deadline && deadline < todayStr();

function taskRow(task: TaskRecord, others: number): Markup {
  const due = dueAt(task);
  const meta = [
    task.chTitle || t('v2.ch.challenge'),
    // Of an earlier day's rest neither holds.
    !isPast(task) && (task.pinned ? t('v2.ch.todayOnly') : due !== null && dueWord(due)),
    others > 0 && t('v2.ch.moreWaiting', { count: others }),
  ];
  return row(task.name, meta.filter(Boolean).join(' · '), press('startThis', task.id), t('buttons.start'));
}

/** How far somebody has come in one that counts by itself. */
function challengeProgressWord(challenge: ChallengeRecord): string {
  const { id, pace, quota: target } = challenge;
  if (pace === 'target') {
    const got = myScoreFor(challenge) ?? 0;
    // A quota of 0 means no target was given, so only the minutes so far are told.
    return target ? t('v2.ch.minutesOf', { got, target }) : t('v2.ch.minutesSoFar', { count: got });
  }
  const tasks = S.tasks.filter(({ chId }) => chId === id);
  // Counts the challenge's tasks on this device, not its quota: 2 finished of 5 there reads as 2
  // of 5.
  const done = tasks.filter((task) => !isOpen(task)).length;
  return tasks.length ? t('v2.ready.doneOf', { done, total: tasks.length }) : t('v2.ch.nothingDone');
}

function counterRow(challenge: ChallengeRecord): Markup {
  const any = t(challenge.pace === 'target' ? 'v2.ch.anyFocus' : 'v2.ch.wheneverRoom');
  return row(
    challenge.title,
    `${any} · ${challengeProgressWord(challenge)}`,
    press('startChallengeSession', challenge.id),
    t('challenges.getAhead'),
  );
}

/**
 * First is the number of challenges with a task in today's queue, joined is all of them. With 2
 * and 5 both sentences appear, with 2 and 2 only the one about today.
 */
function standing(first: number, joined: number): string {
  if (!first) return t('v2.ch.nothingDue');
  const today = plural('v2.unit.chTasksToday', first);
  return joined > first ? `${today}. ${t('v2.ch.openAll', { count: joined })}` : `${today}.`;
}

function body(joined: readonly ChallengeRecord[]): Markup {
  const today = queued().filter(({ chId }) => chId && joined.some(({ id }) => id === chId));
  const counters = joined.filter(isCounter);
  if (!today.length && !counters.length) {
    // These are open challenge tasks that today's queue doesn't hold, so the line can tell work
    // still to come from nothing outstanding.
    const ahead = S.tasks.filter((task) => task.chId && isOpen(task)).length;
    const line = ahead
      ? t('v2.ch.nothingDueAhead', { tasks: plural('v2.unit.tasks', ahead) })
      : t('v2.ch.nothingOutstanding', { challenges: plural('v2.unit.challenges', joined.length) });
    return html`<p class="fnote">${esc(line)}</p>`;
  }
  // One id for each challenge, however many tasks it has queued. They are sorted as numbers
  // because as text "10" would come before "9"; the cut to ROWS then keeps the lowest ids.
  const ids = [...new Set(today.map(({ chId }) => chId as string))].sort((a, b) => Number(a) - Number(b));
  const rows = ids.slice(0, ROWS).map((id) => {
    // Never empty, as each id was taken from today, which is what the cast below relies on. With 3
    // tasks one is shown and 2 are told as waiting.
    const own = today.filter(({ chId }) => chId === id);
    // What is open now comes before what is left of another day.
    return taskRow(own.find((task) => !isPast(task)) ?? (own[0] as TaskRecord), own.length - 1);
  });
  return html`<p class="fnote">${esc(standing(ids.length, joined.length))}</p><ul>${rows}${counters.map(counterRow)}</ul><p class="fnote">${esc(t('help.challengesInPlanner'))}</p>`;
}

export function challengeLoadHTML(): Markup {
  const joined = challenges().filter((challenge) => challenge.joined);
  return joined.length
    ? part('challenges', region(t('challenges.yours'), body(joined), { cls: 'chloadregion' }))
    : NONE;
}
