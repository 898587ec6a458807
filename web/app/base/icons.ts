// The icon set, drawn at build time from the files of its package: bold at rest, filled for what is on or earned.
import bookOpenBold from '@phosphor-icons/core/bold/book-open-bold.svg?raw';
import calendarBlankBold from '@phosphor-icons/core/bold/calendar-blank-bold.svg?raw';
import caretDownBold from '@phosphor-icons/core/bold/caret-down-bold.svg?raw';
import chartLineUpBold from '@phosphor-icons/core/bold/chart-line-up-bold.svg?raw';
import checkBold from '@phosphor-icons/core/bold/check-bold.svg?raw';
import checkCircleBold from '@phosphor-icons/core/bold/check-circle-bold.svg?raw';
import circleBold from '@phosphor-icons/core/bold/circle-bold.svg?raw';
import clockBold from '@phosphor-icons/core/bold/clock-bold.svg?raw';
import clockClockwiseBold from '@phosphor-icons/core/bold/clock-clockwise-bold.svg?raw';
import dotsSixVerticalBold from '@phosphor-icons/core/bold/dots-six-vertical-bold.svg?raw';
import hourglassMediumBold from '@phosphor-icons/core/bold/hourglass-medium-bold.svg?raw';
import lightbulbBold from '@phosphor-icons/core/bold/lightbulb-bold.svg?raw';
import listBulletsBold from '@phosphor-icons/core/bold/list-bullets-bold.svg?raw';
import listChecksBold from '@phosphor-icons/core/bold/list-checks-bold.svg?raw';
import monitorBold from '@phosphor-icons/core/bold/monitor-bold.svg?raw';
import moonBold from '@phosphor-icons/core/bold/moon-bold.svg?raw';
import pauseBold from '@phosphor-icons/core/bold/pause-bold.svg?raw';
import playBold from '@phosphor-icons/core/bold/play-bold.svg?raw';
import plusBold from '@phosphor-icons/core/bold/plus-bold.svg?raw';
import questionBold from '@phosphor-icons/core/bold/question-bold.svg?raw';
import sailboatBold from '@phosphor-icons/core/bold/sailboat-bold.svg?raw';
import sparkleBold from '@phosphor-icons/core/bold/sparkle-bold.svg?raw';
import sunBold from '@phosphor-icons/core/bold/sun-bold.svg?raw';
import sunHorizonBold from '@phosphor-icons/core/bold/sun-horizon-bold.svg?raw';
import trophyBold from '@phosphor-icons/core/bold/trophy-bold.svg?raw';
import xBold from '@phosphor-icons/core/bold/x-bold.svg?raw';
import bookOpenFill from '@phosphor-icons/core/fill/book-open-fill.svg?raw';
import calendarBlankFill from '@phosphor-icons/core/fill/calendar-blank-fill.svg?raw';
import chartLineUpFill from '@phosphor-icons/core/fill/chart-line-up-fill.svg?raw';
import checkCircleFill from '@phosphor-icons/core/fill/check-circle-fill.svg?raw';
import clockFill from '@phosphor-icons/core/fill/clock-fill.svg?raw';
import listBulletsFill from '@phosphor-icons/core/fill/list-bullets-fill.svg?raw';
import listChecksFill from '@phosphor-icons/core/fill/list-checks-fill.svg?raw';
import playFill from '@phosphor-icons/core/fill/play-fill.svg?raw';
import sailboatFill from '@phosphor-icons/core/fill/sailboat-fill.svg?raw';
import sunFill from '@phosphor-icons/core/fill/sun-fill.svg?raw';
import sunHorizonFill from '@phosphor-icons/core/fill/sun-horizon-fill.svg?raw';
import trophyFill from '@phosphor-icons/core/fill/trophy-fill.svg?raw';
import { esc, html, type Markup, NONE } from './markup.ts';
import type { MoreFilled, MoreIcon } from './more-icons.ts';
import { own } from './records.ts';

/**
 * The keys are the names that callers pass, and `IconName` is derived from them: a new entry here
 * widens the type by itself. `satisfies` checks that the drawings are texts without losing the
 * literal keys. `icon` asks this table before the later one, so a name that stands in both is
 * drawn from here.
 */
