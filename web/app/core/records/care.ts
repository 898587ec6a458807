// Joining what two devices know about a person's days and health.

import { isRecord, own, type Plain } from '../../base/records.ts';
import { number, records } from './hold.ts';

/** Two answers to one question: the later one where they say when, else everything that was answered. */
function joinAnswer(p: unknown, q: unknown): unknown {
  if (p === undefined || p === null) return q;
  if (q === undefined || q === null) return p;
  if (typeof p === 'number' && typeof q === 'number') return Math.max(p, q);
  if (typeof p === 'string' && typeof q === 'string') return p > q ? p : q;
  if (Array.isArray(p) && Array.isArray(q)) return [...new Set([...p, ...q])].sort();
  if (!isRecord(p) || !isRecord(q)) return q;
  const tag = (r: Plain) => String(r.day ?? r.night ?? '');
  const tagged = tag(p) !== '' || tag(q) !== '';
  if (tagged && tag(p) !== tag(q)) return tag(p) > tag(q) ? p : q;
  const out: Plain = { ...p };
  for (const [key, value] of Object.entries(q))
    out[key] = tagged && (key === 'day' || key === 'night') ? value : joinAnswer(own(p, key), value);
  return out;
}

export function joinAnswers(x: unknown, y: unknown): Plain {
  if (!isRecord(x) || !isRecord(y)) return isRecord(x) ? x : isRecord(y) ? y : {};
  return joinAnswer(x, y) as Plain;
}

/** A wake-up told on one device and a sleep told on another end up in one day. `first` is believed over `second`. */
export function joinDays(first: Plain, second: Plain): { day: Plain; days: Plain[] } | null {
  const met = new Map<string, Plain>();
  for (const copy of [first, second]) {
    for (const x of [...records([copy.day]), ...records(copy.days)]) {
      if (typeof x.date !== 'string' || !x.date) continue;
      const held = met.get(x.date);
      if (!held) met.set(x.date, { ...x });
      else for (const key of ['wokeAt', 'sleptAt']) held[key] ??= x[key];
    }
  }
  const all = [...met.values()].sort((a, b) => ((a.date as string) < (b.date as string) ? -1 : 1));
  const day = all.pop();
  return day ? { day, days: all.slice(-60) } : null;
}

const final = (dose: Plain) => dose.s === 'taken' || dose.s === 'skipped';

/** Dose by dose: an answer beats a snooze, then the later one. Doses of removed medicines go. */
export function joinDoses(x: unknown, y: unknown, meds: unknown): Plain {
  const out: Plain = {};
  for (const log of [x, y]) {
    if (!isRecord(log)) continue;
    for (const [key, dose] of Object.entries(log)) {
      if (!isRecord(dose)) continue;
      const held = own(out, key) as Plain | undefined;
      const better =
        !held ||
        (final(dose) === final(held) ? (number(dose.at) || 0) > (number(held.at) || 0) : final(dose));
      if (better) out[key] = dose;
    }
  }
  if (Array.isArray(meds)) {
    const known = new Set(records(meds).map((m) => String(m.id)));
    for (const key of Object.keys(out)) if (!known.has(key.split('|')[0] as string)) delete out[key];
  }
  return out;
}
