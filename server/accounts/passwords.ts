// Passwords: hashed slowly, off the main thread, and compared without telling how far a guess came.
import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto';

type Cost = { N: number; r: number; p: number };
let cost: Cost = { N: 2 ** 15, r: 8, p: 3 };

/** While things are tried: a quarter of a second for each sign-in would be most of the time it takes. */
export function hashCheaply(): void {
  cost = { N: 2, r: 8, p: 1 };
}

// One of the platform's four helpers stays free, so that sign-ins never hold up an answer being compressed.
const AT_ONCE = 3;
let running = 0;
const waiting: (() => void)[] = [];

async function derive(password: string, salt: Buffer, { N, r, p }: Cost): Promise<Buffer> {
  if (running >= AT_ONCE) await new Promise<void>((go) => waiting.push(go));
  else running++;
  try {
    return await new Promise((done, failed) =>
      scrypt(password, salt, 32, { N, r, p, maxmem: 256 * N * r + 2 ** 20 }, (fault, key) =>
        fault ? failed(fault) : done(key),
      ),
    );
  } finally {
    // Whoever waits takes the place over.
    const next = waiting.shift();
    if (next) next();
    else running--;
  }
}

export const fits = (password: string): boolean => password.length >= 8 && password.length <= 200;

/** The text that is stored: how it was made, the salt and the hash. */
export async function hashPassword(password: string): Promise<string> {
  const salt = randomBytes(16);
  const key = await derive(password, salt, cost);
  return [cost.N, cost.r, cost.p, salt.toString('base64'), key.toString('base64')].join(' ');
}

let nobody: Promise<string> | undefined;

/** Without an account (`stored` is undefined) it takes as long and is false. */
export async function checkPassword(password: string, stored: string | undefined): Promise<boolean> {
  nobody ??= hashPassword('');
  const [N, r, p, salt = '', key = ''] = (stored ?? (await nobody)).split(' ');
  const made = await derive(password, Buffer.from(salt, 'base64'), {
    N: Number(N),
    r: Number(r),
    p: Number(p),
  });
  return timingSafeEqual(made, Buffer.from(key, 'base64')) && stored !== undefined;
}

/** Made more cheaply than today's: to be replaced while the password is in hand. */
export const isOld = (stored: string): boolean => {
  const [N, r, p] = stored.split(' ').map(Number);
  return N! * r! * p! < cost.N * cost.r * cost.p;
};