const ICONS = {
  'dots-six-vertical': dotsSixVerticalBold,
  sun: sunBold,
  'calendar-blank': calendarBlankBold,
  'list-checks': listChecksBold,
  'sun-horizon': sunHorizonBold,
  play: playBold,
  pause: pauseBold,
  sailboat: sailboatBold,
  'clock-clockwise': clockClockwiseBold,
  lightbulb: lightbulbBold,
  'check-circle': checkCircleBold,
  'hourglass-medium': hourglassMediumBold,
  sparkle: sparkleBold,
  plus: plusBold,
  'book-open': bookOpenBold,
  monitor: monitorBold,
  moon: moonBold,
  x: xBold,
  'caret-down': caretDownBold,
  check: checkBold,
  clock: clockBold,
  'list-bullets': listBulletsBold,
  'chart-line-up': chartLineUpBold,
  trophy: trophyBold,
  circle: circleBold,
  question: questionBold,
} as const satisfies Record<string, string>;

/** The few that are drawn filled as well: everybody's first screen waits for what stands here. */
const FILLED = {
  sailboat: sailboatFill,
  'check-circle': checkCircleFill,
  play: playFill,
  sun: sunFill,
  'calendar-blank': calendarBlankFill,
  'list-checks': listChecksFill,
  'sun-horizon': sunHorizonFill,
  clock: clockFill,
  'list-bullets': listBulletsFill,
  'chart-line-up': chartLineUpFill,
  'book-open': bookOpenFill,
  trophy: trophyFill,
} as const satisfies Partial<Record<IconName, string>>;

/** Those that no first screen shows. They come with the rooms that draw them. */
let more: Partial<Record<string, string>> = {};
/**
 * Replaces the whole table instead of adding to it, so a second call would drop what the first one
 * brought. The filled drawings in it need keys ending in "-fill", because `icon` looks for them
 * under that form. Markup that was drawn before this call isn't drawn again by it.
 */
export const moreIcons = (icons: Readonly<Record<string, string>>): void => {
  more = icons;
};

/**
 * Covers the names of both tables, though the second may not have arrived yet: a name can pass the
 * type check and still draw nothing at that moment. `MoreIcon` is imported as a type only, so this
 * module doesn't load the later drawings.
 */
export type IconName = keyof typeof ICONS | MoreIcon;
export type FilledIcon = keyof typeof FILLED | MoreFilled;

interface Look {
  /**
   * Width and height alike, in CSS pixels; 20 when left out.
   */
  size?: number;
  /**
   * Further classes beside "ic", separated by spaces when there are several.
   */
  cls?: string;
}

/** What stands inside the file's one element. */
const drawing = (svg: string) => svg.slice(svg.indexOf('>') + 1, svg.lastIndexOf('<')) as Markup;

/** An icon is always beside a word or inside a control that says its name, so readers are spared it. */
export function icon(name: FilledIcon, look?: Look & { fill?: boolean }): Markup;
/**
 * `Look` has no `fill`, so asking for a filled drawing of a name that has none fails to compile.
 */
export function icon(name: IconName, look?: Look): Markup;
export function icon(name: IconName, look: Look & { fill?: boolean } = {}): Markup {
  // With `fill`, "coin" is missing from `FILLED` and is then looked up as "coin-fill" in the later
  // table; without it, "bell" misses `ICONS` and is looked up there as "bell". A missing filled
  // drawing doesn't fall back to the bold one. `own` keeps inherited members such as "constructor"
  // from passing for a file.
  const file = own(look.fill ? FILLED : ICONS, name) ?? own(more, look.fill ? `${name}-fill` : name);
  if (!file) return NONE;
  const size = look.size ?? 20;
  // The leading space belongs to this piece, so that without a class the attribute is exactly
  // "ic".
  const cls = look.cls ? html` ${esc(look.cls)}` : NONE;
  // The file's own outer element was cut off by `drawing`, so everything about the frame is set
  // here. The view box stays at the 256 units the paths are drawn in, and `size` only scales them:
  // at 20, a path unit is 20/256 of a pixel. `currentColor` lets the icon take the text colour
  // around it.
  return html`<svg class="ic${cls}" viewBox="0 0 256 256" width="${size}" height="${size}" fill="currentColor" aria-hidden="true" focusable="false">${drawing(file)}</svg>`;
}
