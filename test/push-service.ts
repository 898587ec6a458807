// A push service on this machine, in place of those that browsers' makers run: browsers register with it, the server
// sends through it, and what passed is there to be looked at.
import {
  createDecipheriv,
  createECDH,
  createHash,
  createPublicKey,
  type ECDH,
  hkdfSync,
  randomBytes,
  randomUUID,
  verify,
} from 'node:crypto';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo, Socket } from 'node:net';

const bytes = (text: string) => Buffer.from(text, 'base64url');

export interface Passed {
  endpoint: string;
  headers: Record<string, string>;
  body: Buffer;
  /** Whether who sends has proved it for this service. */
  isSigned: () => boolean;
}

/** What a push service reads of a sender's proof: that it is meant for it, and holds with the key beside it. */
function isSigned(header: string, origin: string): boolean {
  const [, said = '', proof = '', key = ''] = /^vapid t=([^.]+\.[^.]+)\.([^,]+), k=(.+)$/.exec(header) ?? [];
  if (!key) return false;
  const point = bytes(key);
  const [x, y] = [point.subarray(1, 33), point.subarray(33)].map((part) => part.toString('base64url'));
  const known = createPublicKey({ key: { kty: 'EC', crv: 'P-256', x, y } as never, format: 'jwk' });
  const { aud, exp, sub } = JSON.parse(bytes(said.split('.')[1]!).toString());
  const holds = verify('sha256', Buffer.from(said), { key: known, dsaEncoding: 'ieee-p1363' }, bytes(proof));
  return holds && aud === origin && exp * 1000 > Date.now() && String(sub).startsWith('https://');
}

/** A browser as far as push goes: it gives out keys and opens what was sealed for them. */
export class Receiver {
  private readonly pair: ECDH = createECDH('prime256v1');
  private readonly auth = randomBytes(16);

  constructor(
    private readonly service: PushService,
    readonly endpoint = `${service.url}/push/${randomUUID()}`,
  ) {
    this.pair.generateKeys();
  }

  /** As a page hands it to the server. */
  get subscription() {
    const keys = { p256dh: this.pair.getPublicKey('base64url'), auth: this.auth.toString('base64url') };
    return { endpoint: this.endpoint, expirationTime: null, keys };
  }

  private open(body: Buffer): unknown {
    const [salt, theirs] = [body.subarray(0, 16), body.subarray(21, 21 + body[20]!)];
    const sealed = body.subarray(21 + body[20]!);
    const derive = (secret: Buffer, with_: Buffer, info: Buffer, length: number) =>
      Buffer.from(hkdfSync('sha256', secret, with_, info, length));
    const info = Buffer.concat([Buffer.from('WebPush: info\0'), this.pair.getPublicKey(), theirs]);
    const secret = derive(this.pair.computeSecret(theirs), this.auth, info, 32);
    const part = (name: string, length: number) =>
      derive(secret, salt, Buffer.from(`Content-Encoding: ${name}\0`), length);
    const cipher = createDecipheriv('aes-128-gcm', part('aes128gcm', 16), part('nonce', 12));
    cipher.setAuthTag(sealed.subarray(-16));
    const text = Buffer.concat([cipher.update(sealed.subarray(0, -16)), cipher.final()]).toString();
    return JSON.parse(text.slice(0, text.lastIndexOf('\x02')));
  }

  /** All that has come for it, oldest first. */
  get heard(): Record<string, unknown>[] {
    const own = this.service.passed.filter(({ endpoint }) => endpoint === this.endpoint);
    return own.map(({ body }) => this.open(body) as Record<string, unknown>);
  }
}

export class PushService {
  readonly passed: Passed[] = [];
  /** How the next messages to an address end: a status, or 0 for no answer at all. */
  readonly answers = new Map<string, number>();
  url = '';
  private readonly lines = new Map<string, Socket>();
  private readonly server = createServer((request, response) => void this.take(request, response));

