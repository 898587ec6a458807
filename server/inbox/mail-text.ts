// What somebody means to say with a mail: its words without signatures, without the history below an answer, and without
// what mail programs write around a forwarded one.

/* Subjects */

const ANSWERED = 're|aw|antw|sv|vs|rif|odp|réf|r';
const FORWARDED = 'fwd?|wg|tr|rv|i|pd|doorst';
const MARKS = new RegExp(`^\\s*(?:(?:${ANSWERED}|${FORWARDED})\\s*(?:\\[\\d+\\])?\\s*:\\s*)+`, 'i');
const IS_ANSWER = new RegExp(`^\\s*(?:${ANSWERED})\\s*(?:\\[\\d+\\])?\\s*:`, 'i');

/* The header lines that stand in a mail above another one */

const FROM = /^[\s*]*(?:from|von|de|da|van|od)[\s*]*:/i;
const SUBJECT = /^[\s*]*(?:subject|betreff|objet|asunto|oggetto|onderwerp|temat)[\s*]*:/i;
const ANY = /^[\s*]*\p{L}[\p{L} -]{0,24}[\s*]*:/u;
const MOST_HEADERS = 12;

/** Where the lines end that tell of another mail from here on; 0 when there are none. */
function afterHeaders(lines: readonly string[], from: number): number {
  if (!FROM.test(lines[from] ?? '')) return 0;
  let hasSubject = false;
  let end = from;
  for (; end < lines.length && end < from + MOST_HEADERS; end++) {
    const line = lines[end] ?? '';
    // Long lists of people go on in the next line.
    if (!ANY.test(line) && !/^\s+\S|[<@]/.test(line)) break;
    hasSubject ||= SUBJECT.test(line);
  }
  return hasSubject ? end : 0;
}

/** "Begin forwarded message:", "---------- Forwarded message ---------" and the like. */
const leadsIn = (line: string): boolean => /^\s*[-_]{3,}|:\s*$/.test(line);

/** Takes off blank lines at the end, and the line that leads to what follows. */
function withoutLead(lines: string[]): string[] {
  const kept = [...lines];
  const blank = () => {
    while (kept.length && !kept.at(-1)?.trim()) kept.pop();
  };
  blank();
  while (kept.length && leadsIn(kept.at(-1) as string)) {
    kept.pop();
    blank();
  }
  return kept;
}

/* Signatures */

const SENT_FROM =
  /^(?:sent (?:from|with|via)|get outlook for|von meinem .* gesendet|gesendet (?:von|mit)|envoyé (?:de|depuis|à partir)|enviado (?:desde|con)|inviato da|verstuurd vanaf|wysłan[eo] z)\b/iu;

function unsigned(lines: readonly string[]): string[] {
  const at = lines.findIndex((line) => /^--\s*$/.test(line));
  const kept = at < 0 ? [...lines] : lines.slice(0, at);
  while (kept.length && (!kept.at(-1)?.trim() || SENT_FROM.test(kept.at(-1)?.trim() as string))) kept.pop();
  return kept;
}

/* The whole */

const isQuoted = (line: string) => /^\s*>/.test(line);

/** Takes off "On Tuesday, 13 October Ana <ana@example.org> wrote:", which may go over some lines. */
function dropIntro(lines: string[]): void {
  let end = lines.length;
  while (end && !lines[end - 1]?.trim()) end--;
  let from = end;
  while (from && end - from < 3 && lines[from - 1]?.trim()) from--;
  const intro = lines.slice(from, end).join(' ');
  if (/[\d@].*:\s*$/.test(intro)) lines.length = from;
}

const begins = (lines: readonly string[], i: number) =>
  isQuoted(lines[i] as string) && !isQuoted(lines[i - 1] ?? '');

/** The lines somebody wrote themselves, also between those they answer. */
function answerOf(lines: readonly string[]): string[] {
  const kept: string[] = [];
  for (const [i, line] of lines.entries()) {
    if (afterHeaders(lines, i)) return withoutLead(kept);
    if (begins(lines, i)) dropIntro(kept);
    if (!isQuoted(line)) kept.push(line);
  }
  return kept;
}

/** All of it, each mail in it without the lines that only say whose it is. */
function wholeOf(lines: readonly string[]): string[] {
  const plain = lines.map((line) => line.replace(/^(?:\s*>)+ ?/, ''));
  const out: string[] = [];
  let part: string[] = [];
  for (let i = 0; i < plain.length; i++) {
    const after = afterHeaders(plain, i);
    if (after) {
      out.push(...unsigned(withoutLead(part)), '');
      part = [];
      i = after - 1;
      continue;
    }
    if (begins(lines, i)) dropIntro(part);
    part.push(plain[i] as string);
  }
  return [...out, ...unsigned(part)];
}

