// Mails: as text files in the data folder, where somebody at home can read them, or through a mail server:
// `smtps://name:password@mail.example.org`, or `smtp://…`, which is encrypted as soon as the server offers it. `?from=`
// names the sender; else it is the name signed in with.
import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { domainToASCII } from 'node:url';
import { createTransport } from 'nodemailer';
import type { Clock } from './clock.ts';
import type { Settings } from './settings.ts';

export type Mail = { to: string; subject: string; text: string };

export type Mails = {
  /** What was sent, while things are tried. */
  sent: (Mail & { at: number })[];
  /** They leave this machine, or are tried. Else whoever runs the server finds them in its folder. */
  posted: boolean;
  /** False when the mail service did not take it. */
  send: (mail: Mail) => Promise<boolean>;
};

const WAIT_MS = 15_000;

/** The address with its domain as mail servers write it; nothing in it may end the command it stands in. */
function mailbox(address: string): string {
  const [, name, domain = ''] = /^([!-;=?-~]+)@([^@]+)$/.exec(address) ?? [];
  const plain = domainToASCII(domain);
  if (!name || !plain) throw new Error('An address that this mail server cannot take');
  return `${name}@${plain}`;
}

export async function sendBySmtp(server: string, { to, subject, text }: Mail, at: Date): Promise<void> {
  const url = new URL(server);
  const secure = url.protocol === 'smtps:';
  const host = url.hostname.replace(/^\[|\]$/g, '');
  const [user = '', pass = ''] = [url.username, url.password].map(decodeURIComponent);
  const envelope = {
    from: mailbox(url.searchParams.get('from') ?? (user.includes('@') ? user : `tolvek@${host}`)),
    to: mailbox(to),
  };
  const post = createTransport({
    host,
    port: Number(url.port) || (secure ? 465 : 587),
    secure,
    name: 'tolvek',
    // A password is never said in the clear.
    ...(pass && { auth: { user, pass }, requireTLS: !secure }),
    connectionTimeout: WAIT_MS,
    greetingTimeout: WAIT_MS,
    socketTimeout: WAIT_MS,
    disableFileAccess: true,
    disableUrlAccess: true,
  });
  try {
    await post.sendMail({
      envelope,
      from: { name: '', address: envelope.from },
      to: { name: '', address: envelope.to },
      subject: subject.replace(/\s+/g, ' '),
      text: text.replace(/\r?\n/g, '\r\n'),
      textEncoding: 'base64',
      date: at,
      headers: { 'Auto-Submitted': 'auto-generated' },
    });
  } catch (fault) {
    // What the server says may repeat the address: only its number goes on.
    const { responseCode, code } = fault as { responseCode?: number; code?: string };
    throw new Error(`The mail server did not take it (${responseCode ?? code ?? 'no answer'})`);
  } finally {
    post.close();
  }
}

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
