// "Mum's birthday on the 23rd, need a present": whoever says so wants to have it by then.
import { dayNumber, dayText } from '../days.ts';
import type { Intent, Item, Message } from '../types.ts';

const BIRTHDAY =
  /\b(?:b'?day|birthday|geburtstag|cumple\w*|anniv\w*|compleanno|verjaardag|jarig|urodzin\w*|imienin\w*|wedding|hochzeit|boda|mariage|matrimonio|bruiloft|wesel[eu])\b/i;
const PRESENT =
  /\b(?:presents?|gifts?|card|geschenke?|karte|regal(?:[oi]t?[oi]?|itos?)|tarjeta|cadeau\w*|carte|biglietto|pensierino|kaart\w*|prezent\w*|kartk\w*|something|was|etwas|algo|qualcosa|quelque chose|un truc|iets|coś|(?:get|buy) (?:him|her|them)|pillarle|comprarle|prendergli|prenderle|comprargli)(?![\p{L}])/iu;

/** A present is due the day before the birthday it was named with, unless it was given another day. */
export function presents(message: Message, today: unknown): Message {
  const works = message.items.flatMap(({ intent }) => (intent ? [intent as Intent] : []));
  // "A present for Sara's birthday on the 23rd", but not "birthday card on Friday"
  const isFor = ({ title }: Intent): boolean => {
    const at = title.search(PRESENT);
    return at >= 0 && title.slice(at).search(BIRTHDAY) > 0;
  };
  const birthday = works.find(({ title, startDate }) => startDate && BIRTHDAY.test(title));
  const day = dayNumber(birthday?.startDate ?? '');
  if (!birthday || !day) return message;
  const before = dayText(day - 1);
  const items = message.items.map((item): Item => {
    const work = item.intent as Intent | null;
    const isPresent = !!work && (work === birthday ? isFor(work) : PRESENT.test(work.title));
    if (!isPresent || work.at || work.recurrence) return item;
    // "Buy something before" has the birthday's own day
    if (work.deadline && (work === birthday || work.deadline !== birthday.startDate)) return item;
    const { startDate = birthday.startDate, onDay: _, ...rest } = work;
    if (startDate !== birthday.startDate) return item;
    return { ...item, intent: { ...rest, deadline: before < String(today) ? startDate : before } as Intent };
  });
  return { ...message, items };
}