  async start(): Promise<this> {
    this.server.on('upgrade', (request, socket: Socket) => this.meet(request, socket));
    await new Promise<void>((done) => this.server.listen(0, '127.0.0.1', done));
    this.url = `http://127.0.0.1:${(this.server.address() as AddressInfo).port}`;
    return this;
  }

  stop(): void {
    for (const line of this.lines.values()) line.destroy();
    this.server.closeAllConnections();
    this.server.close();
  }

  private async take(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const parts: Buffer[] = [];
    for await (const part of request) parts.push(part as Buffer);
    const body = Buffer.concat(parts);
    const endpoint = `${this.url}${request.url}`;
    const status = this.answers.get(endpoint) ?? 201;
    if (!status) return;
    response.writeHead(status).end();
    if (status !== 201) return;
    const headers = request.headers as Record<string, string>;
    this.passed.push({
      endpoint,
      headers,
      body,
      isSigned: () => isSigned(headers['authorization'] ?? '', this.url),
    });
    const channelID = request.url!.split('/').at(-1)!;
    this.say(this.lines.get(channelID), {
      messageType: 'notification',
      channelID,
      version: randomUUID(),
      data: body.toString('base64url'),
      headers: { encoding: headers['content-encoding'] },
    });
  }

  /** Firefox keeps a line open to its push service and is told on it what has come. */
  private meet(request: IncomingMessage, line: Socket): void {
    const key = request.headers['sec-websocket-key'];
    const proof = createHash('sha1').update(`${key}258EAFA5-E914-47DA-95CA-C5AB0DC85B11`).digest('base64');
    line.write(
      `HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Accept: ${proof}\r\nSec-WebSocket-Protocol: push-notification\r\n\r\n`,
    );
    line.on('error', () => undefined);
    let left: Buffer = Buffer.alloc(0);
    line.on('data', (part: Buffer) => {
      left = Buffer.concat([left, part]);
      for (let frame = frameIn(left); frame; frame = frameIn(left)) {
        left = left.subarray(frame.length);
        if (frame.kind === 1) this.answer(line, JSON.parse(frame.text));
      }
    });
  }

  private answer(line: Socket, asked: { messageType?: string; channelID?: string; uaid?: string }): void {
    const { messageType, channelID = '' } = asked;
    const ok = { messageType, status: 200 };
    if (messageType === 'hello')
      this.say(line, {
        ...ok,
        uaid: asked.uaid || randomUUID().replaceAll('-', ''),
        use_webpush: true,
        broadcasts: {},
      });
    else if (messageType === 'register') {
      this.lines.set(channelID, line);
      this.say(line, { ...ok, channelID, pushEndpoint: `${this.url}/push/${channelID}` });
    } else if (messageType === 'unregister') {
      this.lines.delete(channelID);
      this.say(line, { ...ok, channelID });
    } else if (!messageType) this.say(line, {});
  }

  private say(line: Socket | undefined, what: object): void {
    const text = Buffer.from(JSON.stringify(what));
    const head =
      text.length < 126
        ? Buffer.from([0x81, text.length])
        : Buffer.from([0x81, 126, text.length >> 8, text.length & 255]);
    line?.write(Buffer.concat([head, text]));
  }
}

/** The first whole frame that a browser sent: masked, and never longer than 64 KB here. */
function frameIn(data: Buffer): { kind: number; text: string; length: number } | null {
  if (data.length < 6) return null;
  const short = data[1]! & 127;
  const start = short === 126 ? 4 : 2;
  const size = short === 126 ? data.readUInt16BE(2) : short;
  const length = start + 4 + size;
  if (data.length < length) return null;
  const mask = data.subarray(start, start + 4);
  const text = data.subarray(start + 4, length).map((byte, i) => byte ^ mask[i % 4]!);
  return { kind: data[0]! & 15, text: Buffer.from(text).toString(), length };
}
