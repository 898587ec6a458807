// @vitest-environment happy-dom
import { readFileSync } from 'node:fs';
import '../../lib/config.ts';
import { i18n } from '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, expect, test, vi } from 'vitest';
import { looksLikeCrisis } from '../../../server/base/crisis.ts';
import { REPLAN_TEXT } from '../../../server/engine/constants.ts';
import { createEngine } from '../../../server/engine/index.ts';
import type { EngineClient } from '../../lib/globals.d.ts';
import { type TextKey, t } from '../base/words.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { ownAdvice, ownReplan } from './own-words.ts';
import { readMessage } from './read.ts';

/**
 * Repeats the keys of OWN in own-words.ts, which is not exported: a sentence added there is tested
 * only once it is added here too.
 */
const ADVICE: readonly TextKey[] = [
  'v2.convo.semester.seed',
  'v2.convo.revision.seed',
  'v2.convo.burnout.seed',
  'v2.convo.week.seed',
  'v2.plan.example2',
];
/**
 * The first is compared inside ownReplan itself, the second has to be known by rescueSeed.
 */
const REPLAN: readonly TextKey[] = ['v2.convo.behind.seed', 'v2.rescue.seed'];

// Spies and globals outlive a test, so without this one language would leak into the next.
afterEach(() => {
  vi.restoreAllMocks();
  globalThis.TOLVEK_ENGINE = undefined;
  globalThis.TOLVEK_MESSAGE = undefined;
});

test.each(['en', 'de', 'es', 'fr', 'it', 'nl', 'pl'])(
  'its own sentences are known in %s',
  async (language) => {
    if (language !== 'en') {
      i18n.register(language, JSON.parse(readFileSync(`web/locales/${language}.json`, 'utf8')));
      // Only the lookup in the current language is redirected. ownAdvice takes its English text
      // through tIn, which stays as it is.
      vi.spyOn(globalThis.I18N!, 't').mockImplementation((key, values) => i18n.tIn(language, key, values));
    }
    // Gives back the keys that fail, so a broken sentence is named in the report. The added spaces
    // check that the comparison trims, and no sentence may pass for a crisis.
    const wrong = (keys: readonly TextKey[], known: (said: string) => unknown) =>
      keys.filter((key) => !known(` ${t(key)} `) || looksLikeCrisis(t(key)));
    expect(wrong(ADVICE, (said) => !ownReplan(said) && ownAdvice(said))).toEqual([]);
    expect(wrong(REPLAN, (said) => ownReplan(said) && !ownAdvice(said))).toEqual([]);
    expect(ownAdvice(t('v2.plan.example2'))!.text).toBe('I am worn out. Make this week lighter');
    expect(ownAdvice('Essay by Friday')).toBeUndefined();

    // Beside a plan, too: what is to be laid anew is said to the rules in English, whoever says it.
    replaceState(clone(DEFAULTS));
    S.tasks = [{ id: 'a', name: 'Esej', status: 'queued', created: 1 }];
    vi.spyOn(globalThis.I18N!, 'getLocale').mockReturnValue(language);
    const rules = createEngine({ zone: 'Europe/Berlin', uid: () => 'a' });
    // The rules answer at once with a wrapped value; the client's promise holds the bare one.
    globalThis.TOLVEK_ENGINE = {
      value: async (fn: string, args: unknown[]) => (rules.call(fn, args) as { value: unknown }).value,
    } as unknown as EngineClient;
    globalThis.TOLVEK_MESSAGE = { REPLAN_TEXT } as typeof globalThis.TOLVEK_MESSAGE;
    const read = await readMessage(t('v2.convo.behind.seed'), { quiet: true });
    // A reading without a message gives false here, which fails the comparison too.
    expect('msg' in read && read.msg.items.map(({ op }) => op?.action)).toEqual(['replan']);
  },
);
