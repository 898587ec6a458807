// A certificate that this server makes for itself at each start. Mail servers encrypt to whoever answers and ask nobody
// who that is, so it need not be known anywhere: it keeps what is sent from being read on the way.
import { generateKeyPairSync, randomBytes, sign } from 'node:crypto';

type Piece = Buffer | string;

/** One value in the form that certificates are written in: what it is, how long, and itself. */
function value(kind: number, ...pieces: Piece[]): Buffer {
  const body = Buffer.concat(pieces.map((piece) => (typeof piece === 'string' ? Buffer.from(piece) : piece)));
  const { length } = body;
  const size = length < 128 ? [length] : length < 256 ? [0x81, length] : [0x82, length >> 8, length & 255];
  return Buffer.concat([Buffer.from([kind, ...size]), body]);
}

const list = (...pieces: Piece[]) => value(0x30, ...pieces);
const name = (hex: string) => value(0x06, Buffer.from(hex, 'hex'));

const ECDSA_WITH_SHA256 = list(name('2a8648ce3d040302'));
const COMMON_NAME = name('550403');

/** Far from both ends of its time, whatever the clock of the other side says. */
const YEARS = ['20000101000000Z', '20991231235959Z'];

export function ownCertificate(domain: string): { key: string; cert: string } {
  const { privateKey, publicKey } = generateKeyPairSync('ec', { namedCurve: 'P-256' });
  const holder = list(value(0x31, list(COMMON_NAME, value(0x0c, domain))));
  // A number that begins with a bit would be a negative one.
  const serial = Buffer.concat([Buffer.from([1]), randomBytes(8)]);
  const said = list(
    value(0x02, serial),
    ECDSA_WITH_SHA256,
    holder,
    list(...YEARS.map((at) => value(0x18, at))),
    holder,
    publicKey.export({ type: 'spki', format: 'der' }),
  );
  const signed = list(
    said,
    ECDSA_WITH_SHA256,
    value(0x03, Buffer.from([0]), sign('sha256', said, privateKey)),
  );
  const lines = signed.toString('base64').match(/.{1,64}/g) ?? [];
  return {
    key: privateKey.export({ type: 'pkcs8', format: 'pem' }).toString(),
    cert: ['-----BEGIN CERTIFICATE-----', ...lines, '-----END CERTIFICATE-----', ''].join('\n'),
  };
}
