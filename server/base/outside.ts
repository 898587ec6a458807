// Asking an address that a person gave. It may lead anywhere, so what answers must stand on the open internet: never
// this machine, never the network it is in.
import { lookup } from 'node:dns';
import { type IncomingHttpHeaders, type IncomingMessage, request as requestHere } from 'node:http';
import { Agent, get, request } from 'node:https';
import { BlockList, isIP, type LookupFunction } from 'node:net';

const WAIT_MS = 10_000;
const REDIRECTS = 3;

export class Unasked extends Error {
  constructor(readonly why: 'bad_link' | 'private' | 'unreachable' | 'too_large') {
    super(why);
  }
}

const closed = new BlockList();
for (const [net, bits] of [
  ['0.0.0.0', 8],
  ['10.0.0.0', 8],
  ['100.64.0.0', 10],
  ['127.0.0.0', 8],
  ['169.254.0.0', 16],
  ['172.16.0.0', 12],
  ['192.0.0.0', 24],
  ['192.0.2.0', 24],
  ['192.88.99.0', 24],
  ['192.168.0.0', 16],
  ['198.18.0.0', 15],
  ['198.51.100.0', 24],
  ['203.0.113.0', 24],
  ['224.0.0.0', 3],
] as const)
  closed.addSubnet(net, bits, 'ipv4');
// Of the newer addresses only those given out for the open internet, without the ranges that carry older ones.
const open6 = new BlockList();
open6.addSubnet('2000::', 3, 'ipv6');
for (const [net, bits] of [
  ['2001::', 23],
  ['2001:db8::', 32],
  ['2002::', 16],
  ['3fff::', 20],
] as const)
  closed.addSubnet(net, bits, 'ipv6');

export function isPublic(address: string): boolean {
  const kind = isIP(address);
  if (kind === 4) return !closed.check(address, 'ipv4');
  return kind === 6 && open6.check(address, 'ipv6') && !closed.check(address, 'ipv6');
}

/** The connection goes to the very addresses that were looked at: a name may say something else a moment later. */
const only =
  (fits: (address: string) => boolean, refusal: () => Error): LookupFunction =>
  (host, options, done) => {
    lookup(host, { ...options, all: true }, (fault, found) => {
      const [first] = found ?? [];
      if (fault || !first) done(fault ?? new Unasked('unreachable'), '', 0);
      else if (!found.every(({ address }) => fits(address))) done(refusal(), '', 0);
      else if (options.all) done(null, found);
      else done(null, first.address, first.family);
    });
  };
const publicOnly = only(isPublic, () => new Unasked('private'));

/** Refuses a name that leads somewhere else than into the open internet. One that leads nowhere just now may pass. */
export const checkName = ({ hostname }: URL): Promise<void> =>
  new Promise((done, failed) => {
    publicOnly(hostname.replace(/^\[|\]$/g, ''), { all: true }, (fault) => {
      if (fault instanceof Unasked && fault.why === 'private') failed(fault);
      else done();
    });
  });

