// What stands on a shared picture and where, as numbers, before anything is painted.
import { numberText, plural, t, uiLocale } from '../base/words.ts';
import { me } from '../core/device.ts';
import { S } from '../core/state.ts';
import { catLabel } from '../core/task.ts';
import { weekNow } from '../progress/week.ts';
import { rankFor } from '../rewards/ranks.ts';
import { cardCountry, cardPlace, cardShown } from './card-rows.ts';

export type CardFormat = 'portrait' | 'story';
/**
 * Width and height in pixels of the canvas. Both formats are equally wide, so only heights and
 * type sizes differ between them.
 */
const SHARE_FORMATS = { portrait: [1080, 1350], story: [1080, 1920] } as const;

/** The picture's own colours, as the page has them at this moment, and its type. */
export type Palette = Record<string, string>;

export interface CardLine {
  text: string;
  family: string;
  weight: 400 | 600;
  size: number;
  /** It shrinks to this when it is too long. */
  min: number;
  color: string;
  x: number;
  y: number;
  maxW: number;
  align: 'left' | 'right';
  /** The large figure: its number and its unit apart. */
  figure?: { num: string; unit: string; unitSize: number };
  /** A dot before it, in its part's colour. */
  dot?: string;
}

interface Box {
  x: number;
  y: number;
  w: number;
  h: number;
}

export interface ShareCardSpec {
  w: number;
  h: number;
  ground: string;
  sea: string;
  glow: string;
  picH: number;
  fadeH: number;
  mark: { x: number; y: number; r: number };
  lamp: string;
  tile: string;
  line: string;
  tiles: Box[];
  bar: (Box & { parts: { frac: number; color: string }[] }) | null;
  lines: CardLine[];
}

interface ShareCardData {
  headline: string;
  hours: { num: string; unit: string } | null;
  tiles: { label: string; value: string }[];
  cats: { frac: number; text: string }[];
  who: string;
}

/**
 * Number and unit are kept apart because the card sets them in different sizes. In English 90
 * minutes become "1.5" and "hr".
 */
function hoursParts(): { num: string; unit: string } {
  const hours = S.memory.focusMin / 60;
  try {
    const parts = new Intl.NumberFormat(uiLocale(), {
      style: 'unit',
      unit: 'hour',
      unitDisplay: 'short',
      maximumFractionDigits: 1,
    }).formatToParts(hours);
    // Literal parts, such as the space between number and unit, are dropped. Digits and the
    // decimal sign all fall on the side of the number, in the order the language puts them.
    const of = (unit: boolean) =>
      parts.flatMap((p) => (p.type !== 'literal' && (p.type === 'unit') === unit ? [p.value] : [])).join('');
    return { num: of(false), unit: of(true) };
  } catch {
    // Where the unit can't be formatted, the number stands alone, rounded to a tenth: 95 minutes
    // are 1.58 hours and give "1.6".
    return { num: String(Math.round(hours * 10) / 10), unit: '' };
  }
}

function percent(share: number): string {
  try {
    return share.toLocaleString(uiLocale(), { style: 'percent' });
  } catch {
    return `${Math.round(share * 100)}%`;
  }
}

/**
 * Reads the saved totals and keeps only what `cardShown` allows. What isn't ticked becomes null,
 * an empty text or an empty list, and the layout then gives it no room.
 */
