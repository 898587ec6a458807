// Takes the picture of Now that stands on the front page: the demonstration's first screen as the application draws it,
// without its scripts, in each language. They are kept beside the page, for building needs no browser. Run it after Now has changed its looks.
import { writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { chromium } from 'playwright-core';
import { readSettings } from '../server/base/settings.ts';
import { startServer } from '../server/main.ts';
import { build } from './build.ts';

const SIZE = { width: 1200, height: 700 };
/** A Tuesday, shortly before the work that has its hour. */
const MOMENT = new Date('2026-10-06T13:40:00+02:00');
const folder = resolve(import.meta.dirname, '../web');

await build();
const server = await startServer(
  readSettings(['--port=0', '--data=:memory:', '--test=on', '--weather=off'], {}),
);
const browser = await chromium.launch({ executablePath: process.env['CHROMIUM'] || '/usr/bin/chromium' });
const LANGUAGES = {
  en: 'en-GB',
  de: 'de-DE',
  fr: 'fr-FR',
  es: 'es-ES',
  it: 'it-IT',
  nl: 'nl-NL',
  pl: 'pl-PL',
};

async function capture(lang: string, locale: string): Promise<string> {
  const context = await browser.newContext({
    baseURL: server.url,
    viewport: SIZE,
    locale,
    timezoneId: 'Europe/Berlin',
    reducedMotion: 'reduce',
    serviceWorkers: 'block',
  });
  await context.addCookies([{ name: 'tolvek_locale', value: lang, url: server.url }]);
  await context.clock.install({ time: MOMENT });
  const page = await context.newPage();
  await page.goto('/demo');
  await page.locator('script[data-rest]').waitFor({ state: 'detached' });
  await context.clock.runFor(5000);
  await page.locator('#nowreason').waitFor();
  const taken = await page.evaluate(() => {
    for (const each of document.querySelectorAll(
      'script, meta:not([charset]), link:not([rel=stylesheet]), .demobar, .skiplink, #toast, #overlays, body [hidden]',
    ))
      each.remove();
    for (const each of document.querySelectorAll('*'))
      for (const { name } of [...each.attributes])
        if (
          /^(?:data-(?:click|input|change|i18n|args)|tabindex|href$)/.test(name) &&
          each.localName !== 'link'
        )
          each.removeAttribute(name);
    return document.documentElement.outerHTML;
  });
  await context.close();
  return taken
    .replace(/\?v=\w+"/g, '"')
    .replace(/<!--.*?-->/gs, '')
    .replace('<head>', '<head>\n<meta name="robots" content="noindex">')
    .replace(/\n\s*\n+/g, '\n');
}

for (const [lang, locale] of Object.entries(LANGUAGES)) {
  const clean = await capture(lang, locale);
  if (!clean.includes(`lang="${lang}"`)) throw new Error(`Now did not open in ${locale}`);
  writeFileSync(join(folder, `now-${lang}.html`), `<!doctype html>\n${clean}\n`);
  console.log(`${lang} ${(clean.length / 1024).toFixed(0)} KB`);
}
await browser.close();
await server.stop();
process.exit();
