// Writing a task down by hand: a name, and then, all optional, how much it matters, by when, and how big it is.

import { board } from '../base/board.ts';
import { hhmmToMin, zhm } from '../base/clock.ts';
import { todayStr, validDay } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { fmtHm } from '../base/lengths.ts';
import { EVENT, esc, html, type Markup, on, press, VALUE } from '../base/markup.ts';
import { icsDateLabel, plural, t } from '../base/words.ts';
import { scheduleOn } from '../core/flags.ts';
import { uid } from '../core/ids.ts';
import { estimateHint, learnedEstimate, learnedLine } from '../core/learned.ts';
import type { Day } from '../core/plain.ts';
import { TASK_NAME_MAX } from '../core/records/task.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import {
  BUCKETS,
  type Bucket,
  bucketLabel,
  bucketOf,
  bucketSub,
  CATS,
  catLabel,
  type TaskRecord,
} from '../core/task.ts';
import { enterField } from '../frame/focus.ts';
import { helpInstead } from '../frame/help.ts';
import { guard } from '../frame/lock.ts';
import { paint } from '../frame/paint.ts';
import { go } from '../frame/render.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { openRemindLater } from './later-sheet.ts';
import { meetWish } from './meet-said.ts';
import { spreadNew } from './rebalance.ts';

type EstimateMode = 'sessions' | 'hours' | 'fixed';

/**
 * The one place where the sheet keeps its answers: the fields and buttons write here, and
 * `commitTask` reads from here, not from the page.
 */
interface Draft {
  name: string;
  cat: string;
  priority: number;
  deadline: string;
  deadlineSoft: boolean;
  len: number;
  total: number;
  bucket: Bucket;
  estMode: EstimateMode;
  /**
   * Kept as the text that was typed, so an empty or half-typed number can stand; `typedHours`
   * turns it into a number.
   */
  estHours: string;
  fixDay: string;
  fixStart: string;
  fixEnd: string;
  /** The day it was asked for on; today when it is empty. */
  day: Day | '';
}

/**
 * A category that isn't in `CATS` becomes Study, and a name is cut to the longest that a task may
 * have. The day asked for also fills in the day of an appointment.
 */
const fresh = (cat: string, name: string, day: Day | '' = ''): Draft => ({
  name: name.slice(0, TASK_NAME_MAX),
  cat: CATS.some((c) => c === cat) ? cat : 'Study',
  priority: 2,
  deadline: '',
  deadlineSoft: false,
  len: S.prefLen || 50,
  total: 1,
  bucket: 'now',
  estMode: 'sessions',
  estHours: '',
  fixDay: day,
  fixStart: '',
  fixEnd: '',
  day,
});

/**
 * Stands in until `openSheet` puts a new draft in its place, so nothing typed for one task carries
 * over to the next.
 */
let draft: Draft = fresh('', '');

const optional = (): Markup => html` <span class="opt">${esc(t('labels.optional'))}</span>`;

/** `one`: a choice that changes what the sheet asks, told as such to screen readers; the arrow keys move it. */
export function choiceRow<V extends string | number | boolean>(
  id: string,
  label: string,
  chosen: V,
  choices: readonly (readonly [V, string])[],
  act: (value: V) => Markup,
  one = false,
): Markup {
  const buttons = choices.map(([value, text]) => {
    const is = value === chosen;
    const state = one
      ? html`role="radio" aria-checked="${esc(String(is))}"`
      : html`aria-pressed="${esc(String(is))}"`;
    // `data-value` holds the choice as text, which is how `mark` finds it again later.
    return html`<button type="button" class="${is && ('on' as Markup)}" data-value="${esc(String(value))}" ${state} ${act(value)}>${esc(text)}</button>`;
  });
  const group = one ? html`role="radiogroup" ${on('keydown', 'radioKey', EVENT)}` : html`role="group"`;
  return html`<div class="seg" id="${esc(id)}" ${group} aria-label="${esc(label)}">${buttons}</div>`;
}

