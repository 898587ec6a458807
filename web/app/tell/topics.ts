// The example sentences under the box follow what this person usually writes about. Kept are four counts on this device
// and nothing of what was written.
import { TOPIC_WORDS } from '../../../server/engine/speech/topics.ts';
import { ELEMENT, esc, html, type Markup, press } from '../base/markup.ts';
import { type TextKey, t } from '../base/words.ts';
import { dev, setDev } from '../core/device.ts';
import { paint } from '../frame/paint.ts';

export type Topic = keyof typeof TOPIC_WORDS;
const TOPICS = Object.keys(TOPIC_WORDS) as Topic[];

const WORD_RE = Object.fromEntries(
  TOPICS.map((topic) => [
    topic,
    new RegExp(`(?<![\\p{L}\\p{N}])(?:${TOPIC_WORDS[topic]})(?![\\p{L}\\p{N}])`, 'giu'),
  ]),
) as Record<Topic, RegExp>;

const EXAMPLES = {
  study: ['v2.plan.example1', 'v2.plan.example3', 'v2.plan.example4', 'v2.plan.example5'],
  work: ['v2.plan.ex.work1', 'v2.plan.ex.work2', 'v2.plan.ex.work3', 'v2.plan.ex.work4', 'v2.plan.ex.work5'],
  home: ['v2.plan.ex.home1', 'v2.plan.ex.home2', 'v2.plan.ex.home3', 'v2.plan.ex.home4', 'v2.plan.ex.home5'],
  health: ['v2.plan.ex.health1', 'v2.plan.ex.health2', 'v2.plan.ex.health3', 'v2.plan.ex.health4'],
} as const satisfies Record<Topic, readonly TextKey[]>;
/** Asking for less is always one of them. */
const ALWAYS = 'v2.plan.example2';
const OF_TOPIC = 3;
const SHOWN = 5;

/** The topic with the most words in a text; nothing when there is none. */
export function tellTopicOf(text: string): Topic | undefined {
  const found = TOPICS.map((topic) => ({ topic, n: text.match(WORD_RE[topic])?.length ?? 0 }));
  return found.filter(({ n }) => n > 0).sort((a, b) => b.n - a.n)[0]?.topic;
}

const counts = (): Record<Topic, number> => {
  const kept = dev().tellTopics ?? {};
  return Object.fromEntries(TOPICS.map((topic) => [topic, Number(kept[topic]) || 0])) as Record<
    Topic,
    number
  >;
};

const HALVED_AT = 50;

export function noteTellTopic(text: string): void {
  const topic = tellTopicOf(text);
  if (!topic) return;
  const now = counts();
  now[topic]++;
  // Recent writing weighs more than old.
  if (now[topic] >= HALVED_AT) for (const each of TOPICS) now[each] = Math.floor(now[each] / 2);
  setDev({ tellTopics: now });
  const shown = document.getElementById('planEx');
  if (shown) paint(shown, planExButtons());
}

/** Which examples are shown: the one always there, three of the usual topic, and the first of the others. */
export function planExamples(): TextKey[] {
  const now = counts();
  const [usual, ...others] = [...TOPICS].sort((a, b) => now[b] - now[a]) as [Topic, ...Topic[]];
  const first = others.map((topic): TextKey => EXAMPLES[topic][0]);
  // Until something was told there is no usual topic, and each shows one.
  const own: readonly TextKey[] = EXAMPLES[usual];
  return [ALWAYS as TextKey, ...own.slice(0, now[usual] ? OF_TOPIC : 1), ...first].slice(0, SHOWN);
}

export const planExButtons = (): Markup =>
  html`${planExamples().map(
    (key) =>
      html`<button type="button" ${press('fillPlan', ELEMENT)}>${esc(t(key as 'v2.plan.example1'))}</button>`,
  )}`;

export const planExHTML = (): Markup => html`<div class="planex" id="planEx">${planExButtons()}</div>`;
