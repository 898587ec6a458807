// Sends mail the way the world does: to a port, in the mail servers' own words.
import { connect } from 'node:net';

/** The answer that ended it: "250 …" for a mail that was taken. */
export async function sendMail(port: number, to: string, message: string | Buffer): Promise<string> {
  const socket = connect(port, '127.0.0.1');
  let said = '';
  // Does nothing until hear waits, which puts its own resolver here.
  let wake = () => {};
  let over = false;
  socket.on('data', (piece) => {
    said += piece;
    wake();
  });
  // An error without a listener would end the process. Either event ends the waiting below.
  for (const end of ['error', 'close'])
    socket.on(end, () => {
      over = true;
      wake();
    });
  const hear = async (): Promise<string> => {
    for (;;) {
      // A reply is whole once a line has a space after its code: "250-a" alone waits for more,
      // "250-a" and then "250 b" are one answer.
      const [whole] = /^(?:\d{3}-.*\r\n)*\d{3} .*\r\n/.exec(said) ?? [];
      if (whole) {
        // What came after the reply stays for the next call.
        said = said.slice(whole.length);
        return whole.trim();
      }
      // Asked after the search, so a last reply that came just before the end is still returned.
      if (over) return 'hung up';
      await new Promise<void>((next) => {
        wake = next;
      });
    }
  };
  try {
    // The server speaks first. With its greeting taken here, each later answer belongs to the line
    // that was just sent.
    let answer = await hear();
    for (const line of [
      'EHLO sender.example',
      'MAIL FROM:<someone@sender.example>',
      `RCPT TO:<${to}>`,
      'DATA',
    ]) {
      socket.write(`${line}\r\n`);
      answer = await hear();
      // DATA is answered with a 3, the others with a 2; anything else, "hung up" too, ends it
      // here.
      if (!/^[23]/.test(answer)) return answer;
    }
    // Lines end in CRLF, and a dot at the start of one is doubled, since a lone dot would end the
    // mail: ".x" goes out as "..x".
    const text = message.toString('latin1').replace(/\r?\n/g, '\r\n').replace(/^\./gm, '..');
    socket.write(Buffer.from(text, 'latin1'));
    socket.write('\r\n.\r\n');
    answer = await hear();
    return answer;
  } finally {
    socket.destroy();
  }
}

/** A plain mail. */
export const plainMail = (subject: string, text: string): string =>
  `From: Someone <someone@sender.example>\nSubject: ${subject}\nMIME-Version: 1.0\nContent-Type: text/plain; charset=utf-8\nContent-Transfer-Encoding: 8bit\n\n${text}`;

/** One with a calendar, as calendar programs send it. */
export const invitation = (subject: string, text: string, calendar: string, method = 'REQUEST'): string =>
  `From: Someone <someone@sender.example>
Subject: ${subject}
MIME-Version: 1.0
Content-Type: multipart/mixed; boundary=all

--all
Content-Type: multipart/alternative; boundary=ways

--ways
Content-Type: text/plain; charset=utf-8

${text}
--ways
Content-Type: text/html; charset=utf-8

<p>${text}</p>
--ways
Content-Type: text/calendar; charset=utf-8; method=${method}

${calendar}
--ways--
--all
Content-Type: application/ics; name=invite.ics
Content-Disposition: attachment; filename=invite.ics
Content-Transfer-Encoding: base64

${(
  Buffer.from(calendar.replace(/\n/g, '\r\n'))
    .toString('base64')
    .match(/.{1,76}/g) ?? []
).join('\n')}
--all--`;
