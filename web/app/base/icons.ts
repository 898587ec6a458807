// The icon set, drawn at build time from the files of its package: bold at rest, filled for what is on or earned.
import anchorSimpleBold from '@phosphor-icons/core/bold/anchor-simple-bold.svg?raw';
import arrowBendUpRightBold from '@phosphor-icons/core/bold/arrow-bend-up-right-bold.svg?raw';
import arrowRightBold from '@phosphor-icons/core/bold/arrow-right-bold.svg?raw';
import arrowUUpLeftBold from '@phosphor-icons/core/bold/arrow-u-up-left-bold.svg?raw';
import bellBold from '@phosphor-icons/core/bold/bell-bold.svg?raw';
import bookOpenBold from '@phosphor-icons/core/bold/book-open-bold.svg?raw';
import buildingsBold from '@phosphor-icons/core/bold/buildings-bold.svg?raw';
import calendarBlankBold from '@phosphor-icons/core/bold/calendar-blank-bold.svg?raw';
import caretDownBold from '@phosphor-icons/core/bold/caret-down-bold.svg?raw';
import chartLineUpBold from '@phosphor-icons/core/bold/chart-line-up-bold.svg?raw';
import chatCircleBold from '@phosphor-icons/core/bold/chat-circle-bold.svg?raw';
import checkBold from '@phosphor-icons/core/bold/check-bold.svg?raw';
import checkCircleBold from '@phosphor-icons/core/bold/check-circle-bold.svg?raw';
import circleBold from '@phosphor-icons/core/bold/circle-bold.svg?raw';
import clockBold from '@phosphor-icons/core/bold/clock-bold.svg?raw';
import clockClockwiseBold from '@phosphor-icons/core/bold/clock-clockwise-bold.svg?raw';
import coffeeBold from '@phosphor-icons/core/bold/coffee-bold.svg?raw';
import coinBold from '@phosphor-icons/core/bold/coin-bold.svg?raw';
import dotsSixVerticalBold from '@phosphor-icons/core/bold/dots-six-vertical-bold.svg?raw';
import flagBold from '@phosphor-icons/core/bold/flag-bold.svg?raw';
import flameBold from '@phosphor-icons/core/bold/flame-bold.svg?raw';
import gearBold from '@phosphor-icons/core/bold/gear-bold.svg?raw';
import globeBold from '@phosphor-icons/core/bold/globe-bold.svg?raw';
import handWavingBold from '@phosphor-icons/core/bold/hand-waving-bold.svg?raw';
import hourglassMediumBold from '@phosphor-icons/core/bold/hourglass-medium-bold.svg?raw';
import lightbulbBold from '@phosphor-icons/core/bold/lightbulb-bold.svg?raw';
import listBulletsBold from '@phosphor-icons/core/bold/list-bullets-bold.svg?raw';
import listChecksBold from '@phosphor-icons/core/bold/list-checks-bold.svg?raw';
import lockSimpleBold from '@phosphor-icons/core/bold/lock-simple-bold.svg?raw';
import microphoneBold from '@phosphor-icons/core/bold/microphone-bold.svg?raw';
import monitorBold from '@phosphor-icons/core/bold/monitor-bold.svg?raw';
import moonBold from '@phosphor-icons/core/bold/moon-bold.svg?raw';
import pauseBold from '@phosphor-icons/core/bold/pause-bold.svg?raw';
import piggyBankBold from '@phosphor-icons/core/bold/piggy-bank-bold.svg?raw';
import playBold from '@phosphor-icons/core/bold/play-bold.svg?raw';
import plusBold from '@phosphor-icons/core/bold/plus-bold.svg?raw';
import questionBold from '@phosphor-icons/core/bold/question-bold.svg?raw';
import sailboatBold from '@phosphor-icons/core/bold/sailboat-bold.svg?raw';
import shareNetworkBold from '@phosphor-icons/core/bold/share-network-bold.svg?raw';
import skipForwardBold from '@phosphor-icons/core/bold/skip-forward-bold.svg?raw';
import sparkleBold from '@phosphor-icons/core/bold/sparkle-bold.svg?raw';
import speakerHighBold from '@phosphor-icons/core/bold/speaker-high-bold.svg?raw';
import speakerLowBold from '@phosphor-icons/core/bold/speaker-low-bold.svg?raw';
import speakerSimpleSlashBold from '@phosphor-icons/core/bold/speaker-simple-slash-bold.svg?raw';
import sunBold from '@phosphor-icons/core/bold/sun-bold.svg?raw';
import sunHorizonBold from '@phosphor-icons/core/bold/sun-horizon-bold.svg?raw';
import timerBold from '@phosphor-icons/core/bold/timer-bold.svg?raw';
import trophyBold from '@phosphor-icons/core/bold/trophy-bold.svg?raw';
import usersBold from '@phosphor-icons/core/bold/users-bold.svg?raw';
import xBold from '@phosphor-icons/core/bold/x-bold.svg?raw';
import anchorSimpleFill from '@phosphor-icons/core/fill/anchor-simple-fill.svg?raw';
import arrowBendUpRightFill from '@phosphor-icons/core/fill/arrow-bend-up-right-fill.svg?raw';
import arrowRightFill from '@phosphor-icons/core/fill/arrow-right-fill.svg?raw';
import arrowUUpLeftFill from '@phosphor-icons/core/fill/arrow-u-up-left-fill.svg?raw';
import bellFill from '@phosphor-icons/core/fill/bell-fill.svg?raw';
import bookOpenFill from '@phosphor-icons/core/fill/book-open-fill.svg?raw';
import buildingsFill from '@phosphor-icons/core/fill/buildings-fill.svg?raw';
import calendarBlankFill from '@phosphor-icons/core/fill/calendar-blank-fill.svg?raw';
import caretDownFill from '@phosphor-icons/core/fill/caret-down-fill.svg?raw';
import chartLineUpFill from '@phosphor-icons/core/fill/chart-line-up-fill.svg?raw';
import chatCircleFill from '@phosphor-icons/core/fill/chat-circle-fill.svg?raw';
import checkCircleFill from '@phosphor-icons/core/fill/check-circle-fill.svg?raw';
import checkFill from '@phosphor-icons/core/fill/check-fill.svg?raw';
import circleFill from '@phosphor-icons/core/fill/circle-fill.svg?raw';
import clockClockwiseFill from '@phosphor-icons/core/fill/clock-clockwise-fill.svg?raw';
import clockFill from '@phosphor-icons/core/fill/clock-fill.svg?raw';
import coffeeFill from '@phosphor-icons/core/fill/coffee-fill.svg?raw';
import coinFill from '@phosphor-icons/core/fill/coin-fill.svg?raw';
import dotsSixVerticalFill from '@phosphor-icons/core/fill/dots-six-vertical-fill.svg?raw';
import flagFill from '@phosphor-icons/core/fill/flag-fill.svg?raw';
import flameFill from '@phosphor-icons/core/fill/flame-fill.svg?raw';
import gearFill from '@phosphor-icons/core/fill/gear-fill.svg?raw';
import globeFill from '@phosphor-icons/core/fill/globe-fill.svg?raw';
import handWavingFill from '@phosphor-icons/core/fill/hand-waving-fill.svg?raw';
import hourglassMediumFill from '@phosphor-icons/core/fill/hourglass-medium-fill.svg?raw';
import lightbulbFill from '@phosphor-icons/core/fill/lightbulb-fill.svg?raw';
import listBulletsFill from '@phosphor-icons/core/fill/list-bullets-fill.svg?raw';
import listChecksFill from '@phosphor-icons/core/fill/list-checks-fill.svg?raw';
import lockSimpleFill from '@phosphor-icons/core/fill/lock-simple-fill.svg?raw';
import microphoneFill from '@phosphor-icons/core/fill/microphone-fill.svg?raw';
import monitorFill from '@phosphor-icons/core/fill/monitor-fill.svg?raw';
import moonFill from '@phosphor-icons/core/fill/moon-fill.svg?raw';
import pauseFill from '@phosphor-icons/core/fill/pause-fill.svg?raw';
import piggyBankFill from '@phosphor-icons/core/fill/piggy-bank-fill.svg?raw';
import playFill from '@phosphor-icons/core/fill/play-fill.svg?raw';
import plusFill from '@phosphor-icons/core/fill/plus-fill.svg?raw';
import questionFill from '@phosphor-icons/core/fill/question-fill.svg?raw';
import sailboatFill from '@phosphor-icons/core/fill/sailboat-fill.svg?raw';
import shareNetworkFill from '@phosphor-icons/core/fill/share-network-fill.svg?raw';
import skipForwardFill from '@phosphor-icons/core/fill/skip-forward-fill.svg?raw';
import sparkleFill from '@phosphor-icons/core/fill/sparkle-fill.svg?raw';
import speakerHighFill from '@phosphor-icons/core/fill/speaker-high-fill.svg?raw';
import speakerLowFill from '@phosphor-icons/core/fill/speaker-low-fill.svg?raw';
import speakerSimpleSlashFill from '@phosphor-icons/core/fill/speaker-simple-slash-fill.svg?raw';
import sunFill from '@phosphor-icons/core/fill/sun-fill.svg?raw';
import sunHorizonFill from '@phosphor-icons/core/fill/sun-horizon-fill.svg?raw';
import timerFill from '@phosphor-icons/core/fill/timer-fill.svg?raw';
import trophyFill from '@phosphor-icons/core/fill/trophy-fill.svg?raw';
import usersFill from '@phosphor-icons/core/fill/users-fill.svg?raw';
import xFill from '@phosphor-icons/core/fill/x-fill.svg?raw';
import { esc, html, type Markup, NONE } from './markup.ts';

