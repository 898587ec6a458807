// Mails: as text files in the data folder, where somebody at home can read them, or through a mail server.
import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Clock } from './clock.ts';
import type { Settings } from './settings.ts';
import { sendBySmtp } from './smtp.ts';

export type Mail = { to: string; subject: string; text: string };

export type Mails = {
  /** What was sent, while things are tried. */
  sent: (Mail & { at: number })[];
  /** They leave this machine, or are tried. Else whoever runs the server finds them in its folder. */
  posted: boolean;
  /** False when the mail service did not take it. */
  send: (mail: Mail) => Promise<boolean>;
};

export function openMails({ data, mail: server, test }: Settings, clock: Clock): Mails {
  const sent: Mails['sent'] = [];
  let count = 0;

  async function write({ to, subject, text }: Mail, at: Date): Promise<void> {
    const folder = join(data, 'mail');
    await mkdir(folder, { recursive: true, mode: 0o700 });
    const file = join(folder, `${at.toISOString().replace(/[:.]/g, '-')}-${++count}.txt`);
    await writeFile(file, `To: ${to}\nSubject: ${subject}\n\n${text}\n`, { mode: 0o600 });
  }

  return {
    sent,
    posted: server !== 'folder' || test,
    async send(mail) {
      const at = new Date(clock.now());
      if (test) sent.push({ ...mail, at: at.getTime() });
      try {
        if (server !== 'folder') await sendBySmtp(server, mail, at);
        else if (data !== ':memory:') await write(mail, at);
        return true;
      } catch (fault) {
        console.error('A mail was not sent:', fault);
        return false;
      }
    },
  };
}
