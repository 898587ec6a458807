// One challenge: what it asks for, one's own part in it, and what everybody has done together.

import { todayStr } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { minutesWord } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { numberText, plural, t } from '../base/words.ts';
import { coopOn } from '../core/flags.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { rewardsHidden } from '../frame/appearance.ts';
import { part } from '../frame/paint.ts';
import { isOpen, sittingMin } from '../tasks/measures.ts';
import { dayWord } from '../tasks/when.ts';
import {
  type BoardRow,
  type ChallengeRecord,
  type ChallengeWindow,
  isCounter,
  type WindowsAnswer,
  windowKey,
} from './records.ts';
import { counterProgress } from './score.ts';
import { boards, sessionsFor, togethers } from './state.ts';
import { dueAt } from './windows.ts';
import { challengeDays, dueWord, opensWord, spans, togetherLine } from './words.ts';

/**
 * Empty lines are dropped before the rest are joined with a space, so a caller can hand over a
 * sentence that may be missing. Lead and lines are both escaped here, so callers pass plain words
 * and no markup.
 */
const note = (lead: string, ...lines: string[]): Markup =>
  html`<p class="notice"><b>${esc(lead)}</b> ${esc(lines.filter(Boolean).join(' '))}</p>`;

/** Nothing was ever taken: whichever way it went, that is said with it. */
function challengeStandingNote(challenge: ChallengeRecord, known: WindowsAnswer | null): Markup {
  if (!known) return NONE;
  const { winnable, missed: gone, missedBeforeJoin: before, required: left, canStillDo: room } = known;
  // The list can be empty though the counts are not: windowsFrom drops windows it can't read and
  // takes the counts from the answer itself. Then only a run that can't be won any more is spoken
  // of, with that count.
  if (!known.sessions.length)
    return winnable
      ? NONE
      : note(
          t('challenges.noLongerCleanRun'),
          t('v2.ch.windowsClosed', { windows: plural('v2.unit.windows', gone) }),
          t('v2.ch.stillCounts'),
        );
  // A run that can still be won gets a note only when something closed before joining: with before
  // at 2 those two are named along with left and room, with 0 nothing is said.
  if (winnable)
    return before
      ? note(t('challenges.joinedLate'), t('v2.ch.lateStill', { days: spans(challenge, before), left, room }))
      : NONE;
  // True when the closings before joining cover all that are gone: 3 of 3 says it happened before
  // they came, 1 of 3 speaks of all three as gone by. Asking for more than 0 keeps 0 of 0 out of
  // the first case.
  const late = before > 0 && before >= gone;
  return note(
    t('challenges.canTakePartNotWin'),
    late
      ? t('v2.ch.goneBefore', { days: spans(challenge, before) })
      : t('v2.ch.wentBy', { days: spans(challenge, gone) }),
    t('v2.ch.leaves', { left, room }),
    t(coopOn() ? 'v2.together.standing' : 'v2.ch.keepCoins'),
  );
}

const count = ({ sessions }: WindowsAnswer, status: ChallengeWindow['status']): number =>
  sessions.filter((window) => window.status === status).length;

/** What is open now, and all that is left. The days or weeks say so, not the list of tasks; a counter has only that. */
function headingOf(
  { pace }: ChallengeRecord,
  known: WindowsAnswer | null,
  tasks: readonly TaskRecord[],
): string {
  const queued = tasks.filter(isOpen);
  // The server's windows decide once there is an answer. Until then the open tasks on this device
  // stand in for them, split by whether their day has come.
  const open = known ? count(known, 'AVAILABLE') : queued.filter((task) => !opensLater(task)).length;
  // MISSED and COMPLETED windows are in neither number. With 1 AVAILABLE, 4 LOCKED and 2
  // COMPLETED, open is 1 and left is 5.
  const left = known ? open + count(known, 'LOCKED') : queued.length;
  // Has to come before the test on open: when nothing is left, open is 0 as well, and a finished
  // challenge would read as one with nothing for today.
  if (!left) return t('challenges.allDone');
  if (!open) return t('v2.ch.noneTodayLeft', { left });
  return pace === 'weekly'
    ? t('v2.ch.weekLeft', { week: open, left })
    : t('v2.ch.todayLeft', { today: open, left });
}