/** Marks the chosen one of a row in place: nothing that is being typed is drawn again. */
export function mark(id: string, value: unknown): void {
  // Values are compared as text, since a data attribute holds nothing else: the number 2 matches
  // "2" and `false` matches "false". The row must have been drawn by `choiceRow` with the same id.
  for (const b of document.querySelectorAll<HTMLElement>(`#${id} [data-value]`)) {
    const is = b.dataset['value'] === String(value);
    b.classList.toggle('on', is);
    b.setAttribute(b.role === 'radio' ? 'aria-checked' : 'aria-pressed', String(is));
  }
}

/** The arrow keys choose the neighbour, as in every row of radio buttons. */
export function radioKey(event: Event): void {
  const { key, target } = event as KeyboardEvent;
  const by = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 }[key];
  const group = target instanceof Element ? target.closest('[role="radiogroup"]') : null;
  // Other keys leave here untouched, so Tab still moves on through the sheet.
  if (!by || !group) return;
  event.preventDefault();
  const all = [...group.querySelectorAll<HTMLElement>('[role="radio"]')];
  // Adding the length before the remainder lets the row wrap at both ends: from the first of
  // three, left gives (0 - 1 + 3) % 3 = 2, the last.
  const next = all[(all.indexOf(target as HTMLElement) + by + all.length) % all.length];
  next?.focus();
  // The click runs the button's own action, so the keys and a tap choose in the same way.
  next?.click();
}

/**
 * The last one is shown as "4+" but counts as exactly four.
 */
const SITTINGS = [1, 2, 3, 4] as const;

/** The field of the chosen way to estimate. Drawn when the way changes, never while somebody types. */
function estFieldHTML(): Markup {
  // The note is drawn with the summary alone; `estHint` later adds what history says, and finds it
  // by this id in each of the three ways.
  const note = html`<p class="fnote" id="testnote" aria-live="polite">${esc(estSummary())}</p>`;
  if (draft.estMode === 'hours') {
    return html`<input class="input" id="testhours" type="number" inputmode="decimal" step="0.5" min="0.5" max="500" placeholder="${esc(t('placeholders.hoursExample'))}" aria-label="${esc(t('forms.estimatedHours'))}" value="${esc(draft.estHours)}" ${on('input', 'setEstHours', VALUE)}>${note}`;
  }
  if (draft.estMode === 'fixed') {
    const time = (part: 'fixStart' | 'fixEnd', label: string) =>
      html`<label><span>${esc(label)}</span><input class="input input--time" type="time" value="${esc(draft[part])}" ${on('input', 'setDraft', part, VALUE)}></label>`;
    return html`<div class="fieldrow"><label><span>${esc(t('v2.redesign.ob.day'))}</span><input class="input" type="date" value="${esc(draft.fixDay || todayStr())}" ${on('change', 'setDraft', 'fixDay', VALUE)}></label>${time('fixStart', t('v2.redesign.ob.starts'))}${time('fixEnd', t('v2.redesign.ob.ends'))}</div>${note}`;
  }
  const rows = SITTINGS.map((n) => [n, n === 4 ? '4+' : String(n)] as const);
  return html`${choiceRow('ttotal', t('estimate.focusSessions'), draft.total, rows, (n) => press('setTotal', n))}${note}`;
}

/**
 * Empty, unreadable, infinite, zero and negative input all come out as 0, which the callers take
 * as no answer.
 */
const typedHours = () => {
  const hours = Number(draft.estHours);
  return Number.isFinite(hours) && hours > 0 ? hours : 0;
};
const typedMinutes = () =>
  draft.estMode === 'hours' ? Math.round(typedHours() * 60) : draft.total * draft.len;

