// The demonstration once all of the application is there: its visit is counted, and the week's names follow the language
// of the page until the visitor gives one of their own.
import { own } from '../base/records.ts';
import { demoOn } from '../core/demo.ts';
import { S } from '../core/state.ts';
import { persistLocal, save } from '../core/store.ts';
import { demoOpened } from './events.ts';
import './fresh.ts';
import { openWeek, weekIsNew } from './install.ts';
import { seedLang, seedNames } from './names.ts';
import { demoSeed } from './week.ts';

/** Gives the names that the visitor left alone in the language of the page. */
export function demoRelabel(): void {
  const seed = S.flags.demoSeed;
  const lang = seedLang();
  if (!demoOn() || !seed || seed.lang === lang) return;
  const names = seedNames(demoSeed());
  // Each finished session moves the feed on, so what is in it is known by its text.
  const byText = new Map(Object.entries(seed.names).map(([slot, text]) => [text, own(names, slot)]));
  seedNames(S, (slot, holder, field) => {
    const text = holder[field] as string;
    const fresh = slot.startsWith('f:')
      ? byText.get(text)
      : own(seed.names, slot) === text
        ? own(names, slot)
        : undefined;
    if (fresh) holder[field] = fresh;
  });
  S.flags.demoSeed = { lang, names };
  save({ edit: false });
}

export function demoInstall(): boolean {
  if (!demoOn()) return false;
  openWeek();
  // Only now: nobody waits for a store before they see anything.
  persistLocal();
  // The reader's catalogue may have come while there was nobody to follow it.
  demoRelabel();
  demoOpened(weekIsNew === true);
  return true;
}
