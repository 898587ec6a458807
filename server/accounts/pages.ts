// The few small pages that a link in a mail opens. They need nothing but themselves.
import type { Services } from '../base/services.ts';
import type { Language } from '../base/words.ts';

const escaped = (text: string) => text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);

const STYLE = `
:root { color-scheme: light dark; font: 1.0625rem/1.6 system-ui, sans-serif }
body { margin: 0; min-height: 100vh; display: grid; place-items: center }
main { max-width: 26rem; padding: 2rem; text-align: center }
h1 { font-size: 1.5rem; line-height: 1.3 }`;

export function page({ words, site }: Services, language: Language, name: 'confirmed' | 'expired'): Response {
  const say = (key: 'T' | 'B') => escaped(words.say(language, `v2.server.page.${name}${key}`));
  const markup = `<!doctype html>
<html lang="${language}">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>${say('T')}</title>
<style>${STYLE}</style>
<main>
<h1>${say('T')}</h1>
<p>${say('B')}</p>
<p><a href="${escaped(site)}/app">${escaped(words.say(language, 'v2.server.page.open'))}</a></p>
</main>
</html>`;
  return new Response(markup, {
    headers: {
      'Content-Type': 'text/html; charset=utf-8',
      'Cache-Control': 'no-store',
      'Referrer-Policy': 'no-referrer',
      'Content-Security-Policy': "default-src 'none'; style-src 'unsafe-inline'; frame-ancestors 'none'",
    },
  });
}
