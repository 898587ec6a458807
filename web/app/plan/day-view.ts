// A day by the hour, at its real size. One's own work can be put at another time or made longer, by hand or by key.
import { board } from '../base/board.ts';
import { hhmmToMin, nowMin, zhm } from '../base/clock.ts';
import { addDayStr, todayStr, validDay } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { fmtHm } from '../base/lengths.ts';
import { EVENT, esc, html, type Markup, NONE, on, press } from '../base/markup.ts';
import { painting } from '../base/once.ts';
import { clockText, t } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { windowFor } from '../day/day-window.ts';
import { guard } from '../frame/lock.ts';
import { part } from '../frame/paint.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet, openPanel, repaintSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { keepDayPlan, meets, planOfToday, withWays } from '../tasks/day-plan.ts';
import { commitmentsOn } from '../tasks/edges.ts';
import { findTask, howLong, isTimed, whatIs } from '../tasks/measures.ts';
import { resizeSitting } from '../tasks/resize.ts';
import { giveBack } from '../tasks/timed.ts';
import { type DayBlock, dvBlocks } from './day-blocks.ts';
import { hourLabel } from './day-field.ts';
import { isShort, type Lane, lanesOf } from './lanes.ts';
import { planFor, unplacedNames } from './placed.ts';
import { putAt, sittingAt } from './put-at.ts';
import { longDay } from './timeline.ts';

/** Minutes that a drag snaps to, that an arrow key goes, and between which a length stays. */
const DV_STEP = 5;
const DV_KEY_STEP = 15;
const DV_MIN_LEN = 10;
const DV_MAX_LEN = 480;
const DAY_MIN = 1440;
const HOUR_PX = 64;
/** A press that moves less is a tap. */
const TAP_PX = 4;
/** So near the edge of the hours shown, more of them come along, at most so far at a time. */
const EDGE_PX = 32;
const EDGE_STEP_PX = 4;
/** So long a finger rests on a block before it takes it along: until then it scrolls the day. */
const HOLD_MS = 250;
const NAMES_SHOWN = 5;

let dvDay: Day = todayStr();

const onStep = (minutes: number): number => Math.round(minutes / DV_STEP) * DV_STEP;
const within = (n: number, least: number, most: number): number => Math.min(most, Math.max(least, n));

/** The hours drawn: those of the working day, and whatever lies outside of them. */
function dvSpan(blocks: readonly DayBlock[]): { from: number; to: number } {
  const { start, end } = windowFor(dvDay);
  const starts = [end ? start : 480, ...blocks.map((b) => b.from)];
  const ends = [end || 1320, ...blocks.map((b) => b.to)];
  return {
    from: Math.floor(Math.min(...starts) / 60),
    to: Math.min(24, Math.ceil(Math.max(...ends) / 60)),
  };
}

const spanText = (from: number, to: number): string =>
  t('v2.cal.span', { from: zhm(from), to: zhm(to > DAY_MIN ? to % DAY_MIN : to) });

/** `nth`: of the blocks that its work has on this day. By it the focus stays on this one, whatever comes in above it. */
function blockHTML(b: DayBlock, own: Lane, nth: number): Markup {
  const { lane, of } = own;
  const length = Math.max(1, b.to - b.from);
  const name = b.label || b.name;
  const time = b.move ? spanText(b.from, b.to) : b.span || spanText(b.from, b.to);
  const look = [
    'blk',
    b.kind === 'planned' && 'is-planned',
    b.kind === 'live' && 'is-live',
    (b.kind === 'kept' || b.kind === 'meal') && 'is-kept',
    b.move && 'is-move',
    (b.done || (dvDay === todayStr() && b.to <= nowMin())) && 'is-past',
    isShort(length, own) && 'is-short',
  ];
  const cls = esc(look.filter(Boolean).join(' '));
  const style = html`--at: ${b.from}; --len: ${length}; --lane: ${lane}; --lanes: ${of}`;
  const inner = html`<b>${esc(name)}</b> <span class="num">${esc(clockText(time))}</span>`;
  if (b.move && b.taskId)
    return html`<div class="${cls}" style="${style}" id="dv${nth}-${esc(b.taskId)}" tabindex="0" role="button" data-tid="${esc(b.taskId)}" data-from="${b.from}" data-len="${length}" aria-label="${esc(t('v2.dayview.blockLabel', { name, time }))}" ${on('pointerdown', 'dvDown', EVENT, b.taskId)} ${on('keydown', 'dvKey', EVENT, b.taskId)}>${inner}<i class="grip"></i></div>`;
  return b.fid
    ? html`<button type="button" class="${cls}" style="${style}" aria-haspopup="dialog" ${press('fixedTap', b.fid, dvDay)}>${inner}</button>`
    : html`<div class="${cls}" style="${style}">${inner}</div>`;
}

