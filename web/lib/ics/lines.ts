// The lines of a calendar file, and the values that stand in them.

export interface ContentLine {
  /** Upper case. */
  name: string;
  params: Record<string, string>;
  value: string;
}

/** Long lines are broken, and go on after a blank. */
export const unfold = (text: unknown): string[] =>
  String(text ?? '')
    .replace(/\r\n?/g, '\n')
    .replace(/\n[ \t]/g, '')
    .split('\n');

/** Splits at a character that stands outside quotes. */
function splitOutside(text: string, at: string, most = Number.POSITIVE_INFINITY): string[] {
  const out: string[] = [];
  let from = 0;
  let quoted = false;
  for (let i = 0; i < text.length && out.length < most - 1; i++) {
    if (text[i] === '"') quoted = !quoted;
    else if (text[i] === at && !quoted) {
      out.push(text.slice(from, i));
      from = i + 1;
    }
  }
  out.push(text.slice(from));
  return out;
}

export function parseLine(line: string): ContentLine | null {
  const [head, value] = splitOutside(line, ':', 2);
  if (value === undefined) return null;
  const [name = '', ...pieces] = splitOutside(head as string, ';');
  const params: Record<string, string> = Object.create(null);
  for (const piece of pieces) {
    const is = piece.indexOf('=');
    if (is > 0) params[piece.slice(0, is).toUpperCase()] = piece.slice(is + 1).replace(/^"|"$/g, '');
  }
  return { name: name.toUpperCase(), params, value };
}

export const unescaped = (value: string): string =>
  value.replace(/\\([nN,;\\])/g, (_, c: string) => (c === 'n' || c === 'N' ? '\n' : c)).trim();

const DURATION = /^([+-]?)P(?:(\d+)W)?(?:(\d+)D)?(?:T(?:(\d+)H)?(?:(\d+)M)?(?:(\d+)S)?)?$/;

/** Whole minutes, or null for what is no duration. */
export function durationMin(value: unknown): number | null {
  const m = DURATION.exec(String(value ?? '').trim());
  if (!m) return null;
  const [w, d, h, min, s] = m.slice(2).map((n) => Number(n ?? 0)) as [number, number, number, number, number];
  const all = (7 * w + d) * 1440 + 60 * h + min + Math.round(s / 60);
  return m[1] === '-' && all ? -all : all;
}