export function cardData(headline: string): ShareCardData {
  const { sessions, focusMin, byCat } = S.memory;
  const { days, target } = weekNow();
  const minutes = Object.entries(byCat).filter(([, min]) => min > 0);
  // Counted over every part, not just the three shown. With 60, 30, 20 and 10 minutes the total is
  // 120, the shares are 50, 25 and 17 percent, and the end of the bar stays bare. Parts without
  // minutes are gone already, so no share divides by zero.
  const total = minutes.reduce((sum, [, min]) => sum + min, 0);
  // An unticked entry is false and an unknown one empty; both are filtered out before joining, so
  // no stray dots appear.
  const who = [
    cardShown('name') && me()?.username,
    cardShown('place') && cardPlace(),
    cardShown('country') && cardCountry(),
  ];
  return {
    headline: cardShown('today') ? headline.replace(/\s+/g, ' ').trim() : '',
    hours: cardShown('hours') ? hoursParts() : null,
    tiles: [
      ...(cardShown('sessions') ? [{ label: t('v2.share.rowSessions'), value: numberText(sessions) }] : []),
      ...(cardShown('week')
        ? [
            {
              label: t('v2.week.label'),
              value:
                days > target
                  ? plural('v2.insights.daysN', days)
                  : plural('v2.share.weekLine', target, { days: numberText(days) }),
            },
          ]
        : []),
      ...(cardShown('rank') ? [{ label: t('story.rank'), value: rankFor(focusMin).name }] : []),
    ],
    cats: cardShown('cats')
      ? minutes
          .sort(([, a], [, b]) => b - a)
          .slice(0, 3)
          .map(([name, min]) => ({ frac: min / total, text: `${catLabel(name)} ${percent(min / total)}` }))
      : [],
    who: who.filter(Boolean).join(' · '),
  };
}

const MARGIN = 72;

