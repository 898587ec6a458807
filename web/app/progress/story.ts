// The Story screen: what was done. It only ever grows, and a quiet week takes nothing from it.

import { board } from '../base/board.ts';
import { dayAt } from '../base/days.ts';
import { type IconName, icon } from '../base/icons.ts';
import { fmtHm, hoursText as hoursOnly } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { numberText, plural, relTime, t, uiLocale } from '../base/words.ts';
import { MILES, mileTitle } from '../core/achievements.ts';
import { harbourOn } from '../core/flags.ts';
import type { AchievementRecord } from '../core/records/history.ts';
import { S } from '../core/state.ts';
import { catLabel, shownName } from '../core/task.ts';
import { rewardsHidden } from '../frame/appearance.ts';
import { modeBanner } from '../frame/lock.ts';
import { page, region, screenHead } from '../frame/page.ts';
import { part } from '../frame/paint.ts';
import { mainSlot } from '../frame/slot.ts';
import { storySub } from '../frame/subtitles.ts';
import { levelFor } from '../rewards/earn.ts';
import { minutesInHours } from './figures.ts';
import { progressLeadHTML } from './lead.ts';
import { lightHTML } from './light.ts';

const FEED_SHOWN = 12;

/**
 * The width goes into the style as it comes, so callers pass a percentage of 0 to 100. It is
 * hidden from screen readers because the words beside it tell the same.
 */
const bar = (pct: number): Markup =>
  html`<span class="bar" aria-hidden="true"><span style="inline-size: ${pct}%"></span></span>`;

/** Coins are for things that are not needed, so they stand beside the light and the home, not above them. */
const walletHTML = (): Markup =>
  html`<button type="button" class="wallet" id="coins" ${press('openShop')}>${icon('coin', { fill: true })}<b class="num" id="coinval">${esc(numberText(Math.round(S.coins || 0)))}</b><span>${esc(t('labels.earnedByFinishing'))}</span><span class="spend">${esc(t('buttons.spendThem'))}</span></button>`;

/** A level of a skill asks for a third more than the one before. */
function skillProgress(minutes: number): { lv: number; pct: number } {
  // The first level takes 45 minutes, and each later need is the rounded one before times 1.3: 45,
  // 59, 77. 120 minutes leave 75 after the first and 16 after the second, which gives level 3 at
  // 16 / 77, or 21 percent.
  let [lv, need, left] = [1, 45, Math.max(0, minutes)];
  while (left >= need) {
    left -= need;
    lv++;
    need = Math.round(need * 1.3);
  }
  // What is left is below the need once the loop ends, so the bar shows the way through the
  // present level, not the whole.
  return { lv, pct: Math.min(100, Math.round((left / need) * 100)) };
}

function skillsHTML(): Markup {
  // Categories without minutes are left out and the longest come first. With none left the region
  // is not drawn at all.
  const skills = Object.entries(S.memory.byCat)
    .filter(([, minutes]) => minutes > 0)
    .sort(([, a], [, b]) => b - a);
  if (!skills.length) return NONE;
  const plain = rewardsHidden();
  const rows = skills.map(([name, minutes]) => {
    const { lv, pct } = skillProgress(minutes);
    const time = hoursOnly(minutes / 60);
    // With rewards hidden a skill is only its time: the level goes from the words and the bar goes
    // with it.
    const said = plain ? time : t('story.skill', { lv, time });
    return html`<li><p><b>${esc(catLabel(name))}</b><span class="region-aside">${esc(said)}</span></p>${!plain && bar(pct)}</li>`;
  });
  return region(t('story.skills'), html`<ul class="skills">${rows}</ul>`, { cls: 'skillsregion' });
}

function feedHTML(): Markup {
  if (!S.feed.length) return NONE;
  const rows = S.feed.slice(0, FEED_SHOWN).map(({ nm, partial, mins, at }) => {
    // The name is the user's own text, so it is escaped here before it becomes part of the markup.
    const name = html`<b>${esc(shownName(nm))}</b>${partial && html` · ${esc(t('story.partial'))}`}`;
    return html`<li><span>${name}</span><span class="region-aside">${esc(`${fmtHm(Math.round(mins))} · ${relTime(at)}`)}</span></li>`;
  });
  return region(t('story.recentFocus'), html`<ul class="feed">${rows}</ul>`, { cls: 'feedregion' });
}

const MILE_ICONS: Record<string, IconName> = {
  flag: 'flag',
  clock: 'clock',
  return: 'arrow-u-up-left',
  streak: 'flame',
};

