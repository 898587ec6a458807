// The help lines of each country, and which country that is for this person. Only numbers checked against the
// service's own publisher or a government source stand here.

import { zoneOffset } from '../base/clock.ts';
import { DAY_MS } from '../base/days.ts';
import { own } from '../base/records.ts';
import { uiLocale } from '../base/words.ts';
import { dev } from '../core/device.ts';
import { S } from '../core/state.ts';
import { quietly } from './quietly.ts';

export type NoteKey =
  | 'v2.sos.anonFree'
  | 'v2.sos.secondLine'
  | 'v2.sos.euNumber'
  | 'v2.sos.govIn'
  | 'v2.sos.tollFree'
  | 'v2.sos.anyPhone'
  | 'v2.sos.free247'
  | 'v2.sos.callText'
  | 'v2.sos.national'
  | 'v2.sos.freephone'
  | 'v2.sos.aroundClock'
  | 'v2.sos.youthNote';

interface HelpLine {
  name: string;
  /** As written for reading; dialled without its spaces. */
  number: string;
  note: NoteKey;
}

interface HelpRecord {
  country?: string;
  emergency?: { number: string };
  lines: readonly HelpLine[];
  youth?: readonly HelpLine[];
}

const youth = (name: string, number: string): HelpLine[] => [{ name, number, note: 'v2.sos.youthNote' }];

export const SOS: Readonly<Record<string, HelpRecord>> = {
  de: {
    country: 'Germany',
    emergency: { number: '112' },
    lines: [
      { name: 'TelefonSeelsorge', number: '0800 111 0 111', note: 'v2.sos.anonFree' },
      { name: 'TelefonSeelsorge', number: '0800 111 0 222', note: 'v2.sos.secondLine' },
      { name: 'TelefonSeelsorge', number: '116 123', note: 'v2.sos.euNumber' },
    ],
    youth: youth('Nummer gegen Kummer', '116 111'),
    // Checked on the federal health portal
  },
  in: {
    country: 'India',
    emergency: { number: '112' },
    lines: [
      { name: 'Tele-MANAS', number: '14416', note: 'v2.sos.govIn' },
      { name: 'Tele-MANAS', number: '1800 891 4416', note: 'v2.sos.tollFree' },
    ],
    youth: youth('Childline', '1098'),
    // Checked on the health ministry's Tele-MANAS site
  },
  gb: {
    country: 'United Kingdom',
    emergency: { number: '999' },
    lines: [{ name: 'Samaritans', number: '116 123', note: 'v2.sos.anyPhone' }],
    youth: youth('Childline', '0800 1111'),
    // Checked on the Samaritans' site
  },
  ie: {
    country: 'Ireland',
    emergency: { number: '112' },
    lines: [{ name: 'Samaritans', number: '116 123', note: 'v2.sos.free247' }],
    youth: youth('Childline', '1800 66 66 66'),
    // Checked on the Samaritans' site
  },
  us: {
    country: 'United States',
    emergency: { number: '911' },
    lines: [{ name: 'Suicide & Crisis Lifeline', number: '988', note: 'v2.sos.callText' }],
    // Checked on the Lifeline's site
  },
  ca: {
    country: 'Canada',
    emergency: { number: '911' },
    lines: [{ name: 'Suicide Crisis Helpline', number: '988', note: 'v2.sos.callText' }],
    youth: youth('Kids Help Phone', '1-800-668-6868'),
    // Checked on the Canadian 988 service's site
  },
  fr: {
    country: 'France',
    emergency: { number: '112' },
    lines: [{ name: '3114', number: '3114', note: 'v2.sos.national' }],
    youth: youth('Allô Enfance en Danger', '119'),
    // Checked on the 3114 service's site
  },
  nl: {
    country: 'Netherlands',
    emergency: { number: '112' },
    lines: [
      { name: '113 Zelfmoordpreventie', number: '113', note: 'v2.sos.free247' },
      { name: '113 Zelfmoordpreventie', number: '0800 0113', note: 'v2.sos.freephone' },
    ],
    youth: youth('De Kindertelefoon', '0800 0432'),
    // Checked on the 113 service's site
  },
  au: {
    country: 'Australia',
    emergency: { number: '000' },
    lines: [{ name: 'Lifeline', number: '13 11 14', note: 'v2.sos.aroundClock' }],
    youth: youth('Kids Helpline', '1800 55 1800'),
    // Checked on Lifeline Australia's site
  },
};

const codes = (list: string) => list.split(' ');

/** Where 112 is the emergency number, also when no line is listed. */
const EU_112 = codes(
  'at be bg hr cy cz dk ee fi fr gr hu is it lv li lt lu mt nl no pl pt ro sk si es se ch',
);

/** What a typed place may be read as. */
const SOS_CODES = [
  ...new Set([
    ...Object.keys(SOS),
    ...EU_112,
    ...codes('nz za sg ae br mx jp kr cn pk bd lk np ng ke tr il ph id my ar'),
  ]),
];

