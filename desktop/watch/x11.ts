// What a task bar says of a window, said to the X server on its own socket: no tool has to be installed for it.
import { readFileSync } from 'node:fs';
import { connect } from 'node:net';
import { join } from 'node:path';

type Env = Readonly<Record<string, string | undefined>>;

const COOKIE = 'MIT-MAGIC-COOKIE-1';
const TCP = 6000;
const PATIENCE_MS = 3000;
const CLIENT_MESSAGE = 33;
/** Who manages windows hears what is sent to the root window with this mask. */
const TO_MANAGER = 0x180000;

const padded = (bytes: Buffer) => Buffer.concat([bytes, Buffer.alloc(-bytes.length & 3)]);

/** The password that this screen's server gave its programs. Several computers may keep theirs in one file. */
export function cookieFor(file: Buffer, screen: string, computer: string): Buffer {
  let at = 0;
  const field = () => {
    const start = at + 2;
    at = start + file.readUInt16BE(at);
    return file.subarray(start, at);
  };
  let found = Buffer.alloc(0);
  while (at + 2 < file.length) {
    at += 2;
    const [address, number, name, data] = [field(), field(), field(), field()];
    if (String(name) !== COOKIE || (number.length && String(number) !== screen)) continue;
    if (String(address) === computer) return Buffer.from(data);
    if (!found.length) found = Buffer.from(data);
  }
  return found;
}

function readCookie(env: Env, screen: string): Buffer {
  try {
    const file = readFileSync(env['XAUTHORITY'] || join(env['HOME'] ?? '', '.Xauthority'));
    return cookieFor(file, screen, readFileSync('/proc/sys/kernel/hostname', 'utf8').trim());
  } catch {
    // A server without passwords.
    return Buffer.alloc(0);
  }
}

/** Sends whoever manages the windows a message about one of them. Answers whether the server has taken it. */
export async function tellManager(
  env: Env,
  message: string,
  window: number,
  ...data: number[]
): Promise<boolean> {
  const [, host = '', screen = ''] = /^(.*):(\d+)(?:\.\d+)?$/.exec(env['DISPLAY'] ?? '') ?? [];
  if (!screen) return false;
  const socket =
    host && host !== 'unix' ? connect(TCP + Number(screen), host) : connect(`/tmp/.X11-unix/X${screen}`);
  socket.setTimeout(PATIENCE_MS, () => socket.destroy(new Error('silent')));
  const heard = socket[Symbol.asyncIterator]();
  let kept = Buffer.alloc(0);
  const read = async (length: number) => {
    while (kept.length < length) {
      const { value, done } = await heard.next();
      if (done) throw new Error('closed');
      kept = Buffer.concat([kept, value as Buffer]);
    }
    const taken = kept.subarray(0, length);
    kept = kept.subarray(length);
    return taken;
  };
  const reply = async () => {
    // Of a keyboard that was changed every program is told, unasked.
    let said = await read(32);
    while ((said[0] as number) > 1) said = await read(32);
    return said;
  };
  /** The lengths are counted in fours. */
  const ask = (code: number, detail: number, body: Buffer) => {
    const head = Buffer.from([code, detail, 0, 0]);
    head.writeUInt16LE(1 + body.length / 4, 2);
    socket.write(Buffer.concat([head, body]));
  };
  const numbers = (...all: number[]) => Buffer.from(Uint32Array.from(all).buffer);
  try {
    const cookie = readCookie(env, screen);
    const name = Buffer.from(cookie.length ? COOKIE : '');
    const hello = Buffer.from([0x6c, 0, 11, 0, 0, 0, name.length, 0, cookie.length, 0, 0, 0]);
    socket.write(Buffer.concat([hello, padded(name), padded(cookie)]));
    const answer = await read(8);
    const setup = await read(answer.readUInt16LE(6) * 4);
    if (answer[0] !== 1) return false;
    // The first screen stands behind the maker's name and the formats of pictures.
    const root = setup.readUInt32LE(32 + ((setup.readUInt16LE(16) + 3) & ~3) + 8 * (setup[21] as number));

    const text = Buffer.from(message);
    ask(16, 0, Buffer.concat([numbers(text.length), padded(text)]));
    const atom = (await reply()).readUInt32LE(8);
    const event = numbers(
      CLIENT_MESSAGE | (32 << 8),
      window,
      atom,
      ...data,
      ...Array(5 - data.length).fill(0),
    );
    ask(25, 0, Buffer.concat([numbers(root, TO_MANAGER), event]));
    // Any question: its answer says that the message before it has been read.
    ask(43, 0, Buffer.alloc(0));
    return (await reply())[0] === 1;
  } catch {
    return false;
  } finally {
    socket.destroy();
  }
}