/** What the estimate amounts to. */
function estSummary(): string {
  if (draft.estMode === 'fixed') return t('v2.addSheet.fixedNote');
  const { len } = draft;
  const minutes = typedMinutes();
  if (draft.estMode === 'sessions') return t('v2.estimate.sessionsOf', { time: fmtHm(minutes), len });
  if (!minutes) return t('v2.estimate.totalEffort');
  // Part of a sitting counts as a whole one: 90 minutes at 50 each are 1.8, so the line speaks of
  // 2.
  return plural('v2.estimate.hoursOf', Math.max(1, Math.ceil(minutes / len)), { time: fmtHm(minutes), len });
}

/** What history says of it. */
function estHistory(): string | undefined {
  // A fixed time has no effort to compare, so it counts as zero minutes. Zero skips
  // `learnedEstimate` and leaves only the general hint.
  const minutes = draft.estMode === 'fixed' ? 0 : typedMinutes();
  const learned = scheduleOn() && minutes ? learnedEstimate(draft.cat, minutes) : null;
  return learned ? learnedLine(learned) : estimateHint(draft.cat, minutes)?.text;
}

/** Both, once somebody has said something about the work. */
export function estHint(): void {
  // Only the text of the note changes, so the field beside it keeps its focus and cursor while
  // somebody types.
  const note = document.getElementById('testnote');
  if (note) note.textContent = [estSummary(), estHistory()].filter(Boolean).join(' ');
}

function sheetHTML(): Markup {
  const cats = CATS.map(
    (c) =>
      html`<option value="${c as unknown as Markup}"${c === draft.cat && (' selected' as Markup)}>${esc(catLabel(c))}</option>`,
  );
  return html`<section class="sheet sheet--framed" id="sheet" role="dialog" aria-modal="true" aria-labelledby="sheetTitle"><span class="grab"></span>
    <div class="sheet-head"><h2 id="sheetTitle">${esc(t('buttons.addTask'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeSheet')}>${icon('x')}</button></div>
    <div class="sheet-body">${draft.day && html`<p class="fnote">${esc(icsDateLabel(draft.day))}</p>`}
      <div class="field"><label for="tname">${esc(t('forms.taskName'))}</label><input class="input" id="tname" autocomplete="off" enterkeyhint="done" maxlength="${TASK_NAME_MAX}" placeholder="${esc(t('placeholders.taskExample'))}" value="${esc(draft.name)}" ${on('input', 'setDraft', 'name', VALUE)} ${on('keydown', 'addSheetKey', EVENT)}></div>
      <div class="field"><label for="tcat">${esc(t('forms.category'))}${optional()}</label><select class="input" id="tcat" ${on('change', 'setDraft', 'cat', VALUE)}>${cats}</select></div>
      <div class="field"><span class="label">${esc(t('forms.priority'))}</span>${choiceRow(
        'prio',
        t('forms.priority'),
        draft.priority,
        [
          [1, t('priority.low')],
          [2, t('priority.normal')],
          [3, t('priority.high')],
        ],
        (v) => press('setPrio', v),
      )}</div>
      <div class="field"><label for="tdate">${esc(t('forms.deadline'))}${optional()}</label><input class="input" id="tdate" type="date" value="" ${on('change', 'setDraft', 'deadline', VALUE)}>${choiceRow(
        'tdsoft',
        t('forms.deadline'),
        draft.deadlineSoft,
        [
          [false, t('v2.deadline.hard')],
          [true, t('v2.deadline.flexible')],
        ],
        (v) => press('setDraftSoft', v),
      )}</div>
      <div class="field"><span class="label">${esc(t('forms.estimateTask'))}${optional()}</span>${choiceRow(
        'testmode',
        t('forms.estimateTask'),
        draft.estMode,
        [
          ['sessions', t('estimate.focusSessions')],
          ['hours', t('estimate.hours')],
          ['fixed', t('v2.addSheet.fixedTime')],
        ],
        (v) => press('setEstMode', v),
        true,
      )}<div id="testbody">${estFieldHTML()}</div></div>
      <div class="field"><span class="label">${esc(t('forms.whereItGoes'))}</span>${choiceRow(
        'tbucket',
        t('forms.whereItGoes'),
        draft.bucket,
        BUCKETS.map((b) => [b, bucketLabel(b)] as const),
        (v) => press('setDraftBucket', v),
        true,
      )}<p class="fnote" id="tbucketnote">${esc(bucketSub(draft.bucket))}</p></div>
      ${board.meetToggleHTML?.('add')}
    </div>
    <div class="sheet-foot"><button class="btn btn--primary btn--full" id="savebtn" type="button" disabled ${press('commitTask')}>${esc(t('buttons.addToQueue'))}</button><button class="btn btn--tertiary btn--full" type="button" ${press('closeSheet')}>${esc(t('buttons.cancel'))}</button></div></section>`;
}