function fieldHTML(): Markup {
  const blocks = dvBlocks(dvDay);
  const { from, to } = dvSpan(blocks);
  const hours = Array.from({ length: to - from }, (_, i) => from + i);
  const place = lanesOf(blocks);
  const now = nowMin();
  const inside = dvDay === todayStr() && now >= from * 60 && now <= to * 60;
  const nowLine =
    inside &&
    html`<p class="nowat" aria-hidden="true" style="--at: ${now}"><span class="num">${esc(clockText(zhm(now)).split(/\s/)[0] ?? '')}</span></p>`;
  return html`<div class="dvfield" id="dvfield" style="--from: ${from * 60}; --hours: ${to - from}"><ol aria-hidden="true">${hours.map(
    (h) => html`<li style="--at: ${h * 60}">${hourLabel(h * 60, inside && now)}</li>`,
  )}</ol>${blocks.map((b, i) =>
    blockHTML(b, place.get(b) as Lane, blocks.slice(0, i).filter((x) => x.taskId === b.taskId).length),
  )}${nowLine}</div>`;
}

function dayViewHTML(): Markup {
  const plan = planFor(dvDay);
  // On a day off work has no hours: what somebody wants to do then needs no room.
  const names = plan.window.end ? unplacedNames(plan).slice(0, NAMES_SHOWN) : [];
  const step = (by: number, label: string) =>
    html`<button type="button" class="btn-icon" aria-label="${esc(label)}" ${press('dayViewGo', by)}>${icon('caret-down', { cls: by < 0 ? 'ic--left' : 'ic--right' })}</button>`;
  const back =
    dvDay !== todayStr() &&
    html`<button type="button" class="btn btn--tertiary btn--small" ${press('dayViewGo', 0)}>${esc(t('common.today'))}</button>`;
  return html`<span class="grab"></span>
  <div class="sheet-head"><h2 id="dvt" class="day-title">${esc(longDay(dvDay))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'dayview')}>${icon('x')}</button></div>
  <div class="sheet-body"><div class="window">${step(-1, t('v2.dayview.prev'))}${back}${step(1, t('v2.dayview.next'))}</div><p class="fnote">${esc(t(matchMedia('(pointer: coarse)').matches ? 'v2.dayview.noteTouch' : 'v2.dayview.note'))}</p>${part('field', fieldHTML())}${
    names.length > 0 && html`<p class="fnote">${esc(t('v2.dayview.noRoom', { names: names.join(', ') }))}</p>`
  }</div>`;
}

/** Drawn again when the engine has said where that day's work goes. */
function dvPaint(): void {
  if (!openPanel('dayview')) return;
  const engine = globalThis.TOLVEK_ENGINE;
  const since = engine?.mark() ?? 0;
  repaintSheet('dayview', () => painting(dayViewHTML));
  engine?.again(since, dvPaint);
}

/** Now, or the first work of the day, in the middle of what is seen. */
function scrollThere(): void {
  const sheet = openPanel('dayview');
  // In a low window the sheet scrolls as a whole.
  const scrolls = (el: Element | null | undefined) => el && el.scrollHeight > el.clientHeight && el;
  const body = scrolls(sheet?.querySelector('.sheet-body')) || sheet;
  const there = body?.querySelector('.nowat') ?? body?.querySelector('.is-move');
  if (!body || !there) return;
  const by = there.getBoundingClientRect().top - body.getBoundingClientRect().top;
  body.scrollTop += by - body.clientHeight / 2;
}

