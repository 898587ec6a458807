// The account state of somebody with years of use, about 500 KB.
import { coerce } from '../../web/app/core/coerce.ts';
import { mergeState } from '../../web/app/core/merge.ts';
import { markClean } from '../../web/app/core/stamps.ts';
import { replaceState, S } from '../../web/app/core/state.ts';
import { save } from '../../web/app/core/store.ts';
import { yearsOfUse } from '../../web/app/core/testing/years.ts';
import { type Bench, times } from '../timing.ts';

/**
 * The text is made once, when the module loads. Each bench parses its own copy from it, so an edit
 * in one does not reach another.
 */
const text = JSON.stringify(coerce(yearsOfUse({ finished: 400, open: 180 })));
const kb = Math.round(text.length / 1024);

/** What a browser does with a stored text: it copies it. */
const kept = new Map<string, Buffer>();
const store = {
  // A key that was not set gives null, as in a browser's storage, and each read decodes the bytes
  // into a new string.
  getItem: (key: string) => kept.get(key)?.toString() ?? null,
  setItem: (key: string, value: string) => kept.set(key, Buffer.from(value)),
};

export const benches: Bench[] = [
  {
    name: `load and repair a state of ${kb} KB`,
    under: 15,
    run: () => times(60, () => coerce(JSON.parse(text))),
  },
  {
    name: `save one edit in a state of ${kb} KB, with its stamps`,
    under: 8,
    run: () => {
      Object.assign(globalThis, { localStorage: store });
      replaceState(coerce(JSON.parse(text)));
      markClean();
      return times(60, (i) => {
        // Each round writes another name, so no save finds the text of the round before. The state
        // needs at least six tasks.
        S.tasks[5]!.name = `Another name ${i}`;
        save();
      });
    },
  },
  {
    name: `merge two states of ${kb} KB`,
    under: 30,
    run: () => {
      const mine = coerce(JSON.parse(text));
      const theirs = coerce(JSON.parse(text));
      // Each task in theirs gets a later stamp than its twin in mine: 5 becomes 6, and a missing
      // one becomes 1.
      for (const task of theirs.tasks) task.editedAt = (task.editedAt ?? 0) + 1;
      theirs.rev++;
      return times(60, () => mergeState(mine, theirs));
    },
  },
];
