// Mails: as text files in the data folder, where somebody at home can read them, or through a mail server.
import { mkdirSync } from 'node:fs';
import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Clock } from './clock.ts';
import type { Settings } from './settings.ts';

export type Mail = { to: string; subject: string; text: string };

export type Mails = {
  /** What was sent, while things are tried. */
  sent: (Mail & { at: number })[];
  /** False when the mail service did not take it. */
  send: (mail: Mail) => Promise<boolean>;
};

export function openMails(settings: Settings, clock: Clock): Mails {
  const sent: Mails['sent'] = [];
  const folder = settings.data === ':memory:' ? null : join(settings.data, 'mail');
  let count = 0;
  return {
    sent,
    async send(mail) {
      const at = clock.now();
      if (settings.test) sent.push({ ...mail, at });
      if (!folder) return true;
      const name = `${new Date(at).toISOString().replace(/[:.]/g, '-')}-${++count}.txt`;
      try {
        mkdirSync(folder, { recursive: true, mode: 0o700 });
        await writeFile(join(folder, name), `To: ${mail.to}\nSubject: ${mail.subject}\n\n${mail.text}\n`, {
          mode: 0o600,
        });
        return true;
      } catch (fault) {
        console.error('A mail could not be written:', fault);
        return false;
      }
    },
  };
}
