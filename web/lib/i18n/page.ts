// Puts a page's own markup into the reader's language, and knows where its copies in other languages live.
import type { LanguageCode, TextValues } from '../globals.d.ts';
import { ownPath } from './own-path.ts';
import { isLanguage, now, t, tHtml, written } from './texts.ts';

/** Pages without copies: links to them keep their file name. */
const NOT_COPIED = new Set(['login', 'app']);

/** The language that the page's address names: "/de/about". English has no prefix. */
export function pathLanguage(): LanguageCode | undefined {
  const code = /^\/([a-z]{2})(?:\/|$)/.exec(globalThis.location?.pathname ?? '')?.[1];
  return isLanguage(code) && code !== 'en' ? code : undefined;
}

function alternates(): HTMLLinkElement[] {
  try {
    return [...document.head.querySelectorAll<HTMLLinkElement>('link[rel~="alternate"][hreflang]')];
  } catch {
    return [];
  }
}

export const hasCopies = (): boolean => alternates().some((l) => !['en', 'x-default'].includes(l.hreflang));

const samePage = (path: string) => path.replace(/\/index\.html$/, '/').replace(/\.html$/, '');

/** The address of this page in a language; nothing when it is the page itself or would leave the site. */
export function copyHref(lang: string): string | undefined {
  const links = alternates();
  const link =
    links.find((l) => l.hreflang === lang) ??
    (lang === 'en' ? links.find((l) => l.hreflang === 'x-default') : undefined);
  const path = link && ownPath(link);
  return path && samePage(path) !== samePage(location.pathname) ? path + location.hash : undefined;
}

export function goToCopy(lang: string): void {
  const href = copyHref(lang);
  if (!href) return;
  try {
    location.assign(href);
  } catch {
    // The page stays where it is.
  }
}

/** Links of a page that has copies point at the copies of its own language. */
export function localiseLinks(markup: string): string {
  if (!markup.includes('href="/') || !hasCopies()) return markup;
  const lang = pathLanguage();
  return markup.replace(/href="\/([a-z\d-]+)\.html([?#][^"]*)?"/g, (link, name: string, rest = '') =>
    NOT_COPIED.has(name) ? link : `href="${lang ? `/${lang}` : ''}/${name}${rest}"`,
  );
}

function json(text: string | null): Record<string, unknown> {
  try {
    const read: unknown = text ? JSON.parse(text) : undefined;
    return typeof read === 'object' && read !== null && !Array.isArray(read)
      ? (read as Record<string, unknown>)
      : {};
  } catch {
    return {};
  }
}

/** An element's own placeholder values, its days written out in the reader's locale. */
export function paramsOf(el: Element): TextValues | undefined {
  const [plain, dates] = [el.getAttribute('data-i18n-params'), el.getAttribute('data-i18n-dates')];
  if (plain === null && dates === null) return undefined;
  const values: Record<string, string | number> = {};
  for (const [name, value] of Object.entries(json(plain)))
    if (typeof value === 'string' || typeof value === 'number') values[name] = value;
  for (const [name, day] of Object.entries(json(dates))) {
    if (typeof day !== 'string' || !/^\d{4}-\d{2}-\d{2}$/.test(day)) continue;
    const noon = new Date(`${day}T12:00:00Z`);
    if (Number.isNaN(noon.getTime())) continue;
    // Noon, and for UTC: no reader's zone can show the day before or after.
    values[name] = noon.toLocaleDateString(now().locale, {
      day: 'numeric',
      month: 'long',
      year: 'numeric',
      timeZone: 'UTC',
    });
  }
  return values;
}

interface MarkupRule {
  createHTML(markup: string): string;
}
declare const trustedTypes: { createPolicy(name: string, rule: MarkupRule): MarkupRule } | undefined;

let rule: MarkupRule | undefined;

/** Catalogue markup, whose tags the build has checked and whose values are escaped. */
function putMarkup(el: Element, markup: string): void {
  const own: MarkupRule = { createHTML: (s) => s };
  rule ??= typeof trustedTypes === 'undefined' ? own : trustedTypes.createPolicy('tolvek-words', own);
  el.innerHTML = rule.createHTML(markup);
}

/** The English that stood in the page before anything was painted over it. */
const source = new WeakMap<Element, Map<string, string>>();

/**
 * Puts one text where it belongs. While the page is read in English its own markup is the source of every
 * text that the English catalogue lacks, so that is kept, and put back after another language.
 */
function paint(
  el: Element,
  what: string,
  key: string,
  get: () => string,
  put: (s: string) => void,
  text: () => string,
) {
  let kept = source.get(el);
  if (now().language === 'en' && !written('en', key)) {
    const was = kept?.get(what);
    if (was !== undefined && was !== get()) put(was);
    return;
  }
  if (!written('en', key) && !kept?.has(what)) {
    if (!kept) source.set(el, (kept = new Map()));
    kept.set(what, get());
  }
  put(text());
}

/** Repaints every marked element inside `root`, or of the whole page. */
export function applyTranslations(root?: ParentNode): void {
  if (typeof document === 'undefined') return;
  const scope = root ?? document;
  for (const el of scope.querySelectorAll('[data-i18n]')) {
    const key = el.getAttribute('data-i18n');
    if (!key) continue;
    if (el.hasAttribute('data-i18n-html'))
      paint(
        el,
        '<>',
        key,
        () => el.innerHTML,
        (s) => putMarkup(el, s),
        () => localiseLinks(tHtml(key, paramsOf(el))),
      );
    else
      paint(
        el,
        '',
        key,
        () => el.textContent ?? '',
        (s) => {
          if (el.textContent !== s) el.textContent = s;
        },
        () => t(key, paramsOf(el)),
      );
  }
  for (const el of scope.querySelectorAll('[data-i18n-attr]')) {
    for (const pair of (el.getAttribute('data-i18n-attr') ?? '').split(';')) {
      const [name, key, more] = pair.split(':').map((s) => s.trim());
      if (!name || !key || more !== undefined) continue;
      paint(
        el,
        name,
        key,
        () => el.getAttribute(name) ?? '',
        (s) => el.setAttribute(name, s),
        () => t(key),
      );
    }
  }
  document.documentElement.lang = now().language;
}
