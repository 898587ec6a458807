// Hands a mail to a mail server: `smtps://name:password@mail.example.org`, or `smtp://…`, which is encrypted as
// soon as the server offers it. `?from=` names the sender; else it is the name signed in with.
import { randomUUID } from 'node:crypto';
import { connect as connectPlain, isIP, type Socket } from 'node:net';
import { connect as connectSealed } from 'node:tls';
import { domainToASCII } from 'node:url';
import type { Mail } from './mails.ts';

const WAIT_MS = 15_000;
const LINE = '\r\n';

const base64 = (text: string) => Buffer.from(text).toString('base64');
/** Words in a header that are not plain Latin travel encoded, in pieces of at most 75 characters. */
const encoded = (text: string) =>
  /^[\x20-\x7e]*$/.test(text)
    ? text
    : (text.match(/.{1,14}/gsu) ?? []).map((piece) => `=?UTF-8?B?${base64(piece)}?=`).join(`${LINE} `);

/** The address with its domain as mail servers write it; nothing in it may end the command it stands in. */
function mailbox(address: string): string {
  const [, name, domain = ''] = /^([!-;=?-~]+)@([^@]+)$/.exec(address) ?? [];
  const plain = domainToASCII(domain);
  if (!name || !plain) throw new Error('An address that this mail server cannot take');
  return `${name}@${plain}`;
}

export function asMessage({ to, subject, text }: Mail, from: string, at: Date): string {
  const body = base64(text.replace(/\r?\n/g, LINE)).match(/.{1,76}/g) ?? [];
  return [
    `From: ${from}`,
    `To: ${to}`,
    `Subject: ${encoded(subject.replace(/\s+/g, ' '))}`,
    `Date: ${at.toUTCString().replace('GMT', '+0000')}`,
    `Message-ID: <${randomUUID()}@${from.split('@')[1]}>`,
    'Auto-Submitted: auto-generated',
    'MIME-Version: 1.0',
    'Content-Type: text/plain; charset=utf-8',
    'Content-Transfer-Encoding: base64',
    '',
    ...body,
  ].join(LINE);
}

/** A certificate is asked for by name; an address in numbers has none. */
const named = (host: string) => (isIP(host) ? {} : { servername: host });

class Talk {
  private said = '';
  private wake = () => {};
  private fault: Error | null = null;

  constructor(private socket: Socket) {
    this.listen();
  }

  private listen(): void {
    const fail = (fault: Error) => {
      this.fault ??= fault;
      this.wake();
    };
    this.socket.setTimeout(WAIT_MS, () => fail(new Error('The mail server does not answer')));
    this.socket.on('error', fail).on('close', () => fail(new Error('The mail server hung up')));
    this.socket.setEncoding('utf8').on('data', (text) => {
      this.said += text;
      this.wake();
    });
  }

  /** Waits for an answer that begins with one of these digits. */
  async hear(expected: string): Promise<string> {
    for (;;) {
      const [whole] = /^(?:\d{3}-.*\r?\n)*\d{3}(?: .*)?\r?\n/.exec(this.said) ?? [];
      if (whole) {
        this.said = this.said.slice(whole.length);
        // What the server says may repeat the address: only its number goes on.
        if (!whole.startsWith(expected)) throw new Error(`The mail server answered ${whole.slice(0, 3)}`);
        return whole;
      }
      if (this.fault) throw this.fault;
      await new Promise<void>((wake) => {
        this.wake = wake;
      });
    }
  }

  say(line: string, expected: string): Promise<string> {
    this.socket.write(line + LINE);
    return this.hear(expected);
  }

  async seal(host: string): Promise<void> {
    for (const event of ['data', 'error', 'close', 'timeout']) this.socket.removeAllListeners(event);
    this.said = '';
    this.socket = connectSealed({ socket: this.socket, ...named(host) });
    this.listen();
  }

  end(): void {
    this.socket.end(`QUIT${LINE}`);
  }
}

export async function sendBySmtp(server: string, mail: Mail, at: Date): Promise<void> {
  const url = new URL(server);
  const sealed = url.protocol === 'smtps:';
  const host = url.hostname.replace(/^\[|\]$/g, '');
  const port = Number(url.port) || (sealed ? 465 : 587);
  const [name, password] = [url.username, url.password].map(decodeURIComponent);
  const from = mailbox(url.searchParams.get('from') ?? (name!.includes('@') ? name! : `tolvek@${host}`));
  const to = mailbox(mail.to);
  const talk = new Talk(
    sealed ? connectSealed({ host, port, ...named(host) }) : connectPlain({ host, port }),
  );
  try {
    await talk.hear('2');
    let offers = await talk.say('EHLO tolvek', '2');
    if (!sealed && /STARTTLS/i.test(offers)) {
      await talk.say('STARTTLS', '2');
      await talk.seal(host);
      offers = await talk.say('EHLO tolvek', '2');
    } else if (!sealed && password) throw new Error('The mail server offers no encryption for the password');
    if (password) await talk.say(`AUTH PLAIN ${base64(`\0${name}\0${password}`)}`, '2');
    await talk.say(`MAIL FROM:<${from}>`, '2');
    await talk.say(`RCPT TO:<${to}>`, '2');
    await talk.say('DATA', '3');
    await talk.say(`${asMessage({ ...mail, to }, from, at)}${LINE}.`, '2');
  } finally {
    talk.end();
  }
}