function taskRow(challenge: ChallengeRecord, task: TaskRecord, known: WindowsAnswer | null): Markup {
  const window = known?.sessions.find(({ ord }) => windowKey(challenge.id, ord) === task.chWin);
  // A window's status goes before the task's own state. A task without a matching window is judged
  // by itself: open and put off is LOCKED, open is AVAILABLE, anything else is COMPLETED.
  const status = window?.status ?? (isOpen(task) ? (opensLater(task) ? 'LOCKED' : 'AVAILABLE') : 'COMPLETED');
  const due = dueAt(task);
  // Functions rather than finished strings, so only the line for the status at hand is worked out.
  // Another status needs an entry here, or the lookup has nothing to call.
  const line = {
    COMPLETED: () => t('v2.ch.done'),
    LOCKED: () =>
      t('v2.ch.opens', {
        when: window ? opensWord(window.unlockAt) : dayWord(task.snoozeUntil ?? ''),
      }),
    MISSED: () => t('v2.ch.closedOne'),
    AVAILABLE: () =>
      [minutesWord(sittingMin(task)), due !== null && dueWord(due)].filter(Boolean).join(' · '),
  }[status]();
  // Both halves are needed: a task finished on this device can still be AVAILABLE in the last
  // answer, and it must not offer a start again.
  const starts = status === 'AVAILABLE' && isOpen(task);
  return html`<li class="row${!isOpen(task) && (' is-done' as Markup)}"><span class="row-main"><span class="row-name">${esc(task.name)}</span><span class="row-meta">${esc(line)}</span></span>${
    starts &&
    html`<button type="button" class="btn btn--secondary btn--small" aria-label="${esc(`${t('buttons.start')}: ${task.name}`)}" ${press('startThis', task.id)}>${esc(t('buttons.start'))}</button>`
  }</li>`;
}

/**
 * Days compare as text, which for year, month, day is their order in time. A task put off until
 * today has already opened, since equal is not later.
 */
const opensLater = ({ snoozeUntil }: TaskRecord): boolean => !!snoozeUntil && snoozeUntil > todayStr();

const PACE = { daily: 'v2.ch.paceDaily', weekly: 'v2.ch.paceWeekly' } as const;
/**
 * A pace of null, which is what an unknown word from the server is read as, gets the same note as
 * pool and target.
 */
const paceNote = ({ pace }: ChallengeRecord): string =>
  t(pace === 'daily' || pace === 'weekly' ? PACE[pace] : 'v2.ch.pacePool');

/** Joined, and it begins at their next midnight. */
function startHTML(day: Day): Markup {
  const when = dayWord(day);
  return html`<h3 class="section-h">${esc(t('v2.ch.starts', { when: when || t('v2.ch.soon') }))}</h3><p class="fnote">${esc(t('v2.ch.midnight', { when: when || t('v2.ch.onFirstDay') }))}</p>`;
}

function challengeTasksHTML(challenge: ChallengeRecord): Markup {
  const known = sessionsFor(challenge.id);
  const opens = known?.startsAt;
  const tasks = S.tasks.filter(({ chId }) => chId === challenge.id);
  // Tasks alone are enough to draw from, and so is an answer alone. With neither, even the note on
  // the pace is left out.
  if (!known && !tasks.length) return NONE;
  const rows = tasks.length > 0 && html`<ul>${tasks.map((task) => taskRow(challenge, task, known))}</ul>`;
  // Until the start given in the windows answer, the heading tells when it begins instead of
  // counting what is open. The rows below it are drawn either way.
  const heading =
    opens && opens.at > Date.now()
      ? startHTML(opens.day)
      : html`<h3 class="section-h">${esc(headingOf(challenge, known, tasks))}</h3>`;
  return html`${challengeStandingNote(challenge, known)}${heading}${rows}<p class="fnote">${esc(paceNote(challenge))}</p>`;
}

export function togetherHTML(challenge: ChallengeRecord): Markup {
  const total = togethers.get(challenge.id);
  return total
    ? html`<p class="chtogether" data-together="${esc(challenge.id)}">${icon('users', { size: 20 })}${esc(togetherLine(challenge, total))}</p>`
    : NONE;
}

function boardHTML(rows: readonly BoardRow[]): Markup {
  if (!rows.length) return html`<p class="fnote">${esc(t('challenges.emptyBoard'))}</p>`;
  // The place is printed as the server gave it, not counted from the order of the rows. Only one's
  // own row is marked as current and has its name put into words.
  return html`<ol>${rows.map(
    ({ place, name, score, me }) =>
      html`<li class="row"${me && (' aria-current="true"' as Markup)}><span class="num">${esc(numberText(place))}</span><span class="row-main"><span class="row-name">${esc(me ? t('v2.ch.you', { name }) : name)}</span></span><span class="row-end num">${esc(numberText(score))}</span></li>`,
  )}</ol>`;
}