const TZ_COUNTRY: Readonly<Record<string, readonly string[]>> = {
  de: ['Europe/Berlin', 'Europe/Busingen'],
  in: ['Asia/Kolkata', 'Asia/Calcutta'],
  gb: ['Europe/London'],
  ie: ['Europe/Dublin'],
  fr: ['Europe/Paris'],
  nl: ['Europe/Amsterdam'],
  at: ['Europe/Vienna'],
  ch: ['Europe/Zurich'],
  be: ['Europe/Brussels'],
  it: ['Europe/Rome'],
  es: ['Europe/Madrid'],
  pl: ['Europe/Warsaw'],
  pt: ['Europe/Lisbon'],
  se: ['Europe/Stockholm'],
  no: ['Europe/Oslo'],
  dk: ['Europe/Copenhagen'],
  fi: ['Europe/Helsinki'],
  cz: ['Europe/Prague'],
  gr: ['Europe/Athens'],
  hu: ['Europe/Budapest'],
  ro: ['Europe/Bucharest'],
  lu: ['Europe/Luxembourg'],
  ca: [
    'America/Toronto',
    'America/Vancouver',
    'America/Montreal',
    'America/Edmonton',
    'America/Winnipeg',
    'America/Halifax',
    'America/St_Johns',
    'America/Regina',
  ],
  us: [
    'America/New_York',
    'America/Chicago',
    'America/Denver',
    'America/Los_Angeles',
    'America/Phoenix',
    'America/Anchorage',
    'Pacific/Honolulu',
    'America/Detroit',
  ],
};

const ALIASES: Readonly<Record<string, string>> = {
  uk: 'gb',
  england: 'gb',
  scotland: 'gb',
  wales: 'gb',
  usa: 'us',
  'united states of america': 'us',
  deutschland: 'de',
  bharat: 'in',
};

const isCode = (v: unknown): v is string => typeof v === 'string' && /^[a-z]{2}$/.test(v);

export const sosFor = (code: string): HelpRecord =>
  own(SOS, code) ?? { lines: [], ...(EU_112.includes(code) && { emergency: { number: '112' } }) };

const regionName = (locale: string, code: string): string | undefined =>
  quietly(() => new Intl.DisplayNames([locale], { type: 'region' }).of(code.toUpperCase()));

export const sosCountryName = (code: string): string =>
  regionName(uiLocale(), code) ?? own(SOS, code)?.country ?? code;

/** The country of the place that was typed or found, and nothing guessed beyond it. */
export function placeCountry(): string {
  const kept = String(S.placeCountry ?? '').toLowerCase();
  if (isCode(kept)) return kept;
  const named =
    String(S.place ?? '')
      .split(',')
      .at(-1)
      ?.trim()
      .toLowerCase() ?? '';
  if (!named) return '';
  if (SOS_CODES.includes(named)) return named;
  const alias = own(ALIASES, named);
  if (alias) return alias;
  for (const locale of ['en', uiLocale()]) {
    const names = quietly(() => new Intl.DisplayNames([locale], { type: 'region' }));
    const code = SOS_CODES.find(
      (c) =>
        names?.of(c.toUpperCase())?.toLowerCase() === named || own(SOS, c)?.country?.toLowerCase() === named,
    );
    if (code) return code;
  }
  return '';
}

/** The country whose clocks show a zone, as far as it is one of those here. */
export const zoneCountry = (zone: string): string =>
  zone.startsWith('Australia/')
    ? 'au'
    : (Object.keys(TZ_COUNTRY).find((code) => TZ_COUNTRY[code]?.includes(zone)) ?? '');

/** The device's own: the one chosen in Settings may be that of somebody else's day. */
const deviceZone = (): string =>
  globalThis.TOLVEK_CLOCK?.device || Intl.DateTimeFormat().resolvedOptions().timeZone || '';

const tzCountry = (): string => zoneCountry(deviceZone());

/** Whoever's clock has gone over to another country's has left the one they live in, and its numbers behind. */
function hasLeft(country: string): boolean {
  const here = tzCountry();
  if (!here || here === country) return false;
  const now = zoneOffset(deviceZone());
  return !TZ_COUNTRY[country]?.some((zone) => zoneOffset(zone) === now);
}

/** Where the server saw the last request come from. Kept by this page alone. */
let sosSeenCountry: string | null = null;

export const seenCountry = (): string | null => sosSeenCountry;

/** Asks which country the connection comes from: no sign-in goes along, and a failure changes nothing. */
export async function loadWhere(): Promise<void> {
  try {
    const answer = await fetch(`${globalThis.TOLVEK_API ?? ''}/api/where`, {
      cache: 'no-store',
      credentials: 'omit',
    });
    const { country } = (await answer.json()) as { country?: unknown };
    if (answer.ok && isCode(country)) sosSeenCountry = country;
  } catch {
    // The zone and the language still serve.
  }
}

/** The country whose lines are shown: "xx" when the person said it is none of them, empty when nothing tells. */
export function sosCountry(): string {
  const picked = String(S.sosCountry ?? '').toLowerCase();
  if (picked) return picked;
  const { loc, locCc } = dev();
  const shared = String(locCc ?? '').toLowerCase();
  // Where somebody was found today they are, whatever their clock says.
  if (loc && isCode(shared) && (Date.now() - loc.at < DAY_MS || !hasLeft(shared))) return shared;
  const region = /[-_]([a-z]{2})$/i.exec(navigator.languages?.[0] ?? navigator.language ?? '')?.[1];
  const home = placeCountry();
  if (home && !hasLeft(home)) return home;
  return sosSeenCountry || tzCountry() || (region?.toLowerCase() ?? '');
}
