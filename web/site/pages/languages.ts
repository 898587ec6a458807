// The languages in which a page exists: a menu of them, and one line that offers the reader's own. The page's head
// names its copies and what to ask in each, so that no catalogue is ever loaded here.
import { langName, t } from '../../app/base/words.ts';
import { ownPath } from '../../lib/i18n/own-path.ts';
import { fitHeader } from './header.ts';

const OFFER_NO = 'tolvek.langOffer.no';

interface Copy {
  lang: string;
  href: string;
  words: DOMStringMap;
}

function copies(): Copy[] {
  const links = document.querySelectorAll<HTMLLinkElement>('link[rel="alternate"][hreflang]');
  return [...links].flatMap((link) => {
    const href = ownPath(link);
    return href && link.hreflang !== 'x-default' ? [{ lang: link.hreflang, href, words: link.dataset }] : [];
  });
}

/** One that is offered and exists here. */
const offered = (): Copy[] => copies().filter(({ lang }) => globalThis.I18N?.isOffered(lang));

function choose({ lang, href }: Copy): void {
  const library = globalThis.I18N;
  if (!library) return;
  // The page is about to be left: its copy has its words in it, so there is nothing to fetch here.
  if (!library.has(lang)) library.register(lang, {});
  void library.choose(lang).then(() => location.assign(href + location.hash));
}

function declined(): string[] {
  try {
    const kept: unknown = JSON.parse(localStorage.getItem(OFFER_NO) ?? '[]');
    return Array.isArray(kept) ? kept.filter((lang) => typeof lang === 'string') : [];
  } catch {
    return [];
  }
}

function buildMenu(into: Element): void {
  into.querySelector('.langsel')?.remove();
  const all = offered();
  const library = globalThis.I18N;
  if (!library?.switcherOn() || all.length < 2) return;
  const here = document.documentElement.lang;
  const wrap = document.createElement('div');
  wrap.className = 'langsel';
  const button = document.createElement('button');
  button.type = 'button';
  button.className = 'langbtn';
  button.textContent = here.toUpperCase();
  button.ariaLabel = `${t('settings.language')}: ${here.toUpperCase()}`;
  const list = document.createElement('div');
  list.className = 'langmenu';
  const show = (on: boolean) => {
    list.hidden = !on;
    button.ariaExpanded = String(on);
  };
  for (const copy of all) {
    const option = document.createElement('button');
    option.type = 'button';
    option.className = copy.lang === here ? 'langopt active' : 'langopt';
    option.ariaPressed = String(copy.lang === here);
    const name = langName(copy.lang as 'en');
    const own = library.getLanguages().find(({ code }) => code === copy.lang)?.name ?? name;
    option.textContent = name;
    if (own !== name)
      option.append(Object.assign(document.createElement('small'), { lang: copy.lang, textContent: own }));
    option.addEventListener('click', () => {
      show(false);
      if (copy.lang !== here) choose(copy);
    });
    list.append(option);
  }
  show(false);
  button.addEventListener('click', () => show(list.hidden === true));
  document.addEventListener('click', ({ target }) => {
    if (!wrap.contains(target as Node)) show(false);
  });
  wrap.addEventListener('keydown', (event) => {
    if (event.key !== 'Escape' || list.hidden) return;
    event.stopPropagation();
    show(false);
    button.focus();
  });
  wrap.append(button, list);
  into.prepend(wrap);
}

const buildMenus = (): void => {
  for (const place of document.querySelectorAll('.siteacts, .menu-acts')) buildMenu(place);
  fitHeader();
};

/** The copy to offer: the browser's languages decide, and the country only where none of them is one of ours. */
async function offerFor(): Promise<Copy | undefined> {
  const library = globalThis.I18N;
  if (document.documentElement.lang !== 'en' || !library || library.isManual()) return undefined;
  const fits = (lang: string) =>
    declined().includes(lang) ? undefined : offered().find((copy) => copy.lang === lang && lang !== 'en');
  for (const tag of navigator.languages) {
    const lang = tag.split('-')[0]?.toLowerCase() ?? '';
    if (lang === 'en' || library.isOffered(lang)) return fits(lang);
  }
  return fits((await library.countryLang()) ?? '');
}

function drawOffer(copy: Copy): void {
  const { lang, href, words } = copy;
  if (document.querySelector('.langoffer')) return;
  const line = document.createElement('section');
  line.className = 'langoffer';
  line.lang = lang;
  line.ariaLabel = words['ask'] ?? '';
  const ask = document.createElement('span');
  ask.textContent = words['ask'] ?? '';
  const go = document.createElement('a');
  go.className = 'btn btn--tertiary btn--small langoffer-go';
  go.href = href + location.hash;
  go.textContent = words['go'] ?? '';
  // A yes is a choice: the next page, too, is in that language, and nobody asks again.
  go.addEventListener('click', (event) => {
    if (event.ctrlKey || event.metaKey || event.shiftKey) return;
    event.preventDefault();
    choose(copy);
  });
  const no = document.createElement('button');
  no.type = 'button';
  no.className = 'btn btn--tertiary btn--small langoffer-no';
  no.textContent = words['no'] ?? '';
  no.addEventListener('click', () => {
    try {
      localStorage.setItem(OFFER_NO, JSON.stringify([...new Set([...declined(), lang])]));
    } catch {
      // Asked again on the next page.
    }
    line.remove();
  });
  line.append(ask, go, no);
  document.querySelector('header')?.after(line);
}

export function startLanguages(): void {
  // A page without copies stays in the language it is written in.
  if (!globalThis.I18N || copies().length < 2) return;
  globalThis.I18N.onChange(buildMenus);
  void globalThis.I18N.init().then(async () => {
    buildMenus();
    const copy = await offerFor();
    if (copy) drawOffer(copy);
  });
}