/** A second request while the sheet stands, or still leaves, is ignored: a quick second tap stacks nothing. */
export function openSheet(cat = '', name = '', day: Day | '' = ''): void {
  if (!guard() || document.getElementById('scrim')) return;
  // Days are compared as text, which works because they are written year first. Today or an
  // earlier day becomes empty, and the task then carries no day of its own.
  draft = fresh(cat, name, day > todayStr() ? day : '');
  // Whoever opens it anew presses for another task.
  lockedUntil = 0;
  mountSheet('task', () => sheetHTML());
  // The button is drawn disabled and looked up by its id, so this has to follow the mounting. A
  // name that was handed in enables it at once.
  syncSave();
  enterField('tname');
}

export const closeSheet = (): void => closeOverlay('task');

/**
 * A name of blanks is none, and an appointment also needs a start that can be read. Its end may be
 * missing.
 */
const ready = () =>
  draft.name.trim() !== '' && (draft.estMode !== 'fixed' || hhmmToMin(draft.fixStart) !== null);

export function syncSave(): void {
  const button = document.getElementById('savebtn') as HTMLButtonElement | null;
  if (button) button.disabled = !ready();
}

type TextPart = 'name' | 'cat' | 'deadline' | 'fixDay' | 'fixStart' | 'fixEnd';

/** What a field holds, as it is typed. */
export function setDraft(part: TextPart, value: string): void {
  draft[part] = value;
  // History is looked up by category, so the note has to be written again when that changes.
  if (part === 'cat') estHint();
  syncSave();
}

/** Enter adds: a name is all it takes. */
export function addSheetKey(event: Event): void {
  const key = event as KeyboardEvent;
  // While an input method is composing a word, Enter only confirms that word and must not add the
  // task.
  if (key.key !== 'Enter' || key.isComposing) return;
  key.preventDefault();
  if (ready()) commitTask();
}

export function setPrio(value: number): void {
  draft.priority = value;
  mark('prio', value);
}

export function setDraftSoft(soft: boolean): void {
  draft.deadlineSoft = soft;
  mark('tdsoft', soft);
}

export function setTotal(n: number): void {
  draft.total = n;
  mark('ttotal', n);
  estHint();
}

export function setEstHours(value: string): void {
  draft.estHours = value;
  estHint();
}

export function setEstMode(mode: string): void {
  // Any other word falls back to sessions, so the draft never holds a way that the sheet can't
  // draw.
  draft.estMode = mode === 'hours' || mode === 'fixed' ? mode : 'sessions';
  mark('testmode', draft.estMode);
  const body = document.getElementById('testbody');
  // Only the field under the row is drawn again. The row itself is just marked, so the focus that
  // `radioKey` moved stays where it is.
  if (body) paint(body, estFieldHTML());
  // The new field comes with a bare summary, so the history is added after the painting. The
  // button is checked again because a fixed time asks for a start.
  estHint();
  syncSave();
}

