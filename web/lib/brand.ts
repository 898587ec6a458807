// The brand record: the product's name, its site and who is legally responsible for it. Texts are written with
// the source values and rewritten on their way to the screen, so another name or domain is a change here alone.
// Storage keys, addresses of the form tolvek://, package ids and file names never change with it.
import type { BrandLibrary, BrandParams, BrandRecord, BrandSource } from './globals.d.ts';

/** Filled in for each deployment, together with the matching source values. */
const BRAND: BrandRecord = {
  name: 'Tolvek',
  domain: 'tolvek.example',
  site: '',
  legalName: 'Example Operator',
  legalForm: '',
  register: '',
  address: { street: '1 Example Street', postcode: '00000', city: 'Example City', country: 'DE' },
};

/** What the texts say. */
const SOURCE: BrandSource = {
  name: BRAND.name,
  domain: BRAND.domain,
  legalName: BRAND.legalName,
  street: BRAND.address.street,
  postcode: BRAND.address.postcode,
  city: BRAND.address.city,
};

const literal = (s: string) => s.replace(/[.*+?^${}()|[\]\\/]/g, '\\$&');

/**
 * A source value with what may stand before and after it. The lead-in is kept, the tail is only looked at.
 * Escapes that embedded data and scripts write for a delimiter count as that delimiter.
 */
const pattern = (value: string, before: string, after: string) =>
  new RegExp(`(^|\\\\u00(?:2[0267]|3[cCeE])|\\\\[nrt]|[^${before}])${literal(value)}(?!${after})`, 'gu');

const NAME_RE = pattern(
  SOURCE.name,
  '\\p{L}\\d_.\\-/@:#',
  // A lowercase ending or a hyphen may follow: Polish inflects the name, German and Dutch compound it. The two
  // phone shortcuts are called by their names.
  '[\\p{Lu}\\d_]|\\.\\p{Ll}| (?:Focus|Unfocus)(?![\\p{L}\\d_])',
);
const SITE_RE = pattern(SOURCE.domain, '\\p{L}\\d_.\\-/@:', '[\\p{L}\\d\\-@]');
const DOMAIN_RE = pattern(SOURCE.domain, '\\p{L}\\d_.\\-', '[\\p{L}\\d\\-]');

let revision = 0;

const siteText = () => BRAND.site || BRAND.domain;
const fullName = () => (BRAND.legalForm ? `${BRAND.legalName} ${BRAND.legalForm}` : BRAND.legalName);

function text<T>(s: T): T {
  if (typeof s !== 'string') return s;
  const put = (re: RegExp, from: string, value: string) => {
    // A look for the value alone is far cheaper than the pattern, and most texts hold neither.
    if (value !== from && out.includes(from)) out = out.replace(re, (_, lead: string) => lead + value);
  };
  let out: string = s;
  put(NAME_RE, SOURCE.name, BRAND.name);
  // Bare words first: what is left of the domain then stands in addresses only.
  put(SITE_RE, SOURCE.domain, siteText());
  put(DOMAIN_RE, SOURCE.domain, BRAND.domain);
  return out as T;
}

function legal<T>(s: T): T {
  if (typeof s !== 'string') return s;
  let out: string = text(s);
  const put = (from: string, to: string) => {
    if (from && to && to !== from) out = out.split(from).join(to);
  };
  const full = fullName();
  if (BRAND.legalName === SOURCE.legalName && BRAND.legalForm) {
    // Only the form was added: a text that names it already keeps it once.
    out = out.split(full).join(SOURCE.legalName);
  }
  put(SOURCE.legalName, full);
  put(SOURCE.street, BRAND.address.street);
  put(SOURCE.postcode, BRAND.address.postcode);
  put(SOURCE.city, BRAND.address.city);
  return out as T;
}

function isLegalKey(key: unknown): boolean {
  return /^(?:site\.impressum\.|site\.privacy\.legal\.|v2\.legal\.|site\.footer\.location$)/.test(
    String(key ?? ''),
  );
}

function params(): BrandParams {
  const { street, postcode, city } = BRAND.address;
  const town = [postcode, city].filter(Boolean).join(' ');
  return {
    brand: BRAND.name,
    domain: BRAND.domain,
    site: siteText(),
    legalName: fullName(),
    legalForm: BRAND.legalForm || '',
    register: BRAND.register || '',
    address: [street, town].filter(Boolean).join(', '),
  };
}

const get = (): BrandRecord => ({ ...BRAND, address: { ...BRAND.address } });

const isRecord = (o: unknown): o is Record<string, unknown> =>
  typeof o === 'object' && o !== null && !Array.isArray(o);

function configure(o: unknown): BrandRecord {
  if (isRecord(o)) {
    const { address, ...rest } = o;
    Object.assign(BRAND, rest);
    if (isRecord(address)) Object.assign(BRAND.address, address);
    revision++;
  }
  return get();
}

export const brand: BrandLibrary = {
  text,
  legal,
  isLegalKey,
  params,
  get,
  configure,
  get revision() {
    return revision;
  },
  SOURCE,
  NAME_RE,
  DOMAIN_RE,
  SITE_RE,
};
globalThis.TOLVEK_BRAND = brand;
