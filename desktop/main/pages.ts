// The program's own pages: each reads its data, shows it, and sends back what was pressed.
import { pathToFileURL } from 'node:url';
import type { HostWindow, Sender } from '../host.ts';
import { own } from '../lib/plain.ts';
import { isOwnPage } from '../lib/urls.ts';
import type { Acts, PageName, Program } from './program.ts';

/**
 * keys('alarmStop offRetry') gives 'v2.desktop.alarmStop' and 'v2.desktop.offRetry'; words from
 * elsewhere, such as 'v2.length.h', have to be written out in full.
 */
const keys = (names: string) => names.split(' ').map((name) => `v2.desktop.${name}`);

const PAGE_KEYS: Readonly<Record<PageName, readonly string[]>> = {
  alarm: keys('alarmTitle alarmStop alarmSnooze'),
  offline: keys('offTitle offBody offRetry'),
  picker: keys(
    'pickTitle pickNote2 pickNone pickAdd pickName pickSave pickCancel pickBrowse pickSearch pickOpen pickInstalled pickChosen pickLoading',
  ),
  widget: [
    ...keys(
      'wFocusOn wFocus wEnds wToday wNext wNothing open wAdd wCounting wLights wSail wDay wDayEmpty wNow wMore',
    ),
    'v2.length.h',
    'v2.length.hm',
    'v2.length.m',
  ],
};

interface Page {
  data: Record<string, unknown>;
  acts: Acts;
}

export const pagesAt = (folder: string): string => pathToFileURL(folder).href;

export function pages(p: Program) {
  const open = new Map<number, Page>();
  const folder = pagesAt(p.host.folders.pages);
  // Both must fit: the address lies under the pages folder and the window has a record. A window
  // that has moved on to the application keeps its record, but gets undefined here.
  const pageOf = ({ address, window }: Sender) => (isOwnPage(address, folder) ? open.get(window) : undefined);

  p.host.serve('page:data', (from) => pageOf(from)?.data ?? null);
  p.host.serve('page:act', async (from, name, given) => {
    const act = own(pageOf(from)?.acts, String(name));
    return act ? await act(given) : false;
  });

  return {
    openPage(window: HostWindow, name: PageName, data: object, acts: Acts): void {
      const strings = Object.fromEntries(PAGE_KEYS[name].map((key) => [key, p.tr(key)]));
      // The record is laid down before the load, since the page asks for it with page:data.
      // Opening another page in the same window replaces it, acts included.
      open.set(window.id, { data: { lang: p.lang(), strings, ...data }, acts });
      window.load(`${folder}/${name}.html`);
    },
    pushPage(window: HostWindow, channel: string, data: object): void {
      const page = open.get(window.id);
      // The keys come from the strings that openPage stored, so no page name is needed, and each
      // is translated anew in case the language has changed.
      const strings = Object.fromEntries(
        Object.keys(page?.data['strings'] ?? {}).map((key) => [key, p.tr(key)]),
      );
      const fresh = { lang: p.lang(), strings, ...data };
      // Merged into the kept record, so a page that asks again gets the pushed values beside the
      // older ones: the picker pushes its lists and `chosen` stays.
      if (page) Object.assign(page.data, fresh);
      window.send(channel, fresh);
    },
  } satisfies Partial<Program>;
}
