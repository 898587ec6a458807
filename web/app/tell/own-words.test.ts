// @vitest-environment happy-dom
import { readFileSync } from 'node:fs';
import '../../lib/config.ts';
import { i18n } from '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, expect, test, vi } from 'vitest';
import { looksLikeCrisis } from '../../../server/base/crisis.ts';
import { type TextKey, t } from '../base/words.ts';
import { ownAdvice, ownReplan } from './own-words.ts';

const ADVICE: readonly TextKey[] = [
  'v2.convo.semester.seed',
  'v2.convo.revision.seed',
  'v2.convo.burnout.seed',
  'v2.convo.week.seed',
  'v2.plan.example2',
];
const REPLAN: readonly TextKey[] = ['v2.convo.behind.seed', 'v2.rescue.seed'];

afterEach(() => vi.restoreAllMocks());

test.each(['en', 'de', 'es', 'fr', 'it', 'nl', 'pl'])('its own sentences are known in %s', (language) => {
  if (language !== 'en') {
    i18n.register(language, JSON.parse(readFileSync(`web/locales/${language}.json`, 'utf8')));
    vi.spyOn(globalThis.I18N!, 't').mockImplementation((key, values) => i18n.tIn(language, key, values));
  }
  const wrong = (keys: readonly TextKey[], known: (said: string) => unknown) =>
    keys.filter((key) => !known(` ${t(key)} `) || looksLikeCrisis(t(key)));
  expect(wrong(ADVICE, (said) => !ownReplan(said) && ownAdvice(said))).toEqual([]);
  expect(wrong(REPLAN, (said) => ownReplan(said) && !ownAdvice(said))).toEqual([]);
  expect(ownAdvice(t('v2.plan.example2'))!.text).toBe('I am worn out. Make this week lighter');
  expect(ownAdvice('Essay by Friday')).toBeUndefined();
});
