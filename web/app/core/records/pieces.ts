// Parts that hold a thing for each day, each entry of a calendar, each name. Each thing has a stamp of its own beside the
// part's ("cycle.notes.2026-07-06"), so that what two devices noted while they were apart is all kept. A wiped calendar
// has one for all its days ("cycle.*"): they stand in no name either.

import { isRecord, own, type Plain } from '../../base/records.ts';
import type { Instant } from '../plain.ts';
import { id, instant, records, texts } from './hold.ts';

type Pieces = Map<string, unknown>;
type Stamps = Readonly<Record<string, Instant>>;

interface InPieces {
  apart(value: unknown): Pieces;
  together(pieces: Pieces): unknown;
}

const byName: InPieces = {
  apart: (value) => new Map(isRecord(value) ? Object.entries(value) : []),
  together: (pieces) => Object.fromEntries(pieces),
};

const eachText: InPieces = {
  apart: (value) => new Map(texts(value).map((text) => [text, true])),
  together: (pieces) => [...pieces.keys()],
};

const fixedEdits: InPieces = {
  apart: (value) => new Map(records(value).map((edit) => [id(edit.key), edit])),
  together: (pieces) => records([...pieces.values()]).sort((a, b) => instant(a.at) - instant(b.at)),
};

/** Its maps of days, and its list of them, day by day. */
const cycle: InPieces = {
  apart(value) {
    const pieces: Pieces = new Map();
    for (const [name, said] of byName.apart(value)) {
      if (name === 'starts') for (const day of texts(said)) pieces.set(`${name}.${day}`, true);
      else if (isRecord(said)) for (const day of Object.keys(said)) pieces.set(`${name}.${day}`, said[day]);
      else pieces.set(name, said);
    }
    return pieces;
  },
  together(pieces) {
    // Without a consent it was wiped. What another device still noted goes, too.
    if (!pieces.get('consentAt')) return { on: false };
    const record: Plain = {};
    for (const [piece, said] of [...pieces].sort(([a], [b]) => (a < b ? -1 : 1))) {
      const [name, day] = piece.split('.') as [string, string | undefined];
      if (day === undefined) record[name] = said;
      else if (name === 'starts') record[name] = [...texts(record[name]), day];
      else record[name] = { ...(record[name] as Plain | undefined), [day]: said };
    }
    return record;
  },
};

const IN_PIECES: Readonly<Record<string, InPieces>> = {
  cycle,
  fixedEdits,
  dayStarts: byName,
  dayEnds: byName,
  flags: byName,
  hours: byName,
  blockSites: eachText,
  setupLater: byName,
};

export const PARTS_IN_PIECES: readonly string[] = Object.keys(IN_PIECES);

/** What a part holds, by the names of the stamps. */
export function piecesOf(part: string, value: unknown): Pieces {
  const pieces = own(IN_PIECES, part)?.apart(value) ?? new Map<string, unknown>();
  return new Map([...pieces].map(([name, piece]) => [`${part}.${name}`, piece]));
}

/** When a copy last changed a piece, or wiped it with all the others. */
const changedAt = (stamps: Stamps, part: string, piece: string): Instant =>
  Math.max(own(stamps, `${part}.${piece}`) ?? 0, own(stamps, `${part}.*`) ?? 0);

/** The part as the copy that changed it last has it, with what the other one changed later. */
export function joinPieces(
  part: string,
  winner: unknown,
  loser: unknown,
  won: Stamps,
  lost: Stamps,
): unknown {
  const { apart, together } = IN_PIECES[part] as InPieces;
  const [out, other] = [apart(winner), apart(loser)];
  for (const name of new Set([...out.keys(), ...other.keys()])) {
    if (changedAt(lost, part, name) <= changedAt(won, part, name)) continue;
    if (other.has(name)) out.set(name, other.get(name));
    else out.delete(name);
  }
  return together(out);
}

const isOfPiece = (name: string): boolean => name.includes('.');

export const stampsOfPieces = (fieldAt: Stamps = {}): Record<string, Instant> =>
  Object.fromEntries(Object.entries(fieldAt).filter(([name]) => isOfPiece(name)));

/** More than anybody notes between two meetings of their devices. */
const STAMPS_KEPT = 300;

/** The stamps of a calendar that was wiped, now or earlier, without those of what went with it. */
function withoutWiped(fieldAt: Stamps, calendar: unknown): Stamps {
  const ofDays = Object.entries(fieldAt).filter(([name]) => name.startsWith('cycle.'));
  const isWiped = !isRecord(calendar) || !calendar.consentAt;
  const wiped = isWiped ? Math.max(0, ...ofDays.map(([, at]) => at)) : own(fieldAt, 'cycle.*');
  if (!wiped) return fieldAt;
  const gone = new Set(ofDays.filter(([, at]) => at <= wiped).map(([name]) => name));
  const others = Object.entries(fieldAt).filter(([name]) => !gone.has(name));
  return { ...Object.fromEntries(others), 'cycle.*': wiped };
}

/** The stamps of parts, and the newest of their pieces. `calendar` is the cycle's, as it is by now. */
export function newestStamps(all: Stamps, calendar: unknown): Record<string, Instant> {
  const fieldAt = withoutWiped(all, calendar);
  const ofPieces = Object.keys(fieldAt).filter((name) => isOfPiece(name) && !name.endsWith('.*'));
  if (ofPieces.length <= STAMPS_KEPT) return { ...fieldAt };
  const order = (a: string, b: string) => (fieldAt[b] as number) - (fieldAt[a] as number) || (a < b ? -1 : 1);
  const old = new Set(ofPieces.sort(order).slice(STAMPS_KEPT));
  return Object.fromEntries(Object.entries(fieldAt).filter(([name]) => !old.has(name)));
}