export function setDraftBucket(bucket: string): void {
  // `bucketOf` settles which bucket the word stands for, and the row and its note are then taken
  // from the draft, not from the word.
  draft.bucket = bucketOf({ bucket });
  mark('tbucket', draft.bucket);
  const note = document.getElementById('tbucketnote');
  if (note) note.textContent = bucketSub(draft.bucket);
}

const held = (n: number, least: number, most: number) => Math.min(most, Math.max(least, n));

/** Effort in hours never becomes one long sitting. No answer is no estimate, not one of zero minutes. */
export function draftEstimate(): { mode: 'sessions' | 'hours'; minutes: number; sessions: number } {
  // A sitting counts as at least 5 minutes, so the division below can't be by zero.
  const len = Math.max(5, draft.len || 50);
  if (draft.estMode === 'hours') {
    const hours = typedHours();
    if (!hours) return { mode: 'hours', minutes: 0, sessions: 1 };
    // Both results have their own limits: 500 hours are 30,000 minutes, which at 50 each would be
    // 600 sittings, but 60 are stored.
    const minutes = held(Math.round(hours * 60), 5, 30_000);
    return { mode: 'hours', minutes, sessions: held(Math.ceil(minutes / len), 1, 60) };
  }
  const sessions = held(Math.round(draft.total) || 1, 1, 60);
  return { mode: 'sessions', minutes: sessions * len, sessions };
}

/** An appointment: it stays at its time. An end at or before the start means the next morning. */
function fixedFields({ fixStart, fixEnd, fixDay }: Draft): Partial<TaskRecord> | null {
  // Without a start there is no appointment, and the null makes `commitTask` stop before it stores
  // anything.
  const start = hhmmToMin(fixStart);
  if (start === null) return null;
  const end = hhmmToMin(fixEnd);
  const day = validDay(fixDay) ? fixDay : todayStr();
  // From 22:00 to 06:00 is 360 + 1440 - 1320 = 480 minutes. No end, or one equal to the start,
  // gives 0.
  const span = end === null ? 0 : end > start ? end - start : end === start ? 0 : end + 1440 - start;
  // More than 16 hours isn't taken as an end: 09:00 to 08:00 would be 1380 minutes. Like a missing
  // end it gives an hour, and `fixedEnd` is left out.
  const typed = span > 0 && span <= 960;
  const len = typed ? span : 60;
  return {
    at: zhm(start),
    day,
    snoozeUntil: day > todayStr() ? day : null,
    len,
    blockMin: null,
    kind: 'event',
    fixed: true,
    pinned: true,
    sessionsLeft: 1,
    sessionsTotal: 1,
    estSessions: 1,
    estMode: 'hours',
    estMin: len,
    ...(typed && { fixedEnd: true }),
  };
}

/** The first link in a name becomes the task's own. The rest of the name stays as it was written. */
function withoutLinks(name: string): { name: string; link?: string } {
  const ics = globalThis.TOLVEK_ICS;
  if (!ics) return { name };
  const { text, links } = ics.findLinks(name);
  // A link that `safeLink` turns down is passed over and stays in the name.
  const first = links.find((l) => ics.safeLink(l.url));
  if (!first) return { name };
  // The positions belong to the text that `findLinks` gave back, so that text is cut, not `name`.
  const [before, after] = [text.slice(0, first.index), text.slice(first.end)];
  // What only led to the link goes with it: its brackets, and at the end a colon or a dash.
  const bracketed = /[([<]\s*$/.test(before) && /^\s*[)\]>]/.test(after);
  // With words after the link, what stands before it is kept whole. A dash goes only with a blank
  // before it, so "Lecture 3 -" loses it and "Lecture 3-" doesn't.
  const rest = bracketed
    ? before.replace(/\s*[([<]\s*$/, '') + after.replace(/^\s*[)\]>]/, '')
    : `${after.trim() ? before : before.replace(/\s*(?::|\s[-–|])\s*$/, '')}${after.replace(/^\s+/, ' ')}`;
  // If nothing is left once the link is out, the name stays as typed, since a task can't be
  // without one.
  return { name: rest.replace(/\s+/g, ' ').trim() || name, link: first.url };
}

