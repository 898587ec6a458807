// Asks the language model that whoever runs this server has named. It speaks the chat-completions form, which hosted models
// and the programs for running one's own understand alike.
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { type Fields, isRecord } from '../base/fields.ts';
import { askService } from '../base/outside.ts';
import { Refusal, tooMany } from '../base/refusal.ts';
import type { Services } from '../base/services.ts';
import type { Settings } from '../base/settings.ts';
import type { Language } from '../base/words.ts';
import { linksOf } from '../people/buddies.ts';
import { ANSWERS, type Answer, type Door } from './answers.ts';
import { masked } from './mask.ts';

export interface Asked {
  account: number;
  /** What the door's instructions speak of. What a person wrote stands in `words`. */
  said: Fields;
  language: Language;
  /** Photographs, as data addresses. */
  images?: readonly string[];
}

export type Reply<D extends Door> =
  { crisis: true } | { crisis?: never; answer: Answer<D>; meta: { model: string; retries: number } };

export type Ask = <D extends Door>(door: D, input: Asked) => Promise<Reply<D>>;

const off = () => new Refusal(503, 'v2.server.modelOff', 'off');
/** It was there and made no sense, twice. */
export const nonsense = () => new Refusal(502, 'v2.server.modelOff', 'failed');
const away = () => new Refusal(502, 'v2.server.modelOff', 'away');

/**
 * The model that may read what this account writes. Whoever has turned it off is heard here too: a device that doesn't know
 * yet goes on asking.
 */
export function modelFor({ settings, store }: Services, account: number): NonNullable<Settings['model']> {
  const own = store.one<{ off: number | null }>(
    "select json_extract(data, '$.aiOff') as off from state where account = ?",
    account,
  );
  if (!settings.model || own?.off) throw off();
  return settings.model;
}

/** For everything together: whoever waits longer has given up. */
const LAST_MS = 30_000;
const MOST_KB = 512;
const USUAL_WAIT_MS = 30_000;

const instructions = join(import.meta.dirname, 'instructions');
const english = new Intl.DisplayNames('en', { type: 'language' });

/** Read each time, so that a changed file is heard at once. */
async function told(door: Door, language: Language): Promise<string> {
  const files = ['every', door].map((name) => readFile(join(instructions, `${name}.md`), 'utf8'));
  return (await Promise.all(files)).join('\n').replace('{language}', english.of(language) ?? 'English');
}

const TAG = /<\/?[a-z!][^<>]*>/gi;

/** Markup that nobody wrote: a page draws it as letters, and still no task should be called so. */
const isMarkedUp = (answer: unknown, said: string): boolean =>
  (JSON.stringify(answer).match(TAG) ?? []).some((tag) => !said.includes(tag));

/** Throws for anything but an answer of the right shape. */
function read<D extends Door>(door: D, content: unknown, said: string): Answer<D> | 'crisis' {
  // Some put their answer between fences, as people show code to one another.
  const json = String(content).replace(/^\s*```(?:json)?|```\s*$/g, '');
  const answer: unknown = JSON.parse(json);
  if (isRecord(answer) && answer['crisis'] === true) return 'crisis';
  if (isMarkedUp(answer, said)) throw new Error('markup');
  return ANSWERS[door].read(answer) as Answer<D>;
}

/** The shape, and beside it the one thing that goes before every answer. */
function schemaOf(door: Door): Fields {
  const { properties, required, ...rest } = ANSWERS[door].schema as {
    properties: Fields;
    required: string[];
  };
  return {
    ...rest,
    properties: { crisis: { type: 'boolean' }, ...properties },
    required: ['crisis', ...required],
  };
}

/** Whoever opens a door has asked `looksLikeCrisis` about the words first. */
export const asker =
  (services: Services): Ask =>
  async (door, { account, said, language, images = [] }) => {
    const model = modelFor(services, account);
    const linked = linksOf(services, account).map(({ username }) => username);
    const hidden = masked(said, linked);
    const words = JSON.stringify(hidden.said);
    const pictures = images.map((url) => ({ type: 'image_url', image_url: { url } }));
    const body = JSON.stringify({
      model: model.name,
      messages: [
        { role: 'system', content: await told(door, language) },
        { role: 'user', content: images.length ? [{ type: 'text', text: words }, ...pictures] : words },
      ],
      response_format: {
        type: 'json_schema',
        json_schema: { name: door, strict: true, schema: schemaOf(door) },
      },
    });
    const signal = AbortSignal.timeout(LAST_MS);
    for (let retries = 0; ; retries++) {
      const { status, wait, text } = await askService(`${model.url}/chat/completions`, {
        headers: model.key ? { Authorization: `Bearer ${model.key}` } : {},
        body,
        mostKb: MOST_KB,
        signal,
      }).catch((fault: Error) => {
        console.error(`The language model can't be reached: ${fault.message}`);
        throw away();
      });
      if (status === 429) throw tooMany(wait * 1000 || USUAL_WAIT_MS);
      if (status !== 200) {
        console.error(`The language model answered ${status}`);
        throw away();
      }
      try {
        const { choices } = JSON.parse(text) as { choices: [{ message: { content: unknown } }] };
        const answer = read(door, choices[0].message.content, words);
        return answer === 'crisis'
          ? { crisis: true }
          : { answer: hidden.back(answer), meta: { model: model.name, retries } };
      } catch {
        if (retries) throw nonsense();
      }
    }
  };
