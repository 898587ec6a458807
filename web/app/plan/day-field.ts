// The hours ahead on Now, drawn as long as they are: what is fixed, where work was placed, and the longest open stretch.
import type { Span } from '../../../server/engine/types.ts';
import { nowMin, zhm } from '../base/clock.ts';
import { todayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { clockText, t } from '../base/words.ts';
import { scheduleOn } from '../core/flags.ts';
import { windowFor } from '../day/day-window.ts';
import { region } from '../frame/page.ts';
import { todayStrip } from '../now/standing.ts';
import { findTask } from '../tasks/measures.ts';
import { blockMin, type DayBlock, dvBlocks } from './day-blocks.ts';
import { fillsDay, isShort, lanesOf } from './lanes.ts';
import { todayPlan } from './placed.ts';

/** Hours drawn at most, and minutes that are worth naming as open. */
const HOURS = 6;
const OPEN_MIN = 45;

interface FieldBlock extends Omit<DayBlock, 'kind'> {
  kind: DayBlock['kind'] | 'trip';
}

/** From an hour behind now, so that what has just ended stays in sight. Null where the day has no hours. */
export function dayFieldSpan(): Span | null {
  const { start, end } = windowFor(todayStr());
  const first = Math.floor((end ? start : 480) / 60);
  const last = Math.ceil((end || 1320) / 60);
  let from = Math.max(first, Math.floor(nowMin() / 60) - 1);
  const to = Math.min(last, from + HOURS);
  if (to - from < HOURS) from = Math.max(first, to - HOURS);
  return to > from ? { from: from * 60, to: to * 60 } : null;
}

/** The way to an errand and back, which its piece of the plan carries. */
function trips(): FieldBlock[] {
  if (!scheduleOn()) return [];
  return todayPlan().blocks.flatMap(({ from, to, pre = 0, post = 0 }) => [
    ...(pre > 0
      ? [{ from: from - pre, to: from, name: t('v2.errand.getThere'), kind: 'trip' as const }]
      : []),
    ...(post > 0 ? [{ from: to, to: to + post, name: t('v2.errand.getBack'), kind: 'trip' as const }] : []),
  ]);
}

export function dayFieldBlocks(span: Span): FieldBlock[] {
  return [...dvBlocks(todayStr()), ...trips()]
    .filter((b) => b.to > span.from && b.from < span.to)
    .sort((a, b) => a.from - b.from);
}

/** What is left between the blocks, and the earliest of its longest stretches. */
export function openTime(blocks: readonly Span[], { from, to }: Span): { clear: number; open: Span | null } {
  let clear = 0;
  let open: Span | null = null;
  let at = from;
  for (const b of [...blocks, { from: to, to }]) {
    const gap = Math.min(b.from, to) - at;
    if (gap > 0) clear += gap;
    if (gap >= OPEN_MIN && (!open || gap > open.to - open.from)) open = { from: at, to: at + gap };
    at = Math.max(at, b.to);
  }
  return { clear, open };
}

/** The hour at its line. The time of now takes the place of one that it would lie on. */
export const hourLabel = (at: number, now: number | false): Markup =>
  now !== false && now > at - 8 && now < at + 26 ? NONE : esc(clockText(zhm(at)).replace(':00', ''));

const LOOK: Record<FieldBlock['kind'], string> = {
  commitment: '',
  kept: 'is-kept',
  meal: 'is-kept',
  planned: 'is-planned',
  trip: 'is-planned is-trip',
  live: 'is-live',
};

/** A sitting that left some of its work for later isn't the end of it. */
const doneTag = (b: FieldBlock): string =>
  b.taskId && findTask(b.taskId)?.status !== 'done' ? fmtHm(blockMin(b, todayStr())) : t('buttons.done');

function dayHead(clear: number | null): { title: string; act: Markup; aside?: string } {
  const act = html`<button type="button" class="btn btn--tertiary btn--small" aria-haspopup="dialog" ${press('openDayView')}>${esc(t('v2.planTools.byHour'))}</button>`;
  const title = t('common.today');
  if (clear === null) return { title, act };
  return { title, act, aside: t('v2.redesign.dayClearTime', { time: fmtHm(clear) }) };
}

export function dayField(): Markup {
  const span = dayFieldSpan();
  const strip = todayStrip();
  const blocks = span ? dayFieldBlocks(span) : [];
  const now = nowMin();
  const inside = !!span && now >= span.from && now <= span.to;
  if (!span || (!blocks.length && !inside)) {
    const { title, act } = dayHead(null);
    return region(title, strip, { open: true, cls: 'dayregion', act });
  }
  const { clear, open } = openTime(blocks, { from: Math.max(now, span.from), to: span.to });
  const hours = Array.from({ length: (span.to - span.from) / 60 }, (_, i) => span.from + i * 60);
  const place = lanesOf(blocks);
  const off = blocks.find((b) => b.kind === 'kept' && fillsDay(b));
  const rows = blocks.map((b) => {
    const from = Math.max(b.from, span.from);
    const length = Math.max(1, Math.min(b.to, span.to) - from);
    const past = b.kind !== 'live' && (b.done || b.to <= now);
    const own = place.get(b) ?? { lane: 0, of: 1 };
    const { lane, of } = own;
    const cls = [
      'blk',
      LOOK[b.kind],
      b === off && 'is-off',
      past && 'is-past',
      isShort(length, own) && 'is-short',
    ]
      .filter(Boolean)
      .join(' ');
    const style = html`--at: ${from}; --len: ${length}; --lane: ${lane}; --lanes: ${of}`;
    const tag = b.done ? doneTag(b) : b.kind === 'kept' ? t('v2.schedule.keptTag') : '';
    // What is there on a day off would lie on its name, which stands in the title.
    const inner =
      b === off
        ? html`<span class="vh">${esc(b.name)}</span>`
        : html`<b>${esc(b.label || b.name)}</b> <span class="num">${esc([clockText(b.span || zhm(b.from)), tag].filter(Boolean).join(' · '))}</span>`;
    return b.fid
      ? html`<button type="button" class="${esc(cls)}" style="${style}" aria-haspopup="dialog" ${press('fixedTap', b.fid, todayStr())}>${inner}</button>`
      : html`<p class="${esc(cls)}" style="${style}">${inner}</p>`;
  });
  // Read in the order of the day, and from when: where it lies is only seen.
  if (open) {
    const free = html`<p class="blk is-open" style="--at: ${open.from}; --len: ${open.to - open.from}"><b>${esc(t('labels.open'))}</b> <span class="vh">${esc(clockText(zhm(open.from)))}, </span><span class="num">${esc(fmtHm(open.to - open.from))}</span></p>`;
    const at = blocks.findIndex((b) => b.from >= open.from);
    rows.splice(at < 0 ? rows.length : at, 0, free);
  }
  const nowLine =
    inside &&
    html`<p class="nowat" aria-hidden="true" style="--at: ${now}"><span class="num">${esc(clockText(zhm(now)).split(/\s/)[0] ?? '')}</span></p>`;
  const field = html`${strip}<div class="dvfield" style="--from: ${span.from}; --hours: ${hours.length}"><ol aria-hidden="true">${hours.map((h) => html`<li style="--at: ${h}">${hourLabel(h, inside && now)}</li>`)}</ol>${rows}${nowLine}</div>`;
  // All of a day off is clear, whatever is kept free in it.
  const { title, act, aside = off?.name } = dayHead(off ? null : clear);
  return region(title, field, { open: true, cls: 'dayregion', act, ...(aside && { aside }) });
}
