// Parts of public pages that are more than words: lists drawn from the list of pages, the status board, the harbour.
import { type Remover, STORED_KEYS } from '../web/app/core/keys.ts';
import { type Page, SHELVES } from '../web/pages/list.ts';
import { type Drawn, escaped, inline, type PageText, standing } from './page-text.ts';

/**
 * Handed on whole to inline, which is why it extends Drawn instead of holding one.
 */
interface Around extends Drawn {
  pages: readonly Page[];
  textOf(page: Page): PageText;
  contact: string;
  page: Page;
}

/**
 * The keys go into the page as data-c and the names are put through say. The rows stand in this
 * order.
 */
const ROWS = {
  site: 'Website',
  app: 'App and sign-in',
  sync: 'Sync between devices',
  ai: 'Tell Tolvek and planning',
  photos: 'Reading photos',
  mail: 'Email',
};

const DEVICES = {
  windows: 'Windows',
  mac: 'Mac',
  linux: 'Linux',
  android: 'Android',
  ios: 'iPhone and iPad',
};

/** What is kept in a browser, by what removes it. */
const KEPT: Record<Remover, string> = {
  signIn: 'Who is signed in. It goes when you sign out:',
  account: 'Your plan and what belongs to it. It goes when you sign out, or when somebody else signs in:',
  device: 'Settings of this device. They go when you clear it:',
  nothing:
    'Choices and notes without anything about you. They stay until you clear this site in your browser:',
};

/**
 * Gives back functions, not text: a part is drawn only when it is called, so a page without a
 * table of contents never has its headings searched.
 */
export function partsOf(around: Around): Drawn['parts'] {
  const { say, to, facts, pages, textOf, contact, page } = around;
  // Escapes after say, so that a sign such as & in the translated words comes out as text as well.
  const said = (english: string) => escaped(say(english));
  return {
    /** Every article by its shelf, with its lead. */
    articles: () =>
      Object.entries(SHELVES)
        .map(([shelf, title]) => {
          // A page whose shelf is not in SHELVES, or that has none, appears in no list.
          const own = pages.filter((each) => each.shelf === shelf);
          const items = own.map((each) => {
            // This title is the article's and hides the shelf's title inside the callback; the
            // heading below uses the shelf's again.
            const { title, lead } = textOf(each);
            return `<li><a href="${to(`/${each.name}`)}">${said(title)}</a><p>${inline(lead, around)}</p></li>`;
          });
          // A shelf without articles leaves out its heading too.
          return own.length
            ? `<section id="${shelf}"><h2>${said(title)}</h2><ul class="shelf">${items.join('\n')}</ul></section>`
            : '';
        })
        .join('\n'),

    contact: () => `<p><a href="mailto:${escaped(contact)}">${escaped(contact)}</a></p>`,

    // Hidden from screen readers, as it is only a picture. {{showcase}} leaves here unfilled.
    harbour: () =>
      '<div class="harbour harbour--hero harbour--stitch" data-surface="harbour" data-sky="day" data-weather="clear" data-season="return" data-built="5" data-lights="13" data-reach="5" aria-hidden="true">{{showcase}}</div>',

    /** The page's own sections. */
    contents: () => {
      // Finds headings of two or more # that end in an id; a heading without one is left out, as
      // there would be nothing to link to. '## Your data {#data}' gives the marks '##', the text
      // 'Your data' and the id 'data'. The facts go in first, so the links say what the headings
      // say.
      const heads = [...standing(textOf(page).body, facts).matchAll(/^(##+) (.+?) \{#([\w-]+)\}$/gm)];
      // The list is flat: only the class top tells a ## heading from the deeper ones.
      const links = heads.map(
        ([, marks, text = '', id]) =>
          `<li${marks === '##' ? ' class="top"' : ''}><a href="#${id}">${said(text)}</a></li>`,
      );
      // The button is a plain link to the list, so it leads there without a script as well.
      return `<nav id="toc" aria-labelledby="tocToggle"><a id="tocToggle" class="btn btn--secondary btn--small" href="#tocList">${said('Contents')}</a><ul id="tocList">${links.join('\n')}</ul></nav>`;
    },

    /** The buttons that choose a device. Without scripts all of them stand one under the other. */
    devices: () => {
      const buttons = Object.entries(DEVICES).map(
        ([id, name]) => `<button class="chip vpick-b" type="button" data-pick="${id}">${said(name)}</button>`,
      );
      // Starts hidden, since the buttons do nothing until a script runs.
      return `<div id="vpick" class="chips" role="group" aria-label="${said('Choose your device')}" hidden>${buttons.join('\n')}</div>`;
    },

    /** Each key that the application keeps: from the list that clears them, so none can be missing. */
    stored: () =>
      Object.entries(KEPT)
        .map(([goes, what]) => {
          // Compares with the remover's name from KEPT. The type of KEPT demands a sentence for
          // every Remover, so a new kind does not compile until it is described there.
          const keys = Object.entries(STORED_KEYS)
            .filter(([, key]) => key.goes === goes)
            .map(([key]) => `<code translate="no">${key}</code>`);
          return `<p>${said(what)} ${keys.join(', ')}</p>`;
        })
        .join('\n'),

    // Draws only the frame: no state is known here, so the words beside the rows are empty and the
    // history is hidden. The ids and data-c are what a script can find the places by; renaming one
    // here means renaming it there.
    status: () => {
      const rows = Object.entries(ROWS).map(
        ([id, name]) =>
          `<li class="strow" data-c="${id}"><span>${said(name)}</span><span class="stword"></span></li>`,
      );
      // With role status, a screen reader reads out the new text when 'Checking' is replaced.
      return `<p id="stnow" class="stnow" role="status"><span id="stnowtext">${said('Checking')}</span></p>
<p id="stat" class="aside"></p>
<noscript><p>${said('What is shown here is asked for by a script. This page itself was served, so the website is up.')}</p></noscript>
<section><h2>${said('Right now')}</h2><ul class="strows">${rows.join('\n')}</ul></section>
<section id="sthistory" hidden><h2>${said('The last 90 days')}</h2><p id="stup"></p>
<div id="stbars" role="img"></div><p class="stlegend" aria-hidden="true"><span>${said('90 days ago')}</span><span>${said('Today')}</span></p><p id="stsince" class="aside"></p>
<h2>${said('Incidents')}</h2><ul id="stinc"></ul></section>
<p id="stnone" class="aside"></p>
<p class="aside">${said('Times are shown in your time zone.')}</p>`;
    },
  };
}