/** What was today when it was drawn. */
let shownOn: Day = todayStr();

/** Left open, in the kitchen or over night: the line of now moves on, and today is the new day. */
export function followDayView(): void {
  const panel = openPanel('dayview');
  if (!panel || panel.querySelector('.is-held')) return;
  const today = todayStr();
  if (dvDay === shownOn) dvDay = today;
  shownOn = today;
  dvPaint();
}

export function openDayView(day?: Day): void {
  shownOn = todayStr();
  dvDay = validDay(day) ? day : shownOn;
  mountSheet(
    'dayview',
    () =>
      html`<section class="sheet sheet--framed" id="dvsheet" aria-labelledby="dvt">${painting(dayViewHTML)}</section>`,
  );
  dvPaint();
  requestAnimationFrame(() => quietly(scrollThere));
}

/** So many days on; 0 goes back to today. */
export function dayViewGo(n: number): void {
  dvDay = n ? addDayStr(dvDay, n) : todayStr();
  dvPaint();
}

function changed(message: string): void {
  save();
  toast(message);
  render();
  dvPaint();
}

/**
 * Puts a task at a time of the day on view. An appointment then takes place at that time; work stays there until it is
 * given back to the plan. `was`: where the block stood. Gives the id of what stands there now.
 */
export function dvMoveTo(id: string, from: number, was?: number): string {
  const whole = findTask(id);
  if (!whole || !guard()) return id;
  const task = was === undefined ? whole : sittingAt(whole, { day: dvDay, from: was });
  const length = howLong(task).left;
  const start = within(onStep(from), 0, Math.max(0, DAY_MIN - length));
  putAt(task, dvDay, start);
  const over = commitmentsOn(dvDay).find((c) => !c.taskId && c.from < start + length && c.to > start);
  changed(
    over
      ? t('v2.dayview.overlap', { name: over.label || over.name })
      : t('v2.dayview.moved', { name: task.name, time: zhm(start) }),
  );
  return String(task.id);
}

/** `at`: where the block stands. The task's other sittings, and what is in its way, are laid anew around it. */
export function dvResize(id: string, length: number, at?: number): void {
  const task = findTask(id);
  if (!task || !guard()) return;
  const minutes = within(onStep(length), DV_MIN_LEN, DV_MAX_LEN);
  resizeSitting(task, minutes);
  const plan = dvDay === todayStr() && !isTimed(task) && at !== undefined ? planOfToday() : null;
  if (plan?.blocks) {
    const own = { id: String(task.id), from: at as number, to: (at as number) + minutes, part: 0 };
    const others = plan.blocks.filter((b) => b.is || (b.id !== own.id && !meets(withWays(b), own)));
    keepDayPlan({ ...plan, blocks: [...others, own] });
  }
  changed(t('v2.dayview.resized', { name: task.name, time: fmtHm(minutes) }));
}

/** Gives a task back to the plan, which chooses its time. */
export function dvUnpin(id: string): void {
  const task = findTask(id);
  if (!task || !guard()) return;
  giveBack(task);
  save();
  closeOverlay('tact');
  render();
  dvPaint();
}

/** On a task's sheet, for what was put at its time by hand. */
export function dayUnpinHTML(task: TaskRecord): Markup {
  if (!task.dragPinned || whatIs(task) !== 'byHand') return NONE;
  const time = zhm(hhmmToMin(task.at) ?? 0);
  return html`<div><button type="button" class="btn btn--secondary" ${press('dvUnpin', task.id)}>${esc(t('v2.dayview.unpin'))}</button><p class="fnote">${esc(t('v2.dayview.unpinNote', { time }))}</p></div>`;
}

const minutePx = (): number => {
  const field = document.getElementById('dvfield');
  const hours = field ? Number(getComputedStyle(field).getPropertyValue('--hours')) : 0;
  // An hour grows with the text.
  const tall = field && hours > 0 ? field.clientHeight / hours : 0;
  return (tall || HOUR_PX) / 60;
};

const numberOf = (block: HTMLElement, what: 'from' | 'len'): number => Number(block.dataset[what]) || 0;