const ICONS = {
  'anchor-simple': [anchorSimpleBold, anchorSimpleFill],
  buildings: [buildingsBold, buildingsFill],
  'dots-six-vertical': [dotsSixVerticalBold, dotsSixVerticalFill],
  sun: [sunBold, sunFill],
  'calendar-blank': [calendarBlankBold, calendarBlankFill],
  'list-checks': [listChecksBold, listChecksFill],
  'sun-horizon': [sunHorizonBold, sunHorizonFill],
  play: [playBold, playFill],
  pause: [pauseBold, pauseFill],
  sailboat: [sailboatBold, sailboatFill],
  'clock-clockwise': [clockClockwiseBold, clockClockwiseFill],
  lightbulb: [lightbulbBold, lightbulbFill],
  coin: [coinBold, coinFill],
  'piggy-bank': [piggyBankBold, piggyBankFill],
  timer: [timerBold, timerFill],
  coffee: [coffeeBold, coffeeFill],
  'check-circle': [checkCircleBold, checkCircleFill],
  'hourglass-medium': [hourglassMediumBold, hourglassMediumFill],
  'arrow-bend-up-right': [arrowBendUpRightBold, arrowBendUpRightFill],
  'hand-waving': [handWavingBold, handWavingFill],
  'lock-simple': [lockSimpleBold, lockSimpleFill],
  sparkle: [sparkleBold, sparkleFill],
  gear: [gearBold, gearFill],
  globe: [globeBold, globeFill],
  plus: [plusBold, plusFill],
  'book-open': [bookOpenBold, bookOpenFill],
  users: [usersBold, usersFill],
  monitor: [monitorBold, monitorFill],
  moon: [moonBold, moonFill],
  x: [xBold, xFill],
  'caret-down': [caretDownBold, caretDownFill],
  'share-network': [shareNetworkBold, shareNetworkFill],
  'chat-circle': [chatCircleBold, chatCircleFill],
  bell: [bellBold, bellFill],
  check: [checkBold, checkFill],
  'arrow-right': [arrowRightBold, arrowRightFill],
  microphone: [microphoneBold, microphoneFill],
  clock: [clockBold, clockFill],
  'list-bullets': [listBulletsBold, listBulletsFill],
  'chart-line-up': [chartLineUpBold, chartLineUpFill],
  trophy: [trophyBold, trophyFill],
  'skip-forward': [skipForwardBold, skipForwardFill],
  'speaker-high': [speakerHighBold, speakerHighFill],
  'speaker-low': [speakerLowBold, speakerLowFill],
  'speaker-simple-slash': [speakerSimpleSlashBold, speakerSimpleSlashFill],
  'arrow-u-up-left': [arrowUUpLeftBold, arrowUUpLeftFill],
  circle: [circleBold, circleFill],
  flag: [flagBold, flagFill],
  flame: [flameBold, flameFill],
  question: [questionBold, questionFill],
} as const satisfies Record<string, readonly [bold: string, fill: string]>;

export type IconName = keyof typeof ICONS;

/** What stands inside the file's one element. */
const drawing = (svg: string) => svg.slice(svg.indexOf('>') + 1, svg.lastIndexOf('<')) as Markup;

/** An icon is always beside a word or inside a control that says its name, so readers are spared it. */
export function icon(name: IconName, look: { size?: number; fill?: boolean; cls?: string } = {}): Markup {
  const files = Object.hasOwn(ICONS, name) ? ICONS[name] : undefined;
  if (!files) return NONE;
  const size = look.size ?? 20;
  const cls = look.cls ? html` ${esc(look.cls)}` : NONE;
  return html`<svg class="ic${cls}" viewBox="0 0 256 256" width="${size}" height="${size}" fill="currentColor" aria-hidden="true" focusable="false">${drawing(files[look.fill ? 1 : 0])}</svg>`;
}
