// The icons that the first screen shows to nobody: they would only make everybody wait for it.
import anchorSimpleBold from '@phosphor-icons/core/bold/anchor-simple-bold.svg?raw';
import arrowBendUpRightBold from '@phosphor-icons/core/bold/arrow-bend-up-right-bold.svg?raw';
import arrowRightBold from '@phosphor-icons/core/bold/arrow-right-bold.svg?raw';
import arrowUUpLeftBold from '@phosphor-icons/core/bold/arrow-u-up-left-bold.svg?raw';
import bellBold from '@phosphor-icons/core/bold/bell-bold.svg?raw';
import buildingsBold from '@phosphor-icons/core/bold/buildings-bold.svg?raw';
import chatCircleBold from '@phosphor-icons/core/bold/chat-circle-bold.svg?raw';
import coffeeBold from '@phosphor-icons/core/bold/coffee-bold.svg?raw';
import coinBold from '@phosphor-icons/core/bold/coin-bold.svg?raw';
import downloadSimpleBold from '@phosphor-icons/core/bold/download-simple-bold.svg?raw';
import flagBold from '@phosphor-icons/core/bold/flag-bold.svg?raw';
import flameBold from '@phosphor-icons/core/bold/flame-bold.svg?raw';
import gearBold from '@phosphor-icons/core/bold/gear-bold.svg?raw';
import globeBold from '@phosphor-icons/core/bold/globe-bold.svg?raw';
import handWavingBold from '@phosphor-icons/core/bold/hand-waving-bold.svg?raw';
import lockSimpleBold from '@phosphor-icons/core/bold/lock-simple-bold.svg?raw';
import microphoneBold from '@phosphor-icons/core/bold/microphone-bold.svg?raw';
import piggyBankBold from '@phosphor-icons/core/bold/piggy-bank-bold.svg?raw';
import shareNetworkBold from '@phosphor-icons/core/bold/share-network-bold.svg?raw';
import skipForwardBold from '@phosphor-icons/core/bold/skip-forward-bold.svg?raw';
import speakerHighBold from '@phosphor-icons/core/bold/speaker-high-bold.svg?raw';
import speakerLowBold from '@phosphor-icons/core/bold/speaker-low-bold.svg?raw';
import speakerSimpleSlashBold from '@phosphor-icons/core/bold/speaker-simple-slash-bold.svg?raw';
import timerBold from '@phosphor-icons/core/bold/timer-bold.svg?raw';
import userPlusBold from '@phosphor-icons/core/bold/user-plus-bold.svg?raw';
import usersBold from '@phosphor-icons/core/bold/users-bold.svg?raw';
import bellFill from '@phosphor-icons/core/fill/bell-fill.svg?raw';
import coinFill from '@phosphor-icons/core/fill/coin-fill.svg?raw';
import { moreIcons } from './icons.ts';

/**
 * These names become `MoreIcon` and, through it, part of `IconName`, so a new entry can be passed
 * to `icon` without touching another type. A name that `ICONS` already holds would never be drawn
 * from here, because that table is asked first.
 */
const MORE = {
  flag: flagBold,
  'anchor-simple': anchorSimpleBold,
  buildings: buildingsBold,
  coin: coinBold,
  timer: timerBold,
  coffee: coffeeBold,
  'arrow-bend-up-right': arrowBendUpRightBold,
  'hand-waving': handWavingBold,
  'lock-simple': lockSimpleBold,
  'download-simple': downloadSimpleBold,
  gear: gearBold,
  globe: globeBold,
  'user-plus': userPlusBold,
  users: usersBold,
  'piggy-bank': piggyBankBold,
  'share-network': shareNetworkBold,
  'chat-circle': chatCircleBold,
  bell: bellBold,
  'arrow-right': arrowRightBold,
  microphone: microphoneBold,
  'skip-forward': skipForwardBold,
  'speaker-high': speakerHighBold,
  'speaker-low': speakerLowBold,
  'speaker-simple-slash': speakerSimpleSlashBold,
  'arrow-u-up-left': arrowUUpLeftBold,
  flame: flameBold,
} as const satisfies Record<string, string>;

export type MoreIcon = keyof typeof MORE;

/**
 * Bold and filled drawings end up in one flat record, so the filled ones carry the suffix that
 * `icon` appends: for "coin" with `fill` it looks up "coin-fill". Without the suffix they would
 * overwrite the bold drawings of the same name when the two are spread together.
 */
const FILLED = { 'coin-fill': coinFill, 'bell-fill': bellFill } as const;
/**
 * Written by hand and without the suffix, as callers pass it. A further filled drawing needs its
 * name here as well as its entry above, or the overload of `icon` that takes `fill` refuses it.
 */
export type MoreFilled = 'coin' | 'bell';

// Happens on loading, as a side effect: importing only the types of this module registers nothing,
// and until it has run `icon` gives empty markup for these names. Both tables go in together
// because the call replaces what was registered before.
moreIcons({ ...MORE, ...FILLED });