export function dvDown(event: Event, id: string): void {
  const press = event as PointerEvent;
  const target = press.target instanceof Element ? press.target : null;
  const block = target?.closest<HTMLElement>('.blk');
  if (!block || press.button > 0) return;
  const resizes = !!target?.closest('.grip');
  const [start, length] = [numberOf(block, 'from'), numberOf(block, 'len')];
  let delta = 0;
  let moved = false;
  let held = press.pointerType !== 'touch' || resizes;
  const hold = setTimeout(() => {
    held = true;
    block.classList.add('is-held');
    board.haptic?.(8);
  }, HOLD_MS);
  quietly(() => block.setPointerCapture(press.pointerId));

  const noScroll = (e: Event) => {
    if (held) e.preventDefault();
  };
  const hours = block.closest<HTMLElement>('.sheet-body');
  const scrolled = hours?.scrollTop ?? 0;
  let at = press.clientY;
  let frame = 0;
  const draw = () => {
    const by = at - press.clientY + (hours?.scrollTop ?? 0) - scrolled;
    moved ||= Math.abs(by) > TAP_PX;
    if (!moved) return;
    delta = onStep(by / minutePx());
    const from = resizes ? start : within(start + delta, 0, Math.max(0, DAY_MIN - length));
    const long = resizes ? Math.max(DV_MIN_LEN, length + delta) : length;
    block.style.setProperty('--at', String(from));
    block.style.setProperty('--len', String(long));
    const time = block.querySelector('.num');
    if (time) time.textContent = spanText(from, from + long);
  };
  // The further out, the faster.
  const follow = () => {
    const { top = 0, bottom = 0 } = hours?.getBoundingClientRect() ?? {};
    const out = Math.max(0, at - bottom + EDGE_PX) - Math.max(0, top + EDGE_PX - at);
    if (hours && out) {
      hours.scrollTop += within(Math.round(out / 4), -EDGE_STEP_PX, EDGE_STEP_PX);
      draw();
    }
    frame = requestAnimationFrame(follow);
  };
  const move = (e: PointerEvent) => {
    if (!held) return;
    at = e.clientY;
    draw();
    if (moved && !frame) follow();
  };
  const stop = () => {
    clearTimeout(hold);
    cancelAnimationFrame(frame);
    block.classList.remove('is-held');
    block.removeEventListener('touchmove', noScroll);
    block.removeEventListener('pointermove', move);
    block.removeEventListener('pointerup', end);
    block.removeEventListener('pointercancel', cancel);
  };
  const cancel = () => {
    stop();
    block.style.setProperty('--at', String(start));
    block.style.setProperty('--len', String(length));
    dvPaint();
  };
  const end = () => {
    stop();
    if (!moved) {
      if (!resizes) board.openTaskActions?.(id);
    } else if (!delta) cancel();
    else if (resizes) dvResize(id, length + delta, start);
    else dvMoveTo(id, start + delta, start);
  };
  block.addEventListener('touchmove', noScroll, { passive: false });
  block.addEventListener('pointermove', move);
  block.addEventListener('pointerup', end);
  block.addEventListener('pointercancel', cancel);
}

export function dvKey(event: Event, id: string): void {
  const key = event as KeyboardEvent;
  const block = key.target instanceof HTMLElement ? key.target : null;
  if (!block) return;
  if (key.key === 'Enter' || key.key === ' ') {
    key.preventDefault();
    board.openTaskActions?.(id);
    return;
  }
  const by = key.key === 'ArrowUp' ? -DV_KEY_STEP : key.key === 'ArrowDown' ? DV_KEY_STEP : 0;
  if (!by) return;
  key.preventDefault();
  const from = numberOf(block, 'from');
  let now = id;
  if (key.shiftKey) dvResize(id, numberOf(block, 'len') + by, from);
  else now = dvMoveTo(id, from + by, from);
  // One sitting of several is a task of its own from then on.
  const its = `[data-tid="${CSS.escape(now)}"]`;
  if (!document.activeElement?.matches(its)) openPanel('dayview')?.querySelector<HTMLElement>(its)?.focus();
}
