// The mail server for the addresses that people send tasks to. It takes mail for those and no other, and never writes any
// itself: whoever sends to an address that isn't there hears it from their own provider.
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { SMTPServer, type SMTPServerDataStream, type SMTPServerSession } from 'smtp-server';
import { Refusal } from '../base/refusal.ts';
import type { Services } from '../base/services.ts';
import { BadSetting } from '../base/settings.ts';
import { Threads } from '../base/thread.ts';
import { ownCertificate } from './certificate.ts';
import { accountOfAddress } from './keys.ts';
import type { ReadMail } from './mail-worker.ts';
import { keepLines } from './waiting.ts';

const MB = 1024 * 1024;
/** What providers let through. */
const MOST_BYTES = 25 * MB;
/** Words and invitations stand before whatever is attached: the rest is let go as it comes. */
const READ_BYTES = 4 * MB;
const MOST_READ_MS = 10_000;
const MOST_AT_ONCE = 30;
const MOST_RECIPIENTS = 10;
const SILENT_MS = 30_000;

export type MailIn = { port: number; stop(): Promise<void> };

class Said extends Error {
  constructor(
    readonly responseCode: number,
    message: string,
  ) {
    super(message);
  }
}

const unknown = () => new Said(550, 'There is no such address here');
const later = () => new Said(451, 'Not now, try again later');

async function beginningOf(stream: SMTPServerDataStream): Promise<Buffer> {
  const parts: Buffer[] = [];
  let size = 0;
  for await (const part of stream as AsyncIterable<Buffer>) {
    if (size < READ_BYTES) parts.push(part);
    size += part.length;
  }
  return Buffer.concat(parts).subarray(0, READ_BYTES);
}

/** Null when no domain is set. */
export async function startMailIn(services: Services): Promise<MailIn | null> {
  const { settings, limits } = services;
  const { mailInDomain, mailInPort, host } = settings;
  if (!mailInDomain) return null;
  const reader = new Threads(services.threads, join(import.meta.dirname, 'mail-worker.ts'), MOST_READ_MS);

  async function take(stream: SMTPServerDataStream, session: SMTPServerSession): Promise<void> {
    const mail = await beginningOf(stream);
    if (stream.sizeExceeded) throw new Said(552, 'That is more than can be sent here');
    const accounts = new Set(
      session.envelope.rcptTo.flatMap(({ address }) => accountOfAddress(services, address) ?? []),
    );
    const [account] = accounts;
    // Somebody has made a new address meanwhile.
    if (account === undefined) throw unknown();
    const answer = await reader.answer(account, { calls: [mail] });
    const [read] = (JSON.parse(answer) as { results: (ReadMail | { error: string })[] }).results;
    if (!read || 'error' in read) throw new Said(554, 'That mail cannot be read');
    const { text, cal } = read;
    if (!text && !cal.length) return;
    for (const each of accounts) await keepLines(services, each, [{ via: 'email', text, cal }]);
  }

  const server = new SMTPServer({
    ...ownCertificate(mailInDomain),
    name: mailInDomain,
    banner: 'Tolvek',
    size: MOST_BYTES,
    maxClients: MOST_AT_ONCE,
    socketTimeout: SILENT_MS,
    // Nobody signs in here.
    authOptional: true,
    disabledCommands: ['AUTH'],
    disableReverseLookup: true,
    logger: false,
    onRcptTo({ address }, { envelope }, done) {
      const account = accountOfAddress(services, address);
      if (!account) done(unknown());
      else if (envelope.rcptTo.length >= MOST_RECIPIENTS || !limits.may('inbox', account)) done(later());
      else done();
    },
    onData(stream, session, done) {
      take(stream, session).then(
        () => done(null, 'It waits for its reader'),
        (fault: unknown) => {
          if (!(fault instanceof Said || fault instanceof Refusal))
            console.error('A mail was not taken:', fault);
          done(fault instanceof Said ? fault : later());
        },
      );
    },
  });
  await new Promise<void>((done, failed) => {
    server.server.once('error', () =>
      failed(new BadSetting(`Tolvek cannot take mail at port ${mailInPort} of ${host}. Choose another one.`)),
    );
    server.listen(mailInPort, host, done);
  });
  // A sender that hangs up is no fault of anything here.
  server.on('error', () => {});
  return {
    port: (server.server.address() as AddressInfo).port,
    stop: () => new Promise((done) => server.close(() => done())),
  };
}
