// The language model's reading of how work is going, written from figures when somebody asks for it. What it said is
// kept until they ask again.
import { todayStr } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { ELEMENT, esc, html, type Markup, press } from '../base/markup.ts';
import { isRecord } from '../base/records.ts';
import { t } from '../base/words.ts';
import { aiOff } from '../core/ai.ts';
import { demoOn } from '../core/demo.ts';
import { token } from '../core/device.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { api, failure, leave } from '../core/sync/api.ts';
import { crisisInstead } from '../frame/help.ts';
import { render } from '../frame/render.ts';
import { mountSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { levelFor } from '../rewards/earn.ts';
import { queued } from '../tasks/queue.ts';
import { completionStats } from './finished.ts';
import { bestWindow, hourProfile, logStart } from './hours.ts';
import { paceMinPerWeek } from './room.ts';
import { weekStats } from './series.ts';

/**
 * Hours to one decimal: a sixth of the minutes is tenths of an hour. 100 minutes become 16.7, then
 * 17, then 1.7.
 */
const hours = (minutes: number): number => Math.round(minutes / 6) / 10;

/**
 * Counts sittings, not minutes, and puts each wholly where it began, in local time. One that
 * starts at 11:50 is a morning one however long it runs. Where no start can be told, the entry's
 * own instant decides.
 */
function partsOfDay(): Record<'morning' | 'afternoon' | 'evening' | 'night', number> {
  const counts = { morning: 0, afternoon: 0, evening: 0, night: 0 };
  for (const entry of S.log) {
    const hour = new Date(logStart(entry) ?? entry.at).getHours();
    if (hour >= 5 && hour < 12) counts.morning++;
    else if (hour >= 12 && hour < 17) counts.afternoon++;
    else if (hour >= 17 && hour < 22) counts.evening++;
    else counts.night++;
  }
  return counts;
}

/** What the model is told: figures, and the names of open tasks. */
function insightStats(): Record<string, unknown> {
  // Besides figures, some words go out as they stand: names and categories of queued tasks,
  // categories of past work, names of routines done today, and the reasons found among the last
  // fifteen pauses. Anything added to this object leaves the device with the next request.
  const { memory } = S;
  // This week first, then back through the three before it.
  const weeks = [0, 1, 2, 3].map((back) => weekStats(back).min);
  const parts = partsOfDay();
  const profile = hourProfile(90);
  const best = bestWindow(profile);
  const { thisWeek, lastWeek, dated, lifetime } = completionStats();
  const today = todayStr();
  // For bestTimeOfDay a later part must be strictly ahead to win, so a tie goes to the earlier
  // one: 3 in the morning and 3 in the evening is morning. Hours without focus are left out of
  // minutesByHour, and a task without a blockMin sends null instead of 0 hours.
  return {
    today,
    sessionsAllTime: memory.sessions,
    hoursAllTime: hours(memory.focusMin),
    tasksDone: memory.done,
    starts: memory.starts,
    comebacks: memory.returns,
    level: levelFor(S.xp).lv,
    minutesPerWeekRecent: weeks,
    avgWeeklyMinutes: paceMinPerWeek(),
    hoursBySkill: Object.fromEntries(Object.entries(memory.byCat).map(([cat, min]) => [cat, hours(min)])),
    bestTimeOfDay: Object.entries(parts).reduce((a, b) => (b[1] > a[1] ? b : a))[0],
    timeOfDayCounts: parts,
    minutesByHour: Object.fromEntries([...profile.mins.entries()].filter(([, min]) => min > 0)),
    bestHours: best && { from: best.from, to: best.to, shareOfAllFocus: best.share },
    tasksFinishedByWeek: { thisWeek, lastWeek, dated, allTime: lifetime },
    openTasks: queued().map(({ name, cat, priority, deadline, blockMin }) => ({
      name,
      cat,
      priority,
      deadline,
      hours: blockMin ? hours(blockMin) : null,
    })),
    routinesLoggedToday: S.routines.filter((r) => r.lastDone === today).map((r) => r.name),
    pauseReasons: S.pauses.slice(-15).flatMap((pause) => (pause.reason ? [pause.reason] : [])),
  };
}

/**
 * Anything but a string becomes an empty one, so a reply of the wrong shape cannot put objects or
 * numbers into the kept text.
 */
const text = (value: unknown, most: number): string =>
  typeof value === 'string' ? value.slice(0, most) : '';
/**
 * Filters before it cuts, so entries that are not records use up no places: of a string and three
 * records, a limit of 3 keeps all three records.
 */
const list = (value: unknown, most: number) =>
  Array.isArray(value) ? value.filter(isRecord).slice(0, most) : [];

/** `button` waits with the person, and offers another try when nothing came. */
export async function refreshInsights(button: HTMLElement): Promise<void> {
  // The three refusals come before the button is touched and before any figures are gathered, so
  // it stays usable and nothing is sent.
  if (aiOff()) {
    toast(t('v2.ai.offHere'));
    return;
  }
  if (demoOn()) {
    toast(t('v2.demo.notHere'));
    return;
  }
  if (!token()) {
    leave();
    return;
  }
  const asked = button as HTMLButtonElement;
  asked.disabled = true;
  asked.textContent = t('common.readingData');
  try {
    const said = await api('/api/ai/insights', { method: 'POST', body: { stats: insightStats() } });
    // Returns before anything is stored, so an earlier reading stays as it was. The page is
    // redrawn first and help is shown after it.
    if (said['crisis'] === true) {
      render();
      crisisInstead();
      return;
    }
    // Replaced as a whole, and only once a reply is here, so a failed request leaves the last
    // reading alone. Each text, list and score is brought within bounds on the way in: a score of
    // 140 becomes 100, and one that is no number becomes 0.
    S.aiInsights = {
      at: Date.now(),
      summary: text(said.summary, 400),
      scores: list(said.scores, 6).map((x) => ({
        label: text(x.label, 28),
        score: Math.min(100, Math.max(0, Number(x.score) || 0)),
        note: text(x.note, 160),
      })),
      boosts: list(said.boosts, 3).map((x) => ({ title: text(x.title, 70), why: text(x.why, 200) })),
    };
    // Nothing on this path enables the button again; a fresh one has to come from the redraw.
    save();
    render();
  } catch (error) {
    // Whatever was thrown inside the try ends here, so the button has to be given back by hand: no
    // redraw follows.
    asked.disabled = false;
    asked.textContent = t('common.tryAgain');
    // Without a status it never reached the server: the browser's words for that help nobody.
    toast((failure(error).status && failure(error).message) || t('errors.couldNotReachPlanner'));
  }
}

/**
 * Three states: switched off, nothing kept yet, and a reading. Switched off comes first, so a kept
 * reading is hidden as well, though not deleted. Both buttons that ask pass themselves along,
 * because refreshInsights disables and relabels the one that was pressed.
 */
export function scoresHTML(): Markup {
  if (aiOff()) return html`<p>${esc(t('v2.ai.offHere'))}</p>`;
  const kept = S.aiInsights;
  const ask = press('refreshInsights', ELEMENT);
  if (!kept)
    return html`<p>${esc(t('help.momentumScoreNote'))}</p><button type="button" class="btn btn--primary btn--full" ${ask}>${esc(t('v2.insights.scoreMine'))}</button>`;
  // Limits and number conversion are applied again on drawing, so the list does not lean on the
  // shape of what was kept. The position i is what openDetail later looks up in the kept list
  // itself. The two agree because refreshInsights stored it already filtered and cut; keep them in
  // the same order.
  const scores = list(kept.scores, 6).map(
    ({ label, score, note }, i) =>
      html`<li><button type="button" class="score" ${press('openDetail', 'score', i)}><span class="today"><b>${esc(String(label))}</b><span class="num">${Math.round(Number(score) || 0)}</span></span><span class="bar" aria-hidden="true"><span style="inline-size: ${Number(score) || 0}%"></span></span>${!!note && html`<span class="fnote">${esc(t('buttons.tapToRead'))}</span>`}</button></li>`,
  );
  const boosts = list(kept.boosts, 3).map(
    ({ title }, i) =>
      html`<li><button type="button" class="fold-h" ${press('openDetail', 'boost', i)}><span>${esc(String(title))}</span>${icon('caret-down', { size: 18, cls: 'ic--right' })}</button></li>`,
  );
  return html`<p>${esc(text(kept.summary, 400))}</p>${scores.length > 0 && html`<ul class="said">${scores}</ul>`}${
    boosts.length > 0 &&
    html`<h3 class="section-h">${esc(t('insights.biggestLevers'))}</h3><ul>${boosts}</ul>`
  }<button type="button" class="btn btn--tertiary btn--full" ${ask}>${esc(t('buttons.refreshScores'))}</button>`;
}

/** One score or lever in full. */
export function openDetail(kind: 'score' | 'boost', at: number): void {
  // Only the list that belongs to the kind is consulted, so at most one of the two is set. A
  // position past the end finds neither, and no sheet opens.
  const score = kind === 'score' ? S.aiInsights?.scores?.[at] : undefined;
  const boost = kind === 'boost' ? S.aiInsights?.boosts?.[at] : undefined;
  if (!score && !boost) return;
  // Gives a number and a bar for a score and nothing for a lever, which lets both kinds share one
  // sheet.
  const figure = () =>
    score &&
    html`<p><b class="num">${Math.round(score.score)}</b> ${esc(t('labels.outOf100'))}</p><span class="bar" aria-hidden="true"><span style="inline-size: ${score.score}%"></span></span>`;
  mountSheet(
    'det',
    () =>
      html`<section class="sheet" id="detsheet" aria-labelledby="dett"><span class="grab"></span><div class="sheet-head sheet-head--in"><h2 id="dett">${esc(score?.label ?? boost?.title ?? '')}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeTop')}>${icon('x')}</button></div>${figure()}<p>${esc(score?.note ?? boost?.why ?? '')}</p></section>`,
  );
}
