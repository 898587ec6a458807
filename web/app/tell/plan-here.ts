// The demonstration's planner: the server's own plain rules, run in the page. They ask the engine through its open door.
import { planByRules } from '../../../server/model/ai-rules.ts';
import type { Plain } from '../base/records.ts';
import { t } from '../base/words.ts';
import { quietly } from '../frame/quietly.ts';

export const planHere = (said: string, context: Plain): Promise<Plain> =>
  planByRules(
    said,
    context,
    (calls) =>
      Promise.all(calls.map(({ fn, args }) => globalThis.TOLVEK_ENGINE?.value(fn, args).catch(() => null))),
    {
      language: quietly(() => globalThis.I18N?.getLanguage()) ?? 'en',
      say: (key, values) => t(`v2.advice.${key}`, values as never),
    },
  );
