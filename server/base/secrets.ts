// Keys that open something: how they are made, and the one form in which they are kept.
import {
  createCipheriv,
  createDecipheriv,
  createHash,
  createHmac,
  randomBytes,
  randomInt,
} from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { BadSetting } from './settings.ts';

/** 32 random bytes as text that fits into an address. */
export const newKey = (bytes = 32): string => randomBytes(bytes).toString('base64url');

/** What is kept of a long random key: enough to know it again, useless to whoever reads the file. */
export const hashOf = (key: string): Buffer => createHash('sha256').update(key).digest();

// Without 0, 1, I, L, O and U: read aloud or copied by hand it still arrives.
const ALPHABET = '23456789ABCDEFGHJKMNPQRSTVWXYZ';

const newLetters = (length: number): string =>
  Array.from({ length }, () => ALPHABET[randomInt(ALPHABET.length)]).join('');

export const newRecoveryCode = (): string => Array.from({ length: 3 }, () => newLetters(5)).join('-');

/** For where capital letters and small ones are the same. */
export const newName = (length: number): string => newLetters(length).toLowerCase();

/** Blanks, hyphens and small letters are the hand's, not the code's. */
export const recoveryHash = (typed: string): Buffer =>
  hashOf(typed.replace(/[\s\-\u2010-\u2015]/g, '').toUpperCase());

export const newMailCode = (): string => String(randomInt(1_000_000)).padStart(6, '0');

/** The server's own key, in a file beside the database, made at the first start. */
export class ServerKey {
  private readonly key: Buffer;

  constructor(folder: string) {
    const file = join(folder, 'server.key');
    if (folder === ':memory:') this.key = randomBytes(32);
    else {
      if (!existsSync(file)) writeFileSync(file, randomBytes(32), { mode: 0o600, flush: true });
      this.key = readFileSync(file);
    }
    if (this.key.length !== 32)
      throw new BadSetting(
        'The file server.key in the data folder is damaged. Put a copy of the folder back.',
      );
  }

  /** For what must be read again, and by nobody who only has the database. */
  seal(text: string): Buffer {
    const start = randomBytes(12);
    const cipher = createCipheriv('aes-256-gcm', this.sign('seal'), start);
    const sealed = Buffer.concat([cipher.update(text, 'utf8'), cipher.final()]);
    return Buffer.concat([start, cipher.getAuthTag(), sealed]);
  }

  open(sealed: Buffer): string {
    const cipher = createDecipheriv('aes-256-gcm', this.sign('seal'), sealed.subarray(0, 12));
    cipher.setAuthTag(sealed.subarray(12, 28));
    return Buffer.concat([cipher.update(sealed.subarray(28)), cipher.final()]).toString('utf8');
  }

  /** For what is too short to be kept as a plain hash: a million codes are tried in a second. */
  sign(text: string): Buffer {
    return createHmac('sha256', this.key).update(text).digest();
  }
}