/** `aspect`: the harbour's height over its width. */
export function shareCardSpec(
  format: CardFormat,
  palette: Palette,
  data: ShareCardData,
  aspect: number,
): ShareCardSpec {
  const [w, h] = SHARE_FORMATS[format];
  const story = format === 'story';
  // The first value is for the tall story, the second for the lower portrait.
  const pick = <T>(tall: T, low: T): T => (story ? tall : low);
  const { headline, hours, tiles, cats, who } = data;
  const inner = w - 2 * MARGIN;
  const gap = pick(64, 40);
  // Each missing colour falls back to the one for plain text, and that to white, so a line always
  // has a colour.
  const ink = palette['--signal'] || '#fff';
  const mute = palette['--signal-mute'] || ink;
  const ice = palette['--card-ice'] || ink;
  const lamp = palette['--lamp'] || ink;
  const ui = palette['--font-ui'] || 'sans-serif';
  const display = palette['--display'] || ui;

  // The height that the text below the picture asks for. The figures follow the steps by which
  // `lay` moves down, so a block made taller there has to be made taller here too. A full portrait
  // card needs 790.
  const needed =
    70 +
    (hours ? pick(250, 200) : 0) +
    (headline ? 64 : 0) +
    (tiles.length ? pick(168, 148) : 0) +
    (cats.length ? pick(130, 112) : 0) +
    (who ? 52 : 0) +
    64 +
    2 * gap;
  const natural = Math.round(w * aspect);
  // The picture gives way to the text but never falls under 440. For a portrait with a ratio of
  // 224 to 380 the natural height is 637, scaled 586, and a full card leaves 1350 - 790 = 560, so
  // 560 it is.
  const picH = Math.max(440, Math.min(Math.round(natural * pick(1.12, 0.92)), h - needed));
  const fadeH = Math.round(picH * 0.42);
  const foot = h - 64;
  // Counts the blocks that are there, as the spare height is shared among them.
  const blocks = [hours, headline, tiles.length, cats.length, who].filter(Boolean).length;

  // Lays everything out from top to bottom with `extra` added after the title and after each
  // block. It builds fresh lists on every call, so it can be run once to measure and once for the
  // result.
  const lay = (extra: number) => {
    const lines: CardLine[] = [];
    const boxes: Box[] = [];
    let bar: ShareCardSpec['bar'] = null;
    // Empty texts make no line. `more` is spread last and so overrides the plain style.
    const put = (text: string, y: number, more: Partial<CardLine> = {}) => {
      const plain = {
        family: ui,
        weight: 400,
        size: 30,
        min: 22,
        color: ink,
        x: MARGIN,
        maxW: inner,
        align: 'left',
      };
      if (text) lines.push({ ...(plain as Omit<CardLine, 'text' | 'y'>), text, y, ...more });
    };

    // The title stands inside the faded foot of the picture: with a height of 560 and a fade of
    // 235 its baseline is 478.
    let y = picH - Math.round(fadeH * 0.35);
    const mark = { x: 86, y: y - 18, r: 14 };
    const name = { family: display, weight: 600, size: pick(60, 52), min: 40, x: MARGIN + 46 } as const;
    put(t('common.tolvek'), y, { ...name, maxW: inner / 2 });
    const today = new Date().toLocaleDateString(uiLocale(), {
      day: 'numeric',
      month: 'long',
      year: 'numeric',
    });
    put(today, y - 6, { color: ice, x: w - MARGIN, align: 'right', maxW: inner / 2 });
    y += gap + extra;

    if (hours) {
      const big = pick(210, 172);
      put(t('v2.share.rowHours'), y + 10, { size: pick(34, 30), color: ice });
      // The joined text is what is painted if there is no unit. With one, `figure` takes over and
      // sets the two apart.
      put(`${hours.num} ${hours.unit}`.trim(), y + 18 + big * 0.86, {
        family: display,
        weight: 600,
        size: big,
        min: 80,
        ...(hours.unit && { figure: { ...hours, unitSize: Math.round(big * 0.32) } }),
      });
      // The fixed part adds up to 200 for the portrait and 250 for the story, the same as `needed`
      // reserves for the hours.
      y += 18 + big + pick(22, 10) + extra;
    }
    if (headline) {
      put(headline, y + 34, { size: pick(44, 40) });
      y += 64 + extra;
    }
    if (tiles.length) {
      const tall = pick(148, 128);
      // Three tiles share 936 less two gaps of 20, which makes 298 each, at 72, 390 and 708.
      // Rounding down keeps the last one within the margin.
      const wide = Math.floor((inner - 20 * (tiles.length - 1)) / tiles.length);
      tiles.forEach(({ label, value }, i) => {
        const x = MARGIN + i * (wide + 20);
        boxes.push({ x, y, w: wide, h: tall });
        const inside = { x: x + 26, maxW: wide - 52 };
        put(label, y + 46, { ...inside, size: 26, min: 18, color: ice });
        put(value, y + tall - 30, { ...inside, size: pick(46, 40), weight: 600, min: 20 });
      });
      y += tall + 20 + extra;
    }
    if (cats.length) {
      // The colours go by rank, and the bar and the dots take them by the same index, so each name
      // matches its part.
      const colors = [ice, lamp, mute];
      const parts = cats.map(({ frac }, i) => ({ frac, color: colors[i] ?? mute }));
      // The names stand in equal columns, 312 wide for three, and not under their parts of the
      // bar, which may be far too narrow for text.
      const column = Math.floor(inner / cats.length);
      bar = { x: MARGIN, y: y + 8, w: inner, h: 18, parts };
      cats.forEach(({ text }, i) => {
        const x = MARGIN + i * column + 30;
        put(text, y + 82, { x, maxW: column - 34, min: 18, dot: colors[i] ?? mute });
      });
      y += 112 + extra;
    }
    if (who) {
      put(who, y + 30, { color: ice });
      y += 52 + extra;
    }
    // The foot is fixed to the lower edge and doesn't follow `y`, so it stays put however few
    // blocks there are.
    put(t('v2.landing.taglinePlain2'), foot, { size: 28, color: ice, maxW: inner * 0.6 });
    // The brand may be absent; the text is then empty and `put` leaves the line out.
    const brand = globalThis.TOLVEK_BRAND?.get();
    put(brand?.site || brand?.domain || '', foot, {
      size: 28,
      weight: 600,
      color: ice,
      x: w - MARGIN,
      align: 'right',
      maxW: inner * 0.38,
    });
    return { end: y, mark, lines, tiles: boxes, bar };
  };

  // The first pass, without extra space, shows how much height is left above the foot. It is held
  // at 0 so that blocks are never pushed together.
  const room = Math.max(0, foot - 90 - lay(0).end);
  // On the full portrait card above, the first pass ends at 1094 and 1196 is allowed, so 102
  // shared by five blocks gives 20 each. The cap of 70 or 140 keeps a card with few blocks from
  // being pulled apart, and the 1 prevents a division by zero when there are none.
  const laid = lay(Math.min(pick(140, 70), Math.floor(room / Math.max(1, blocks))));
  return {
    w,
    h,
    ground: palette['--card-top'] || palette['--depth'] || '',
    sea: palette['--card-bottom'] || palette['--water'] || '',
    glow: palette['--lamp-wash'] || '',
    picH,
    fadeH,
    lamp,
    tile: palette['--card-tile'] || '',
    line: palette['--card-line'] || '',
    ...laid,
  };
}