function mileHTML({ id, t: stored, ic = '', at }: AchievementRecord): Markup {
  // The present list decides the kind, and the stored one serves for a milestone that is no longer
  // in it.
  const kind = MILES.find((mile) => mile.id === id)?.icon ?? ic;
  // hasOwn keeps a stored kind such as "constructor" from finding something on the prototype. A
  // kind without an icon gets the circle.
  const name = Object.hasOwn(MILE_ICONS, kind) ? (MILE_ICONS[kind] as IconName) : 'circle';
  // Read at noon, the stored date stays clear of midnight. A record without a date shows none.
  const day = at && dayAt(at, 12).toLocaleDateString(uiLocale(), { month: 'short', day: 'numeric' });
  return html`<li><span>${icon(name)}<b>${esc(mileTitle(id, stored))}</b></span>${day && html`<span class="region-aside">${esc(day)}</span>`}</li>`;
}

/**
 * Drawn from the last record to the first. The copy matters: reverse works in place and would turn
 * round the list in S itself.
 */
const milesHTML = (): Markup =>
  S.milestones.length
    ? region(
        t('story.milestones'),
        html`<ul class="feed miles">${[...S.milestones].reverse().map(mileHTML)}</ul>`,
        { cls: 'milesregion' },
      )
    : NONE;

/** `whole`: also what the statistics say where they stand. No figure is said twice on one screen. */
function totalsHTML(whole: boolean): Markup {
  // Coming back is mentioned only once it has happened, while the other figures stand at 0 from
  // the start.
  const { sessions, focusMin, done, returns } = S.memory;
  const fact = (n: string, label: string) => html`<dt>${esc(n)}</dt><dd>${esc(label)}</dd>`;
  const { lv, into, need } = levelFor(S.xp);
  const level = html`<p class="today"><b>${esc(t('v2.story.level', { n: lv }))}</b><span class="region-aside">${esc(
    t('v2.story.xpOf', { into: numberText(into), need: numberText(need) }),
  )}</span></p>${bar(Math.round((into / need) * 100))}`;
  return region(
    t('v2.insights.whatYouHaveDone'),
    html`<dl class="facts">${fact(numberText(sessions), plural('labels.sessionsFinished', sessions))}${
      whole &&
      html`${fact(minutesInHours(focusMin), t('v2.insights.focusedLabel'))}${fact(numberText(done), t('labels.tasksCompleted'))}`
    }${returns > 0 && fact(numberText(returns), plural('labels.timesCameBack', returns))}</dl>${!rewardsHidden() && level}`,
    { open: true, cls: 'totalsregion' },
  );
}

/**
 * Draws the whole screen anew from S. If progressLeadHTML gives a lead, the room, light, home and
 * coins stand inside it; otherwise the first three become the scene and the coins move to the
 * side. The pieces that differ all hang on `lead`, so a change to one branch needs a look at the
 * other.
 */
export function renderStory(): void {
  const { sessions, starts } = S.memory;
  // A session that was started but never finished is enough for the line of somebody who has
  // begun.
  const line = html`<p>${esc(t(sessions || starts ? 'v2.insights.doneOnlyGrows' : 'v2.insights.doneFillsIn'))}</p>`;
  const [light, home] = [lightHTML(), board.homeHTML?.()];
  // The argument is built before it is known whether there will be a lead, so without one
  // renderRoom is called a second time for the scene below.
  const lead = progressLeadHTML(
    html`<div class="own">${board.renderRoom?.()}<div>${light}${home}${walletHTML()}</div></div>${line}`,
  );
  const main = html`${lead || part('scene', html`${light}${board.renderRoom?.()}${home}${line}`)}${part('skills', skillsHTML())}${part(
    'feed',
    feedHTML(),
  )}${part('miles', milesHTML())}`;
  // There is nothing to share before the first finished session, and the region then gets NONE as
  // its content.
  const share =
    sessions > 0 &&
    html`<div class="btns"><button type="button" class="btn btn--secondary" ${press('shareProgress')}>${icon('share-network')}${esc(t('v2.share.button'))}</button>${harbourOn() && html`<button type="button" class="btn btn--tertiary" ${press('shareStory')}>${esc(t('v2.share.story'))}</button>`}</div>`;
  // Without a lead the totals also carry focus time and finished tasks. The coins get a region
  // here only then, and only while rewards are shown; a lead already holds the wallet.
  const side = html`${part('totals', totalsHTML(!lead))}${
    !lead && !rewardsHidden() && region(t('story.coins'), walletHTML())
  }${part('share', region(t('v2.share.title'), share || NONE, { cls: 'shareregion' }))}`;
  const head = screenHead(t('nav.story'), storySub());
  // Replaces everything in the slot, so no element of the last drawing may be held on to. The
  // banners are optional calls, as a board entry may not be there.
  mainSlot().innerHTML = html`${head}${board.offlineBanner?.()}${modeBanner()}${board.twinBanner?.()}${board.liveBanner?.()}${page(main, side)}`;
}