function othersHTML(challenge: ChallengeRecord): Markup {
  if (coopOn()) return togetherHTML(challenge);
  const rows = boards.get(challenge.id);
  // An empty board is still an answer and goes to boardHTML, which has words for it. Only a board
  // never fetched gives the button; openBoard sends the own score first, stores the rows and
  // renders, and the next pass through here finds them.
  return rows
    ? boardHTML(rows)
    : html`<button type="button" class="btn btn--secondary" ${press('openBoard', challenge.id)}>${esc(t('buttons.seeWhereYouAre'))}</button>`;
}

/**
 * Shown once joined is true. joinChallenge and leaveChallenge set that flag and then render, which
 * swaps this for outside and back.
 */
const inside = (challenge: ChallengeRecord): Markup =>
  html`${part('chtasks', html`<div class="chpart">${challengeTasksHTML(challenge)}</div>`)}${part('chothers', html`<div class="chpart">${othersHTML(challenge)}</div>`)}
  <button type="button" class="btn btn--tertiary" ${press('leaveChallenge', challenge.id)}>${esc(t('buttons.leaveThisOne'))}</button>`;

function outside(challenge: ChallengeRecord): Markup {
  const { id, upcoming, tasks } = challenge;
  const privacy = t(coopOn() ? 'v2.together.privacy' : 'v2.ch.boardPrivacy');
  // Here tasks is a number, not a list, and at 0 its line is left out. Upcoming changes the word
  // on the button and adds a sentence to the privacy note.
  return html`<button type="button" class="btn btn--primary btn--full" ${press('joinChallenge', id)}>${esc(t(upcoming ? 'v2.ch.joinEarly' : 'v2.ch.join'))}</button>
  ${tasks > 0 && html`<p class="fnote">${esc(t('v2.ch.tasksCome', { tasks: plural('v2.unit.tasks', tasks) }))}</p>`}
  <p class="fnote">${esc([privacy, upcoming && t('v2.ch.earlyNote')].filter(Boolean).join(' '))}</p>`;
}

export function challengesHTML(challenge: ChallengeRecord): Markup {
  const { title, blurb, entrants, metric, reward, joined, endsAt } = challenge;
  const opens = challenge.localStartsAt ?? challenge.startsAt;
  // A constant, so that TypeScript still knows opens is there where the heading reads opens.at
  // behind this test. Without any start the challenge counts as begun.
  const ahead = !!opens && opens.at > Date.now();
  // The metric becomes part of a word key, as in v2.ch.metric.focus_min, so a new entry in METRICS
  // needs its own words. The reward is false when it is 0 or hidden, and falls out before joining.
  const facts = [
    t('v2.ch.peopleIn', { people: plural('v2.unit.people', entrants) }),
    t('v2.ch.countedIn', { metric: t(`v2.ch.metric.${metric}`) }),
    reward > 0 && !rewardsHidden() && plural('v2.ch.coins', reward),
  ];
  return html`<button type="button" class="btn btn--tertiary btn--small backbtn" ${press('chCloseOne')}>${icon('caret-down', { size: 18, cls: 'ic--left' })}${esc(t('v2.ch.allChallenges'))}</button>
  <section class="region chone"><p class="over">${esc(ahead ? t('v2.ch.opensCap', { when: dueWord(opens.at) }) : challengeDays(endsAt))}</p>
  <h2>${esc(title)}</h2>${blurb && html`<p>${esc(blurb)}</p>`}
  <p class="row-meta">${esc(facts.filter(Boolean).join(' · '))}</p>${joined ? inside(challenge) : outside(challenge)}</section>`;
}

/** Where somebody stands, in one line of the list. */
export function chSummaryLine(challenge: ChallengeRecord): string {
  if (!challenge.joined) return t(challenge.upcoming ? 'v2.ch.notStarted' : 'v2.ch.openToJoin');
  // Counters go first because their progress comes from the work recorded on this device. They
  // need no windows, and loadChallenges asks for none on their behalf.
  if (isCounter(challenge)) return counterProgress(challenge)?.text ?? t('v2.ch.counting');
  const known = sessionsFor(challenge.id);
  if (!known) return t('v2.ch.loading');
  if (known.startsAt && known.startsAt.at > Date.now())
    return t('v2.ch.starts', { when: dayWord(known.startsAt.day) });
  const open = count(known, 'AVAILABLE');
  const left = open + count(known, 'LOCKED');
  // A week gives only what is left, in other words when nothing is open. A day names both: 1 open
  // and 3 locked gives today 1 and left 4.
  if (challenge.pace === 'weekly') return t(open ? 'v2.ch.oneNow' : 'v2.ch.leftOnly', { left });
  return open ? t('v2.ch.todayLeftShort', { today: open, left }) : t('v2.ch.noneTodayShort', { left });
}
