// The bridge in a Chromium that is steered from outside: the program's side is a function on the page, which is put away
// here, and what the program sends comes through another one.
import { bridge } from './bridge.ts';

interface Steered {
  tolvekAsk?: (channel: string, ...given: unknown[]) => Promise<{ answer?: unknown; fault?: string }>;
  tolvekHear?: (channel: string, data: unknown) => void;
}

declare const TOLVEK_ARGS: readonly string[];
declare const TOLVEK_PLATFORM: string;

const page = globalThis as unknown as Steered;
const ask = page.tolvekAsk;
const heard = new Map<string, (data: unknown) => void>();

if (ask && window === top) {
  Object.defineProperty(page, 'tolvekHear', {
    value: (channel: string, data: unknown) => heard.get(channel)?.(data),
  });
  const freeze = (value: unknown): unknown => {
    if (typeof value === 'object' && value) for (const part of Object.values(value)) freeze(part);
    return Object.freeze(value);
  };
  bridge({
    async ask(channel, ...given) {
      const { answer, fault } = await ask(channel, ...given);
      if (fault !== undefined) throw new Error(fault);
      return answer;
    },
    hear: (channel, go) => void heard.set(channel, go),
    give: (name, value) => void Object.defineProperty(globalThis, name, { value: freeze(value) }),
    platform: TOLVEK_PLATFORM,
    args: TOLVEK_ARGS,
  });
}