/** Subscription links name a scheme of their own; what they mean is https. `named` is one from a setting. */
export function linkOf(text: string, named = false): URL {
  let url: URL;
  try {
    url = new URL(text.trim().replace(/^webcals?:\/\//i, 'https://'));
  } catch {
    throw new Unasked('bad_link');
  }
  if (url.protocol !== 'https:' || !url.hostname || url.username || url.password)
    throw new Unasked('bad_link');
  const host = url.hostname.replace(/^\[|\]$/g, '');
  if (!named && isIP(host) && !isPublic(host)) throw new Unasked('private');
  return url;
}

/** The text of an answer, unless it has more than `most` bytes. */
const textOf = (answer: IncomingMessage, most: number): Promise<string> =>
  new Promise((done, failed) => {
    const parts: Buffer[] = [];
    let size = 0;
    answer.on('data', (part: Buffer) => {
      size += part.length;
      if (size > most) answer.destroy(new Unasked('too_large'));
      else parts.push(part);
    });
    answer.on('end', () => done(Buffer.concat(parts).toString('utf8')));
    answer.on('error', failed);
  });

function once(url: URL, most: number, signal: AbortSignal): Promise<string | URL> {
  return new Promise((done, failed) => {
    const request = get(url, { lookup: publicOnly, signal, agent: false }, (answer) => {
      const { statusCode = 0, headers } = answer;
      if (statusCode >= 300 && statusCode < 400 && headers.location) {
        answer.destroy();
        try {
          done(linkOf(new URL(headers.location, url).href));
        } catch (fault) {
          failed(fault);
        }
        return;
      }
      if (statusCode !== 200) {
        answer.destroy();
        failed(new Unasked('unreachable'));
        return;
      }
      textOf(answer, most).then(done, failed);
    });
    request.on('error', failed);
  });
}

/** The text at an address, at most `most` bytes of it. */
export async function textAt(address: string, most: number): Promise<string> {
  const signal = AbortSignal.timeout(WAIT_MS);
  let url = linkOf(address);
  try {
    for (let i = 0; i <= REDIRECTS; i++) {
      const answer = await once(url, most, signal);
      if (typeof answer === 'string') return answer;
      url = answer;
    }
  } catch (fault) {
    // What went wrong on the way may name the address, which is a secret.
    if (fault instanceof Unasked) throw fault;
  }
  throw new Unasked('unreachable');
}

/** One host that is slow keeps only those waiting who send there, too. */
const kept = new Agent({ keepAlive: true, maxSockets: 40, timeout: WAIT_MS });

export type Answer = { status: number; headers: IncomingHttpHeaders; text: string };
export type Asking = {
  method: string;
  headers: Record<string, string | number>;
  body?: string;
  /** The largest answer, in bytes. */
  most: number;
  ms?: number;
  /** The origin of a service that a setting names: it may stand anywhere, also on this machine. */
  named?: string;
};

/** Asks in whichever way a service wants it, and gives what it says, refusals too. No other address is followed from here. */
export function ask(
  address: URL,
  { method, headers, body, most, ms = WAIT_MS, named }: Asking,
): Promise<Answer> {
  return new Promise((done, failed) => {
    const how = {
      method,
      headers: { ...headers, ...(body !== undefined && { 'Content-Length': Buffer.byteLength(body) }) },
      signal: AbortSignal.timeout(ms),
    };
    const isNamed = address.origin === named;
    const asked =
      isNamed && address.protocol === 'http:'
        ? requestHere(address, how)
        : request(linkOf(address.href, isNamed), {
            ...how,
            agent: kept,
            ...(!isNamed && { lookup: publicOnly }),
          });
    asked.on('response', (answer) => {
      const { statusCode: status = 0, headers } = answer;
      textOf(answer, most).then((text) => done({ status, headers, text }), failed);
    });
    // What went wrong on the way may name the address, which is nobody else's business.
    asked.on('error', (fault) => failed(fault instanceof Unasked ? fault : new Unasked('unreachable')));
    asked.end(body);
  });
}

/** Hands something over and gives the answer's status. `here` is the origin of a service on this machine that may be asked. */
export function post(
  address: string,
  headers: Record<string, string | number>,
  body: Buffer,
  here?: string,
): Promise<number> {
  const isHere = here !== undefined && new URL(address).origin === here;
  return new Promise((done, failed) => {
    const how = { method: 'POST', headers, signal: AbortSignal.timeout(WAIT_MS) };
    const asked = isHere
      ? requestHere(address, how)
      : request(linkOf(address), { ...how, agent: kept, lookup: publicOnly });
    asked.on('response', (answer) => {
      answer.resume();
      answer.on('error', failed);
      answer.on('end', () => done(answer.statusCode ?? 0));
    });
    asked.on('error', failed);
    asked.end(body);
  });
}

const unsealed = () => new Error('What people write leaves this network only by https://');
const nearOnly = only((address) => !isPublic(address), unsealed);

/**
 * Asks a service that whoever runs this server has named: it may stand anywhere. It is followed nowhere else, for what
 * opens it goes along. `wait` is how many seconds it wants to be left alone.
 */
export function askService(
  address: string,
  how: { headers: Record<string, string>; body: string; mostKb: number; signal: AbortSignal },
): Promise<{ status: number; wait: number; text: string }> {
  const url = new URL(address);
  const sealed = url.protocol === 'https:';
  const { headers, body, mostKb, signal } = how;
  return new Promise((done, failed) => {
    if (!sealed && isPublic(url.hostname)) throw unsealed();
    const given = {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', 'Content-Length': Buffer.byteLength(body), ...headers },
      signal,
      agent: false,
    };
    const asked = sealed ? request(url, given) : requestHere(url, { ...given, lookup: nearOnly });
    asked.on('response', (answer) => {
      const { statusCode: status = 0, headers } = answer;
      const wait = Number(headers['retry-after']) || 0;
      textOf(answer, mostKb * 1024).then((text) => done({ status, wait, text }), failed);
    });
    asked.on('error', failed);
    asked.end(body);
  });
}
