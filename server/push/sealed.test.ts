/*
 * Checks the sealing and the signing against something outside the code: a published example for
 * `seal`, and Node's own verification for `Signer`. The second test takes the header apart and
 * rebuilds the public key from it, as a push service would have to.
 */
import { createECDH, createPublicKey, verify } from 'node:crypto';
import { expect, test } from 'vitest';
import { Signer, seal } from './sealed.ts';

const bytes = (text: string) => Buffer.from(text, 'base64url');

test('the worked example of RFC 8291 comes out byte for byte', () => {
  // A fixed pair and salt make the result repeatable; without them `seal` draws new ones at each
  // call.
  const pair = createECDH('prime256v1');
  pair.setPrivateKey(bytes('yfWPiYE-n46HLnH0KqZOF1fJJU3MYrct3AELtAQ-oRw'));
  const keys = {
    p256dh: bytes('BCVxsr7N_eNgVRqvHtD0zTZsEc6-VV-JvLexhqUzORcxaOzi6-AYWXvTBHm4bjyPjs7Vd8pZGH6SRpkNtoIAiw4'),
    auth: bytes('BTBZMqHH6r4Tts7J_aSIgg'),
  };
  const text = 'When I grow up, I want to be a watermelon';
  expect(seal(text, keys, pair, bytes('DGv6ra1nlYgDCS1FRnbzlw')).toString('base64url')).toBe(
    'DGv6ra1nlYgDCS1FRnbzlwAAEABBBP4z9KsN6nGRTbVYI_c7VJSPQTBtkgcy27mlmlMoZIIgDll6e3vCYLocInmYWAmS6TlzAC8wEqKK6PBru3jl7A_yl95bQpu6cVPTpK4Mqgkf1CXztLVBSt2Ks3oZwbuwXPXLWyouBWLVWGNWQexSgSxsj_Qulcy4a-fN',
  );
});

test('a signature names the push service and holds with the published key', () => {
  const signer = new Signer(Buffer.alloc(32, 7), 'https://site.example');
  const [, said = '', proof = '', key = ''] =
    /^vapid t=([^.]+\.[^.]+)\.(.+), k=(.+)$/.exec(signer.header('https://push.example')) ?? [];
  const point = bytes(key);
  // Byte 0 of the 65 marks an uncompressed point; x and y follow with 32 bytes each.
  const [x, y] = [point.subarray(1, 33), point.subarray(33)].map((part) => part.toString('base64url'));
  const jwk = { kty: 'EC', crv: 'P-256', x, y };
  const isIt = (text: string) =>
    verify(
      'sha256',
      Buffer.from(text),
      { key: createPublicKey({ key: jwk as never, format: 'jwk' }), dsaEncoding: 'ieee-p1363' },
      bytes(proof),
    );
  // The altered text must fail, or a check that accepts everything would pass too.
  expect([key, isIt(said), isIt(`${said}x`)]).toEqual([signer.publicKey, true, false]);
  const claims = JSON.parse(bytes(said.split('.')[1]!).toString());
  expect(claims).toMatchObject({ aud: 'https://push.example', sub: 'https://site.example' });
  // `exp` is in seconds, hence the factor.
  expect(claims.exp * 1000 - Date.now()).toBeLessThan(24 * 3_600_000);
});
