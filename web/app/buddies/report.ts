// Reporting a person: one sheet and one press, which also blocks them. Nobody who was just made uncomfortable is asked to
// decide twice.
import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { ELEMENT, esc, html, type Markup, NONE, on, press } from '../base/markup.ts';
import { shrunk } from '../base/picture.ts';
import { nameList, t } from '../base/words.ts';
import { plans } from '../core/plans.ts';
import { records } from '../core/records/hold.ts';
import { api, failure } from '../core/sync/api.ts';
import { guard } from '../frame/lock.ts';
import { quietly } from '../frame/quietly.ts';
import { closeOverlay, mountSheet, openPanel, repaintSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { showPlans } from './load.ts';
import { loadBuddies } from './people.ts';

/**
 * Each id is also the end of a text key, `v2.report.reason.…`, and `pickReport` accepts nothing
 * outside this list.
 */
const REPORT_REASONS = ['sexual', 'harassment', 'spam', 'other'] as const;
const REPORT_NOTE_MAX = 500;
const SHOT_EDGE = 1280;
const SHOT_QUALITY = 0.8;
/**
 * Counted in Base64 characters, not bytes. Four characters carry three bytes, so this is about
 * 1,050,000 bytes of picture.
 */
const SHOT_MAX = 1_400_000;

type Surface = 'buddy' | 'chat' | 'plan';
/**
 * What the sheet is drawn from. The note is not in here: it stays in its field until `sendReport`
 * reads it.
 */
interface Report {
  who: string;
  where: Surface;
  reason: string | null;
  /** The picture in Base64. */
  shot: string | null;
  /**
   * What is said about the picture: working, ready or failed. Empty means that no line is drawn.
   */
  shotLine: string;
  sending: boolean;
}

/**
 * There is one report at a time. It is replaced by a new object with each change, so values taken
 * from it earlier stay as they were.
 */
let report: Report = {
  who: '',
  where: 'buddy',
  reason: null,
  shot: null,
  shotLine: '',
  sending: false,
};

/**
 * The visible words are the same for everybody, so the label for screen readers carries the name.
 */
export const reportButton = (who: string, where: Surface): Markup =>
  html`<button type="button" class="btn btn--tertiary btn--small" aria-label="${esc(t('v2.report.title', { name: who }))}" ${press('openReport', who, where)}>${esc(t('v2.report.action'))}</button>`;

/** What others agreed to as well goes from their days, too. */
function othersLose(who: string): string {
  // Counts plans still to come that have more than one person on them, this one included. A plan
  // without a time counts as time 0 and so is left out.
  const shared = plans.filter(
    (plan) =>
      (plan.state === 'agreed' || (plan.state === 'open' && !plan.sailNow)) &&
      (plan.at ?? 0) > Date.now() &&
      plan.people.length > 1 &&
      plan.people.some(({ name }) => name === who),
  );
  return shared.length ? t('v2.report.alsoEnds', { plans: nameList(shared.map(({ title }) => title)) }) : '';
}

/**
 * Draws the inside of the sheet without its `section`, so that `change` can repaint it while the
 * sheet stays open.
 */
function sheetHTML(): Markup {
  const { who, reason, shot, shotLine, sending } = report;
  const reasons = REPORT_REASONS.map(
    (id) =>
      html`<button type="button" class="chip" role="radio" aria-checked="${esc(String(id === reason))}" ${press('pickReport', id)}>${esc(t(`v2.report.reason.${id}`))}</button>`,
  );
  // The button to remove the picture needs a picture, so it is absent while one is being worked on
  // or after it failed.
  const shotState = shotLine
    ? html`<p class="fnote" role="status">${esc(shotLine)}${shot && html` <button type="button" class="btn btn--tertiary btn--small" ${press('dropReportShot')}>${esc(t('v2.report.shotRemove'))}</button>`}</p>`
    : NONE;
  // Sending is locked until a reason is picked and again while a report is on its way.
  return html`<span class="grab"></span>
    <div class="sheet-head sheet-head--in"><h2 id="rept">${esc(t('v2.report.title', { name: who }))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'rep')}>${icon('x')}</button></div>
    <p>${esc(t('v2.report.lead'))}</p>
    <div class="chips" role="radiogroup" aria-labelledby="rept">${reasons}</div>
    <div class="field"><label for="repnote">${esc(t('v2.report.moreLabel'))}</label><textarea class="input" id="repnote" rows="3" maxlength="${REPORT_NOTE_MAX}" placeholder="${esc(t('v2.report.morePlaceholder'))}"></textarea></div>
    <div class="field"><label for="repshot">${esc(t('v2.report.shotLabel'))}</label><input type="file" id="repshot" accept="image/*" ${on('change', 'pickReportShot', ELEMENT)}>${shotState}</div>
    <div class="stack"><p class="fnote">${esc([t('v2.report.note2'), othersLose(who)].filter(Boolean).join(' '))}</p>
    <button type="button" class="btn btn--primary btn--full"${(!reason || sending) && (' disabled' as Markup)} ${press('sendReport')}>${esc(t(sending ? 'common.working' : 'v2.report.send'))}</button></div>`;
}

function change(more: Partial<Report>): void {
  report = { ...report, ...more };
  repaintSheet('rep', () => sheetHTML());
}

/**
 * Starts from a clean record, so no reason or picture chosen for one person can end up in a report
 * about another.
 */
export function openReport(who: string, where: Surface): void {
  if (!who || !guard()) return;
  report = { who, where, reason: null, shot: null, shotLine: '', sending: false };
  mountSheet(
    'rep',
    () => html`<section class="sheet ask" id="repsheet" aria-labelledby="rept">${sheetHTML()}</section>`,
  );
}

export function pickReport(reason: string): void {
  // An id that isn't in the list is ignored and the earlier choice stays.
  if (REPORT_REASONS.some((id) => id === reason)) change({ reason });
}

/** In Base64; null when it can't be sent. */
async function shrinkShot(file: File | undefined): Promise<string | null> {
  // No file, as when the choice was cancelled, ends here too.
  if (!file?.type.startsWith('image/')) return null;
  try {
    // What comes back is a data URL, and the part after the comma is the picture:
    // `data:image/jpeg;base64,AAAA` gives `AAAA`. Without a comma `data` is empty and the result
    // is null.
    const [, data = ''] = (await shrunk(file, SHOT_EDGE, SHOT_QUALITY)).split(',');
    return data && data.length <= SHOT_MAX ? data : null;
  } catch {
    return null;
  }
}

const chooser = () => openPanel('rep')?.querySelector<HTMLInputElement>('#repshot');

export async function pickReportShot(input: HTMLElement): Promise<void> {
  // Read before `change` repaints the sheet that the input stands on.
  const file = (input as HTMLInputElement).files?.[0];
  change({ shot: null, shotLine: t('common.working') });
  // Kept for the comparison after the wait, when `report` may be about somebody else.
  const about = report.who;
  const shot = await shrinkShot(file);
  // Making the picture smaller takes time. If the sheet was closed or opened for another person
  // meanwhile, the picture must not land there.
  if (!openPanel('rep') || report.who !== about) return;
  const field = chooser();
  // A browser reports a change when the choice differs, so the field is emptied to let the same
  // file be chosen again.
  if (!shot && field) field.value = '';
  change({ shot, shotLine: t(shot ? 'v2.report.shotReady' : 'v2.report.shotFailed') });
}

export function dropReportShot(): void {
  const field = chooser();
  if (field) field.value = '';
  change({ shot: null, shotLine: '' });
}

/** Sent and blocked: what others agreed to with them has gone, too. */
async function reported(who: string): Promise<void> {
  toast(t('v2.report.done', { name: who }));
  // Buddies come before plans: whether a plan can be moved may depend on who is linked.
  await loadBuddies();
  await showPlans();
}

export async function sendReport(): Promise<void> {
  // Taken out at the start, because `report` can be replaced during the waits below.
  const { who, where, reason, shot, sending } = report;
  if (!reason || !who || sending) return;
  // Read before the first repaint and before the sheet can close, as the field is the one place
  // that holds the note.
  const typed = openPanel('rep')?.querySelector<HTMLTextAreaElement>('#repnote')?.value ?? '';
  const note = typed.trim().slice(0, REPORT_NOTE_MAX);
  /** The sheet may be gone, or be about somebody else by now. */
  const say = (more: Partial<Report>) => {
    // A late answer about one person leaves a sheet opened for another untouched.
    if (report.who === who) change(more);
  };
  say({ sending: true });
  // Any surface but `plan` goes out as `buddy`, `chat` included. An empty note and a missing
  // picture are left out altogether.
  const body = {
    username: who,
    reason,
    surface: where === 'plan' ? 'plan' : 'buddy',
    ...(note && { note }),
    ...(shot && { shot, shotType: 'image/jpeg' }),
  };
  try {
    await api('/api/report', { method: 'POST', body });
  } catch (error) {
    // Unlocks the button. The reason and the picture are kept, so another press can send the same
    // report.
    say({ sending: false });
    toast((error instanceof Error && error.message) || t('errors.couldNotChange'));
    return;
  }
  // If the sheet is about somebody else by now, it is theirs and stays open.
  if (report.who === who) closeOverlay('rep');
  // Comes after the closing and lets go of the picture, which can be over a million characters
  // long.
  say({ sending: false, shot: null });
  if (where === 'chat') board.backToChats?.();
  await reported(who);
}

const OWED = 'tolvek.reports';

/** What an earlier version kept for a connection. Nothing is added to it, but its writers were told that it would go. */
export async function sendReports(): Promise<void> {
  // A missing key reads as an empty list.
  const owed = quietly(() => records(JSON.parse(localStorage.getItem(OWED) ?? '[]'))) ?? [];
  for (const [at, body] of owed.entries()) {
    // Three outcomes: true when it was taken, false when the server answered with an error status,
    // undefined when there was no answer at all.
    const sent = await api('/api/report', { method: 'POST', body }).then(
      () => true,
      (error) => (failure(error).status ? false : undefined),
    );
    // No connection: the rest waits for the next start.
    if (sent === undefined) return;
    // Written after each answer, before the next wait, so a stop halfway sends nothing twice. With
    // three kept, the first answer leaves the second and third.
    localStorage.setItem(OWED, JSON.stringify(owed.slice(at + 1)));
    // A refused report is dropped like a sent one, but nobody is told that it went.
    if (sent) await reported(String(body['username']));
  }
  // Reached when each one has had an answer, or when there were none.
  localStorage.removeItem(OWED);
}
