// What a picture of the harbour may say when it is shared: what is ticked, and nothing else. Nothing names anybody or
// says where they are unless they tick it, and that is never offered to a minor.
import { type TextKey, uiLocale } from '../base/words.ts';
import { isMinor } from '../core/device.ts';
import { weeklyOn } from '../core/flags.ts';
import { S } from '../core/state.ts';
import { loadWhere, seenCountry } from '../frame/help-lines.ts';

const PLACE_MAX = 40;

export const cardPlace = (): string => (S.place || '').trim().slice(0, PLACE_MAX);

/** The country in the reader's language, once it is known. */
export function cardCountry(): string {
  const code = seenCountry()?.toUpperCase();
  if (!code) return '';
  try {
    return new Intl.DisplayNames(uiLocale(), { type: 'region', fallback: 'none' }).of(code) ?? '';
  } catch {
    return code;
  }
}

interface CardRow {
  id: string;
  label: TextKey;
  /** Ticked unless somebody unticks it. */
  on?: true;
  /** Says where the person is. */
  where?: true;
  offered?: () => boolean;
}

const CARD_ROWS = [
  { id: 'today', label: 'v2.share.rowToday', on: true },
  { id: 'hours', label: 'v2.share.rowHours', on: true },
  { id: 'sessions', label: 'v2.share.rowSessions', on: true },
  { id: 'week', label: 'v2.week.label', on: true, offered: weeklyOn },
  { id: 'rank', label: 'story.rank', on: true },
  { id: 'cats', label: 'v2.share.rowCats', on: true },
  { id: 'name', label: 'v2.share.rowName' },
  { id: 'place', label: 'v2.share.rowPlace', where: true, offered: () => cardPlace() !== '' },
  { id: 'country', label: 'v2.share.rowCountry', where: true, offered: () => cardCountry() !== '' },
] as const satisfies readonly CardRow[];

export type CardRowId = (typeof CARD_ROWS)[number]['id'];

export const cardRows = (): readonly CardRow[] =>
  (CARD_ROWS as readonly CardRow[]).filter((row) => !(row.where && isMinor()) && (row.offered?.() ?? true));

/** A tick from before an account became a minor's never puts a place on its picture. */
export function cardShown(id: CardRowId): boolean {
  const row = cardRows().find((offered) => offered.id === id);
  const ticked = S.cardShow?.[id];
  return !!row && (typeof ticked === 'boolean' ? ticked : !!row.on);
}

export const cardShowsWhere = (): boolean => cardShown('place') || cardShown('country');

/** Asked for once a visit. */
export async function askShareCountry(): Promise<void> {
  if (!isMinor() && !seenCountry()) await loadWhere();
}
