// The few pages that need nothing but themselves: what a link in a mail opens, and what stands in place of a closed site.

export const escaped = (text: string) => text.replace(/[&<>"']/g, (sign) => ENTITIES[sign] as string);
const ENTITIES: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
};

/** The look's own colours and faces, written out: no stylesheet can be asked for here. */
const STYLE = `
@font-face { font-family: Title; src: url(/fonts/title.woff2) format("woff2"); font-weight: 200 800; font-display: swap }
@font-face { font-family: Text; src: url(/fonts/text.woff2) format("woff2"); font-weight: 200 800; font-display: swap }
:root { color-scheme: light dark; --ground: #f8fafc; --ink: #14293a; --soft: #33495a; --well: #edf1f5; --link: #1f5675 }
@media (prefers-color-scheme: dark) {
  :root { --ground: #151a26; --ink: #eef1f5; --soft: #cbd2da; --well: #2e3442; --link: #a9d1e8 }
}
body { margin: 0; min-height: 100vh; display: grid; place-items: center; background: var(--ground); color: var(--soft);
  font: 1.0625rem/1.6 Text, system-ui, sans-serif }
main { max-width: 26rem; padding: 2rem; text-align: center; overflow-wrap: anywhere }
svg { width: 3.5rem; height: 3.5rem; color: var(--ink) }
h1 { margin: 1rem 0; color: var(--ink); font: 600 1.75rem/1.2 Title, system-ui, sans-serif }
.note { padding: 1rem; border-radius: 14px; background: var(--well); color: var(--ink); white-space: pre-line }
a { color: var(--link) }`;

const SAIL =
  '<svg viewBox="0 0 64 64" fill="currentColor" aria-hidden="true"><path d="M30 6v36H12Q26 26 30 6ZM34 14q14 12 16 28H34ZM8 47h48q-4 10-12 10H20Q12 57 8 47Z"/></svg>';

export interface SmallPage {
  language: string;
  title: string;
  /** Somebody's own words about it. */
  note?: string;
  text: string;
  link?: { to: string; text: string };
  /** Markup that follows, such as a form. */
  more?: string;
}

export function smallPage({ language, title, note, text, link, more = '' }: SmallPage): string {
  return `<!doctype html>
<html lang="${language}">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<meta name="robots" content="noindex">
<meta name="theme-color" content="#f8fafc" media="(prefers-color-scheme: light)">
<meta name="theme-color" content="#151a26" media="(prefers-color-scheme: dark)">
<title>${escaped(title)}</title>
<style>${STYLE}</style>
<main>
${SAIL}
<h1>${escaped(title)}</h1>
${note ? `<p class="note">${escaped(note)}</p>` : ''}
<p>${escaped(text)}</p>
${link ? `<p><a href="${escaped(link.to)}">${escaped(link.text)}</a></p>` : ''}
${more}
</main>
</html>`;
}

export const SMALL_PAGE_HEADERS = {
  'Content-Type': 'text/html; charset=utf-8',
  'Cache-Control': 'no-store',
  'Referrer-Policy': 'no-referrer',
  'Content-Security-Policy':
    "default-src 'none'; style-src 'unsafe-inline'; font-src 'self'; frame-ancestors 'none'",
};
