// Takes mails apart, in a thread of its own: anybody can send one, and build it so that it takes long.
import { parentPort } from 'node:worker_threads';
import PostalMime from 'postal-mime';
import { shownText, wordsOf } from './mail-text.ts';

/** What counts of a mail. */
export type ReadMail = { text: string; cal: string[] };

const MOST_CALENDARS = 5;
const MOST_CALENDAR = 200 * 1024;
const LIMITS = { maxNestingDepth: 30, maxHeadersSize: 512 * 1024, maxPartCount: 500 };

async function readMail(mail: Uint8Array): Promise<ReadMail> {
  const { subject = '', text = '', html = '', attachments } = await PostalMime.parse(mail, LIMITS);
  const cal = new Set<string>();
  for (const { mimeType, filename, content } of attachments) {
    if (!/^(?:text\/calendar|application\/ics)$/.test(mimeType) && !/\.ics$/i.test(filename ?? '')) continue;
    const said = typeof content === 'string' ? content : new TextDecoder().decode(content);
    // The same invitation mostly comes twice: to be shown, and to be saved.
    const calendar = said.replace(/\r\n?/g, '\n').trim();
    if (calendar.length <= MOST_CALENDAR && /BEGIN:VCALENDAR/i.test(calendar) && cal.size < MOST_CALENDARS)
      cal.add(calendar);
  }
  return { text: wordsOf(subject, text.trim() ? text : shownText(html)), cal: [...cal] };
}

parentPort?.on('message', async ({ calls }: { calls: Uint8Array[] }) => {
  for (const mail of calls) {
    const read = await readMail(mail).catch(() => ({ error: 'unread' }));
    parentPort?.postMessage(JSON.stringify(read));
  }
});
parentPort?.postMessage('ready');
