// Entries that a server hands out afresh at every load are never changed where they stand. What the person changed on
// them is kept beside them, and laid over them whenever they are read.
import { servedKey } from '../../../server/base/served.ts';
import { own } from '../base/records.ts';
import type { Day } from '../core/plain.ts';
import { calSourceOf, type FixedEdit, serverKept, type TimetableEntry } from '../core/records/calendar.ts';
import { present, S } from '../core/state.ts';

const EDITS_MAX = 200;

/** Moved or named anew, it is known by another key: how it reminds goes along. */
export function keepAlert(from: string, to: string): void {
  const style = own(S.fixedAlert, from);
  if (style && !own(S.fixedAlert, to)) S.fixedAlert = { ...S.fixedAlert, [to]: style };
}

/** What an edit can say of an entry, and what it is known by: the same whether it is kept or shown. */
type Edited = Pick<
  TimetableEntry,
  'id' | 'name' | 'origName' | 'location' | 'link' | 'source' | 'srcId' | 'feed' | 'calendar' | 'uid'
>;

/** The name it came with, whatever it is called here. */
export const arrivingName = (e: Pick<Edited, 'name' | 'origName'>): string => e.origName ?? e.name;

/** What its changes are kept under: a typed "Seminar" and an imported one are never each other's. */
export function editKey(e: Omit<Edited, 'id'>): string {
  const from = calSourceOf(e);
  return servedKey(from.kind, from.id, arrivingName(e), e.uid);
}

/** The live list. */
export function fixedEdits(): FixedEdit[] {
  if (!Array.isArray(S.fixedEdits)) S.fixedEdits = [];
  return S.fixedEdits;
}

/** The edit of an entry, made when it has none, and stamped: it is about to change. */
export function editOf(e: Edited): FixedEdit {
  const key = editKey(e);
  const edits = fixedEdits();
  let edit = edits.find((x) => x.key === key);
  if (!edit) {
    edit = { key, at: 0 };
    edits.push(edit);
    edits.splice(0, edits.length - EDITS_MAX);
  }
  edit.at = present();
  return edit;
}

/** An entry as the person changed it, or null when they took it out: that day of it, or all of it. */
export function fixedEdited<E extends Edited>(e: E, day?: Day | null): E | null {
  if (!S.fixedEdits?.length || !serverKept(e)) return e;
  const key = editKey(e);
  const edit = S.fixedEdits.find((x) => x.key === key);
  if (!edit) return e;
  if (edit.off || (day && (edit.skip?.includes(day) || edit.ones?.includes(`${day}|${e.id}`)))) return null;
  if (!edit.name && edit.place == null && edit.link == null) return e;
  const out: E = { ...e, origName: arrivingName(e) };
  if (edit.name) out.name = edit.name;
  if (edit.place != null) out.location = edit.place;
  if (edit.link != null) out.link = edit.link;
  return out;
}