/** A double tap, or a finger held on the button, makes one task. */
const LOCK_MS = 600;
let lockedUntil = 0;

export function commitTask(): void {
  // One moment serves the lock, `created` and `estAt`, so the three agree.
  const now = Date.now();
  if (!draft.name.trim() || now < lockedUntil) return;
  if (helpInstead(document.getElementById('tname') as HTMLInputElement | null, draft.name)) return;
  const fixed = draft.estMode === 'fixed' ? fixedFields(draft) : {};
  if (!fixed) return;
  // The lock is set only after every check has passed, so a press that was refused doesn't hold up
  // the next one.
  lockedUntil = now + LOCK_MS;

  const estimate = draftEstimate();
  const typed = draft.name.replace(/\s+/g, ' ').trim();
  // The wish to meet is taken out first and the link from what remains, so the stored name has
  // neither.
  const meet = meetWish(typed);
  const { name, link } = withoutLinks(meet.text);
  const deadline = validDay(draft.deadline) ? draft.deadline : null;
  // The order matters: `fixed` is spread last, so an appointment's length, day and estimate
  // replace those of the draft. The day asked for is kept only for the bucket "now", and a soft
  // deadline only where there is a valid date.
  const task: TaskRecord = {
    id: uid(),
    name: name.slice(0, TASK_NAME_MAX),
    ...(link && { link }),
    cat: draft.cat,
    priority: draft.priority,
    deadline,
    ...(deadline && draft.deadlineSoft && { deadlineSoft: true }),
    len: draft.len,
    status: 'queued',
    sessionsLeft: estimate.sessions,
    sessionsTotal: estimate.sessions,
    sessionsDone: 0,
    created: now,
    estMode: estimate.mode,
    estSessions: estimate.sessions,
    estMin: estimate.minutes,
    estAt: now,
    bucket: draft.bucket,
    ...(draft.day && draft.bucket === 'now' && { snoozeUntil: draft.day }),
    ...fixed,
  };
  // The task has to be in the list before the calls below, some of which are given only its id.
  S.tasks.push(task);
  save();
  void spreadNew([task]);
  board.track?.('task_added', { cat: task.cat, len: draft.len, sessions: estimate.sessions, manual: true });
  // An appointment's length is no estimate, so none is reported for it.
  if (draft.estMode !== 'fixed') {
    const { mode, minutes: estMin, sessions: estSessions } = estimate;
    board.track?.('estimate_set', { mode, estMin, estSessions, len: draft.len });
    board.noteBreakdown?.(estSessions > 1 ? 'manual' : 'none', estSessions, estSessions > 1, 0);
  }
  closeSheet();
  board.haptic?.(10);
  toast(t('success.added'));
  go('now');
  if (meet.wanted) void board.meetAttach?.([task.id]);
  // This comes after `closeSheet`, so that the question when to be reminded follows the sheet
  // instead of meeting it.
  if (task.bucket === 'later') openRemindLater(task.id);
}

/** N anywhere outside a field opens the sheet. */
export function quickKey(event: KeyboardEvent): void {
  const from = event.target instanceof HTMLElement ? event.target : null;
  const typing = from?.isContentEditable || from?.closest('input, textarea, select');
  // Shift counts as held, so a capital N passes only with Caps Lock. `repeat` keeps a key that is
  // held down from asking again and again.
  const held = event.metaKey || event.ctrlKey || event.altKey || event.shiftKey || event.repeat;
  if (event.key.toLowerCase() !== 'n' || event.defaultPrevented || held || typing) return;
  // Nothing opens over another overlay or during a session.
  if (document.getElementById('overlays')?.childElementCount || S.activeSess) return;
  // Without this the same key press could also type its "n" into the name field, which `openSheet`
  // enters.
  event.preventDefault();
  openSheet();
}
