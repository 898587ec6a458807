// Links in free text: finding them, judging them, and hiding what a log or a language model must not see.
// A link somebody gives stays exactly as they wrote it.

export interface FoundLink {
  /** The address to use: with a scheme, and taken out of a mail program's wrapper. */
  url: string;
  /** As written. */
  raw: string;
  index: number;
  end: number;
  line: number;
  provider: string;
  unwrapped: boolean;
}

export interface MaskedText {
  text: string;
  /** Placeholder to address. */
  map: Record<string, string>;
  count: number;
}

export interface MeetingInfo {
  id?: string;
  passcode?: string;
  pin?: string;
  dialIn?: string;
}

const URL_MAX = 2000;

const ZOOM = ['zoom.us', 'zoom.com', 'zoomgov.com', 'zoom-x.de'];
const TEAMS = ['teams.microsoft.com', 'teams.live.com', 'teams.cloud.microsoft'];
const OTHER_MEETING = ['gotomeeting.com', 'goto.com', 'bluejeans.com', 'chime.aws'];
/** Hosts that exist to run video meetings. */
const MEETING_HOSTS = [
  ...ZOOM,
  ...TEAMS,
  ...OTHER_MEETING,
  'meet.google.com',
  'webex.com',
  'whereby.com',
  'meet.jit.si',
];
const INVITE_HOSTS = ['discord.gg', 'app.slack.com'];
const SAFELINKS = 'safelinks.protection.outlook.com';

const hosts = (list: readonly string[]) => list.map((h) => h.replaceAll('.', '\\.')).join('|');
const LABELS = '(?:[a-z0-9-]+\\.)*';

