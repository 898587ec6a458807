// Links in what is told. Words from outside the account may bring a link to a meeting and no other, and a language model
// sees only placeholders, which are exchanged again afterwards.
import type { Item } from '../../../server/engine/types.ts';
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { isTimed } from '../tasks/measures.ts';
import { toldTask } from './told-task.ts';

const NOTE_MAX = 400;

const isMeeting = (link: string): boolean => globalThis.TOLVEK_ICS?.meetingLink(link) === link;

/** Any other link of a strange message becomes words in the note: read, never opened. */
export function untrustedLink(item: Item): Item {
  const intent = item.intent && 'kind' in item.intent ? item.intent : null;
  if (!intent?.link || isMeeting(intent.link)) return item;
  const { link, ...rest } = intent;
  const note = `${rest.note ?? ''} ${link}`.trim().slice(0, NOTE_MAX);
  return { ...item, intent: { ...rest, note } };
}

const MARK = /⟦[^⟧]*⟧/;

/** What somebody wrote where a model's quote of it holds marks for what it was not shown. */
export function quoted(quote: unknown, text: string): unknown {
  if (typeof quote !== 'string' || !MARK.test(quote)) return quote;
  const parts = quote
    .split(new RegExp(MARK, 'g'))
    .map((part) => part.replace(/[.*+?^${}()|[\]\\]/g, '\\$&').replace(/\s+/g, '\\s+'));
  return new RegExp(parts.join('\\S+(?: \\d+)*'), 'i').exec(text)?.[0] ?? quote;
}

/** The links of a text in the order of their placeholders; empty for one that may not be opened. */
export const plannerLinks = (text: string): string[] => [
  ...new Set(
    (globalThis.TOLVEK_ICS?.findLinks(text).links ?? []).map(({ url }) =>
      globalThis.TOLVEK_ICS?.safeLink(url) ? url : '',
    ),
  ),
];

/** A link that fits nowhere is kept as an errand of its own. */
export const linkTask = (link: string, meeting?: string): TaskRecord =>
  toldTask(t('v2.message.linkTask'), { link, ...(meeting && { meeting }) });

const PLACEHOLDER = /⟦?\bLINK_(\d+)\b⟧?/g;

/** After a plan came back: each link returns to the task that names it, or to the one it fits. The caller saves. */
export function restorePlanLinks(
  links: readonly string[],
  before: ReadonlySet<string>,
  untrusted: boolean,
): void {
  const usable = (link: string | undefined): link is string => !!link && (!untrusted || isMeeting(link));
  const left = new Set(links.filter(usable));
  const made = S.tasks.filter((task) => !before.has(String(task.id)));
  for (const task of made) {
    const first = [...task.name.matchAll(PLACEHOLDER)][0];
    if (!first) continue;
    const name = task.name
      .replace(PLACEHOLDER, ' ')
      .replace(/\s+/g, ' ')
      .replace(/[\s:,-]+$/, '')
      .trim();
    task.name = name || t('v2.message.linkTask');
    const link = links[Number(first[1]) - 1];
    if (!usable(link) || task.link) continue;
    task.link = link;
    left.delete(link);
  }
  for (const link of left) {
    const open = made.filter((task) => !task.link);
    const fits = made.length === 1 ? open[0] : open.find((task) => task.kind === 'event' || isTimed(task));
    if (fits) fits.link = link;
    else S.tasks.push(linkTask(link));
  }
}
