// A message as push services carry it: sealed for the one browser that can open it (RFC 8291), and signed, so that the
// service knows who sends (RFC 8292).
import {
  createCipheriv,
  createECDH,
  createPrivateKey,
  type ECDH,
  hkdfSync,
  randomBytes,
  sign,
} from 'node:crypto';

const CURVE = 'prime256v1';
const RECORD = 4096;
const HOUR = 3_600_000;
/** A signature is good for a day at most. This one is used for half of that. */
const SIGNED_MS = 12 * HOUR;

/** What a browser gives out with its address: a point on the curve, and 16 random bytes. */
export type Keys = { p256dh: Buffer; auth: Buffer };

const derive = (secret: Buffer, salt: Buffer, info: Buffer | string, length: number): Buffer =>
  Buffer.from(hkdfSync('sha256', secret, salt, info, length));

export function newPair(): ECDH {
  const pair = createECDH(CURVE);
  pair.generateKeys();
  return pair;
}

/** Throws when the browser's key is no point on the curve. */
export function seal(text: string, { p256dh, auth }: Keys, pair = newPair(), salt = randomBytes(16)): Buffer {
  const own = pair.getPublicKey();
  const about = Buffer.concat([Buffer.from('WebPush: info\0'), p256dh, own]);
  const secret = derive(pair.computeSecret(p256dh), auth, about, 32);
  const key = derive(secret, salt, 'Content-Encoding: aes128gcm\0', 16);
  const cipher = createCipheriv('aes-128-gcm', key, derive(secret, salt, 'Content-Encoding: nonce\0', 12));
  const head = Buffer.alloc(5);
  head.writeUInt32BE(RECORD);
  head[4] = own.length;
  // The 2 says that this record is the last one.
  return Buffer.concat([
    salt,
    head,
    own,
    cipher.update(text),
    cipher.update('\x02'),
    cipher.final(),
    cipher.getAuthTag(),
  ]);
}

/** The server's own pair, which every subscription is made for. `secret` is its private half. */
export class Signer {
  readonly publicKey: string;
  private readonly key;
  private readonly signed = new Map<string, { until: number; text: string }>();

  constructor(
    secret: Buffer,
    /** Whom a push service may turn to. */
    private readonly contact: string,
  ) {
    const pair = createECDH(CURVE);
    pair.setPrivateKey(secret);
    const point = pair.getPublicKey();
    this.publicKey = point.toString('base64url');
    const [x, y] = [point.subarray(1, 33), point.subarray(33)].map((part) => part.toString('base64url'));
    const d = secret.toString('base64url');
    this.key = createPrivateKey({ format: 'jwk', key: { kty: 'EC', crv: 'P-256', x, y, d } as never });
  }

  /** For one push service, named by its origin. By the real clock: it is theirs, too. */
  header(origin: string): string {
    const now = Date.now();
    let found = this.signed.get(origin);
    if (!found || found.until < now) {
      const part = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');
      const exp = Math.floor((now + SIGNED_MS) / 1000);
      const said = `${part({ typ: 'JWT', alg: 'ES256' })}.${part({ aud: origin, exp, sub: this.contact })}`;
      const proof = sign('sha256', Buffer.from(said), { key: this.key, dsaEncoding: 'ieee-p1363' });
      found = {
        until: now + HOUR,
        text: `vapid t=${said}.${proof.toString('base64url')}, k=${this.publicKey}`,
      };
      this.signed.set(origin, found);
    }
    return found.text;
  }
}