const MEETING_RE = new RegExp(
  `https://${LABELS}(?:${hosts(MEETING_HOSTS)})(?![a-z0-9.-])(?::443)?(?:/[^\\s"'<>\\\\,;)\\]]*)?`,
  'i',
);
const URL_START = new RegExp(
  `https?://|\\bwww\\.|(?<![a-z0-9.@-])${LABELS}(?:${hosts([...MEETING_HOSTS, ...INVITE_HOSTS])})/`,
  'gi',
);
const URL_BODY = /[^\s<>"'`]+/y;
const TEL_RE = /\btel:\+?\d[\d ()-]{5,20}\d/gi;

const count = (text: string, c: string) => text.split(c).length - 1;

/** Cuts what belongs to the sentence: a full stop at the end, and a bracket that the link didn't open. */
export function trimLink(link: string): string {
  let end = link.length;
  const round = count(link, '(') - count(link, ')');
  const square = count(link, '[') - count(link, ']');
  // Brackets that nothing opened, less those cut already.
  const spare = { ')': -round, ']': -square };
  for (; end > 0; end--) {
    const last = link[end - 1] as string;
    if (last === ')' || last === ']') {
      if (spare[last]-- <= 0) break;
    } else if (!'.,;:!?\'"`*_~>}'.includes(last)) break;
  }
  return link.slice(0, end);
}

const asText = (value: unknown): string => (value == null ? '' : String(value));

/** The joining link of a video meeting, and nothing else an invitation may carry. */
export function meetingLink(value: unknown): string | null {
  const found = MEETING_RE.exec(asText(value));
  return found ? trimLink(found[0]).slice(0, URL_MAX) : null;
}

const ENDS_IN_LINK = /(?:https?:\/\/|www\.)\S*$/i;

/** Puts back together what a mail program broke across two lines. */
function joinWrapped(text: string): string {
  const lines = text.split('\n');
  for (let i = 0; i + 1 < lines.length; i++) {
    const line = (lines[i] as string).trimEnd();
    const link = ENDS_IN_LINK.exec(line)?.[0];
    if (!link) continue;
    const next = lines[i + 1] as string;
    const lead = /^\s*(?:>\s*)?/.exec(next)?.[0] ?? '';
    const rest = next.slice(lead.length);
    const run = /^[\w%&=/.~+#?-]+/.exec(rest)?.[0] ?? '';
    if (run.length < 3 || /^(?:https?:|www\.)/i.test(rest)) continue;
    const whole = run === rest.trimEnd() && /\d/.test(run);
    const wrapped = line.length >= 60 || /[=&?/%_-]$/.test(link) || (link.includes('?') && whole);
    if (!wrapped || !/[=%&/\d]/.test(run)) continue;
    lines[i] = line + run;
    lines[i + 1] = rest.slice(run.length);
  }
  return lines.join('\n');
}

function hostOf(url: string): string {
  try {
    return new URL(url).hostname.toLowerCase();
  } catch {
    return '';
  }
}

const under = (host: string, names: readonly string[]) =>
  names.some((n) => host === n || host.endsWith(`.${n}`));

/** The address inside a mail client's link protection. */
function unwrapSafeLink(url: string): string | null {
  if (!under(hostOf(url), [SAFELINKS])) return null;
  const inner = new URL(url).searchParams.get('url');
  return inner && /^https?:\/\//i.test(inner) ? inner : null;
}

/** Which service an address belongs to, as a short code. */
export function providerOf(address: string): string {
  const host = hostOf(address);
  if (under(host, ZOOM)) return 'zoom';
  if (under(host, TEAMS)) return 'teams';
  if (host === 'meet.google.com') return 'meet';
  if (under(host, ['webex.com'])) return 'webex';
  if (host === 'meet.jit.si' || /^(?:meet|jitsi)\./.test(host)) return 'jitsi';
  if (under(host, ['whereby.com'])) return 'whereby';
  if (/bbb|bigbluebutton|greenlight/.test(host) || /\/(?:b|rooms)\/[a-z0-9-]+/i.test(address)) return 'bbb';
  if (under(host, ['discord.gg', 'discord.com'])) return 'discord';
  if (under(host, ['slack.com']) && /huddle/i.test(address)) return 'slack';
  if (under(host, OTHER_MEETING)) return 'other-meeting';
  return /^tel:/i.test(address) ? 'tel' : 'web';
}

type Place = Omit<FoundLink, 'line' | 'provider'>;

/** Every place where a link stands, in the order of the text. */
function places(value: unknown): { text: string; found: Place[] } {
  const text = joinWrapped(asText(value).replace(/\r\n?/g, '\n'));
  const found: Place[] = [];
  URL_START.lastIndex = 0;
  for (let start = URL_START.exec(text); start; start = URL_START.exec(text)) {
    URL_BODY.lastIndex = start.index;
    const raw = trimLink(URL_BODY.exec(text)?.[0] ?? '');
    URL_START.lastIndex = start.index + Math.max(1, raw.length);
    if (raw.length < 8) continue;
    const address = /^https?:/i.test(raw) ? raw : `https://${raw.replace(/^\/+/, '')}`;
    const inner = unwrapSafeLink(address);
    found.push({
      url: inner ?? address,
      raw,
      index: start.index,
      end: start.index + raw.length,
      unwrapped: inner !== null,
    });
  }
  for (const tel of text.matchAll(TEL_RE)) {
    const [raw] = tel;
    const index = tel.index;
    found.push({ url: raw.replace(/\s/g, ''), raw, index, end: index + raw.length, unwrapped: false });
  }
  return { text, found: found.sort((a, b) => a.index - b.index) };
}

export function findLinks(value: unknown): { text: string; links: FoundLink[] } {
  const { text, found } = places(value);
  const seen = new Set<string>();
  const links = found
    .filter((l) => !seen.has(l.url) && seen.add(l.url))
    .map((l) => ({ ...l, line: count(text.slice(0, l.index), '\n'), provider: providerOf(l.url) }));
  return { text, links };
}

const WEB_RE = /^https?:\/\/[^\s<>"'`]+$/i;
const PHONE_RE = /^tel:\+?\d[\d()-]{5,20}$/i;

/** A link that may be opened, or null. What is stored may be older than today's rules, so ask where it is drawn. */
export function safeLink(value: unknown): string | null {
  const text = asText(value).trim();
  return (text.length <= URL_MAX && WEB_RE.test(text)) || PHONE_RE.test(text) ? text : null;
}

const SECRETS = 'passcode|password|passwort|kennwort|kenncode|zugangscode|pwd|pin|pass';

/** For logs and reports: addresses without what follows their path, and no passcodes. */
export function maskLink(value: unknown): string {
  return asText(value)
    .replace(/(https?:\/\/[^\s?#]*)[?#]\S*/gi, '$1?…')
    .replace(new RegExp(`\\b((?:${SECRETS})\\s*[:=]\\s*)\\S+`, 'gi'), '$1…');
}

const SECRET_RE = new RegExp(`\\b((?:${SECRETS})\\s*[:=#]\\s*)(\\d[\\d ]*\\d(?!\\S)|[^\\s,;]+)`, 'gi');
/** A number with its conference id and PIN dialled behind it. */
const ONE_TAP_RE = /(\+?\d[\d ()-]{5,20}\d)(,{1,2}[\d#*,]+)/g;

/** What a language model may read: every link a numbered placeholder, every passcode hidden. */
export function maskForModel(value: unknown): MaskedText {
  const { text, found } = places(value);
  // An address written twice is hidden twice, behind the same number.
  const urls = [...new Set(found.map((l) => l.url))];
  const map = Object.fromEntries(urls.map((url, i) => [`LINK_${i + 1}`, url]));
  let out = text;
  for (const { url, index, end } of found.reverse()) {
    out = `${out.slice(0, index)}⟦LINK_${urls.indexOf(url) + 1}⟧${out.slice(end)}`;
  }
  out = out
    .replace(/\\n(?=\p{L})/gu, '\n')
    .replace(SECRET_RE, '$1⟦SECRET⟧')
    .replace(ONE_TAP_RE, '$1,,⟦SECRET⟧');
  return { text: out, map, count: urls.length };
}

const ID_RE =
  /(?:(?:meeting|konferenz|besprechungs|webinar)[\s-]*id|meeting[\s-]*kennung|access\s*code|zugriffscode)\s*[:#]?\s*(\d[\d\s]{6,18}\d)\b/i;
const PASSCODE_RE =
  /(?:passcode|password|kenncode|kennwort|passwort|meeting\s*password)\s*[:=]\s*([^\s,;]{3,40})/i;
const PIN_RE = /\bpin\s*[:=]?\s*(\d[\d\s]{2,14}\d#?)/i;
const DIAL = '\\+\\d[\\d ()-]{6,20}\\d(?:,,[\\d#*,]+)?';
const DIAL_RE = new RegExp(
  `(?:one\\s*tap\\s*mobile|dial[\\s-]*in|dial\\s*by\\s*your\\s*location|dial|einwahl|telefonisch|telefon|call\\s*in|phone)[^\\n]*?(?:\\n[^\\n]*?)?(${DIAL})`,
  'i',
);
const BARE_DIAL_RE = /(\+\d[\d ()-]{6,20}\d),,[\d#]+/;

/** How to get into a meeting, from an invitation's words without its links. */
export function meetingDetails(value: unknown): MeetingInfo | null {
  // An invitation can come from anybody, and be of any length.
  const text = asText(value).slice(0, 10_000);
  const out: MeetingInfo = {};
  const id = ID_RE.exec(text)?.[1];
  if (id) out.id = id.replace(/\s+/g, ' ');
  const passcode = PASSCODE_RE.exec(text)?.[1];
  if (passcode) out.passcode = passcode;
  const pin = PIN_RE.exec(text)?.[1];
  if (pin) out.pin = pin.replace(/\s/g, '');
  const dial = (DIAL_RE.exec(text) ?? BARE_DIAL_RE.exec(text))?.[1];
  if (dial) out.dialIn = dial.trim();
  return Object.keys(out).length ? out : null;
}
