import { type AddressInfo, createServer } from 'node:net';
import { SMTPServer } from 'smtp-server';
import { afterEach, expect, test, vi } from 'vitest';
import { sendBySmtp } from './mails.ts';

afterEach(() => vi.unstubAllEnvs());

const AT = new Date('2026-07-06T09:00:00Z');

/** A mail server that notes what it is told and refuses whatever holds a word. */
async function serve(refused = '') {
  const heard: string[] = [];
  const server = createServer((socket) => {
    let inMail = false;
    let rest = '';
    socket.on('error', () => {}).write('220 here\r\n');
    socket.setEncoding('utf8').on('data', (text) => {
      const lines = (rest + text).split('\r\n');
      rest = lines.pop()!;
      for (const line of lines) {
        heard.push(line);
        if (line === '.') inMail = false;
        if (inMail) continue;
        if (line === 'DATA') inMail = true;
        if (line === 'STARTTLS') {
          socket.write('502 no\r\n');
          continue;
        }
        const answer = line.startsWith('EHLO') ? '250-here\r\n250 8BITMIME' : inMail ? '354 go on' : '250 ok';
        socket.write(`${refused && line.includes(refused) ? '550 no' : answer}\r\n`);
      }
    });
  });
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  const { port } = server.address() as AddressInfo;
  return { heard, server, address: `127.0.0.1:${port}` };
}

test('a mail arrives with every sign as it was written', async () => {
  const { heard, server, address } = await serve();
  const text = 'Zoë,\n.\n.. dots\n\nöpen this: https://example.org/?t=1';
  const mail = { to: 'zoe@bücher.example', subject: 'Bestätige deine Adresse, bitte 🌊', text };
  await sendBySmtp(`smtp://${address}?from=hello@tolvek.example`, mail, AT);
  server.close();
  expect(heard.slice(0, 4)).toEqual([
    'EHLO tolvek',
    'MAIL FROM:<hello@tolvek.example>',
    'RCPT TO:<zoe@xn--bcher-kva.example>',
    'DATA',
  ]);
  const message = heard.slice(4, heard.indexOf('.'));
  const blank = message.indexOf('');
  expect(Buffer.from(message.slice(blank).join(''), 'base64').toString()).toBe(text.replaceAll('\n', '\r\n'));
  const subject = message
    .slice(0, blank)
    .join('\n')
    .match(/Subject: ((?:.|\n )*)/)![1]!;
  const words = subject.split('\n ').map((word) => Buffer.from(word.slice(10, -2), 'base64').toString());
  expect(words.join('')).toBe(mail.subject);
  expect(Math.max(...message.map((line) => line.length))).toBeLessThanOrEqual(78);
});

test.each([
  ['a refused address', 'RCPT', '', 'a@example.org', '550'],
  ['a password without encryption', '', 'name:secret@', 'a@example.org', '502'],
  ['an address that would end its command', '', '', 'a>b@example.org', 'cannot take'],
])('%s is a failure', async (_, refused, login, to, says) => {
  const { heard, server, address } = await serve(refused);
  const sending = sendBySmtp(`smtp://${login}${address}`, { to, subject: 'x', text: 'x' }, AT);
  await expect(sending).rejects.toThrow(says);
  server.close();
  expect(heard.join()).not.toContain('secret');
  expect(heard).not.toContain('DATA');
});

test('a server that takes the password by AUTH LOGIN alone gets the mail', async () => {
  // Its certificate is its own.
  vi.stubEnv('NODE_TLS_REJECT_UNAUTHORIZED', '0');
  vi.spyOn(process, 'emitWarning').mockImplementation(() => {});
  const heard: string[] = [];
  const server = new SMTPServer({
    secure: true,
    authMethods: ['LOGIN'],
    onAuth: ({ method, username, password }, _, done) => {
      heard.push(`${method} ${username} ${password}`);
      done(null, { user: username });
    },
    onData: (stream, session, done) => {
      heard.push(...session.envelope.rcptTo.map(({ address }) => address));
      stream.resume().on('end', () => done());
    },
  });
  const listening = server.listen(0, '127.0.0.1');
  await new Promise((done) => listening.once('listening', done));
  const { port } = listening.address() as AddressInfo;
  const to = 'ada@example.org';
  await sendBySmtp(
    `smtps://me%40example.org:p%C3%A4ss@127.0.0.1:${port}`,
    { to, subject: 'x', text: 'x' },
    AT,
  );
  server.close();
  expect(heard).toEqual(['LOGIN me@example.org päss', to]);
});