/** What mail programs put between words so that nobody sees it. */
const INVISIBLE = /\p{Cf}|\u034f/gu;
const CONTROL = /[^\P{Cc}\n]/gu;

const tidy = (text: string): string =>
  text
    .replace(/\r\n?/g, '\n')
    .replace(INVISIBLE, '')
    .replace(CONTROL, ' ')
    .replace(/[^\S\n]+/g, ' ')
    .replace(/ ?\n ?/g, '\n')
    .replace(/\n{3,}/g, '\n\n')
    .trim();

/** More than this of a mail is never read. */
const MOST = 200_000;

/** The subject is the first line. */
export function wordsOf(subject: string, body: string): string {
  const lines = body.slice(0, MOST).replace(/\r\n?/g, '\n').split('\n');
  const own = IS_ANSWER.test(subject) ? tidy(unsigned(answerOf(lines)).join('\n')) : '';
  // Without a word of one's own above it, the history is what was sent.
  const said = own || tidy(wholeOf(lines).join('\n'));
  return [tidy(subject.replace(MARKS, '')).replace(/\s+/g, ' '), said].filter(Boolean).join('\n');
}

/* Mails that are only markup */

const UNSEEN = ['style', 'script', 'head', 'title', 'template', 'svg'];
const BREAKS =
  /^\/?(?:p|div|br|hr|tr|li|ul|ol|dl|dt|dd|h[1-6]|table|blockquote|section|article|header|footer|pre)$/;

/** Marks that stand on a letter, by the names markup has for them. */
const ACCENTS = new Map(
  Object.entries({
    uml: '\u0308',
    acute: '\u0301',
    grave: '\u0300',
    circ: '\u0302',
    tilde: '\u0303',
    cedil: '\u0327',
    ring: '\u030a',
    caron: '\u030c',
    ogon: '\u0328',
    dot: '\u0307',
  }),
);
const SIGNS = new Map(
  'nbsp= |amp=&|lt=<|gt=>|quot="|apos=\'|szlig=ß|lstrok=ł|Lstrok=Ł|aelig=æ|oelig=œ|oslash=ø|ndash=–|mdash=—|lsquo=‘|rsquo=’|sbquo=‚|ldquo=“|rdquo=”|bdquo=„|laquo=«|raquo=»|hellip=…|euro=€|pound=£|deg=°|bull=•|middot=·|times=×|copy=©'
    .split('|')
    .map((sign) => [sign.slice(0, sign.indexOf('=')), sign.slice(sign.indexOf('=') + 1)]),
);

const readSigns = (text: string): string =>
  text.replace(/&(?:#(\d{1,7})|#x([\da-f]{1,6})|([a-z]{2,10}));/gi, (whole, decimal, hex, name) => {
    if (!name) {
      const code = decimal ? Number(decimal) : Number.parseInt(hex, 16);
      return code > 0 && code <= 0x10ffff ? String.fromCodePoint(code) : ' ';
    }
    const accent = ACCENTS.get(name.slice(1));
    return accent ? (name[0] + accent).normalize('NFC') : (SIGNS.get(name) ?? whole);
  });

/** The text that markup shows. */
export function shownText(html: string): string {
  const text = html.slice(0, 5 * MOST);
  const small = text.toLowerCase();
  let out = '';
  for (let at = 0; at < text.length; ) {
    const open = text.indexOf('<', at);
    out += text.slice(at, open < 0 ? undefined : open).replace(/\s+/g, ' ');
    if (open < 0) break;
    const [, tag = ''] = /^<(\/?[a-z][a-z0-9]*)/.exec(small.slice(open, open + 20)) ?? [];
    let close = small.startsWith('<!--', open) ? small.indexOf('-->', open) + 2 : small.indexOf('>', open);
    if (UNSEEN.includes(tag)) {
      const end = small.indexOf(`</${tag}`, open);
      close = end < 0 ? -1 : small.indexOf('>', end);
    }
    if (BREAKS.test(tag)) out += '\n';
    else if (/^\/?t[dh]$/.test(tag)) out += ' ';
    if (close <= open) break;
    at = close + 1;
  }
  return readSigns(out);
}
