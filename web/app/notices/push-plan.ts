// What the page would remind of, handed to the server: it brings each thing to this browser once no page is there to say
// it.
import { tagText } from '../../lib/told.ts';
import { t } from '../base/words.ts';
import { dev, setDev } from '../core/device.ts';
import { noteId } from '../core/ids.ts';
import type { Instant } from '../core/plain.ts';
import { api, failure } from '../core/sync/api.ts';
import type { Moment } from './lay.ts';
import { ensurePush, pushPlanOn } from './subscribe.ts';

/** A burst of changes is handed over once. */
const PUSH_PLAN_WAIT_MS = 1200;
const AGAIN_MS = 45_000;
const PUSH_PLAN_AHEAD_MS = 48 * 3_600_000;
/** What is due sooner than this the open page says. */
const OWN_MS = 15_000;
const MOST = 150;

export interface PlanItem {
  at: Instant;
  title: string;
  body: string;
  tag: string;
  /** An alarm's: until it is answered. */
  stays?: true;
}

const plans = new Map<string, PlanItem[]>();
let timer: ReturnType<typeof setTimeout> | undefined;

const EMPTY = '[]';
/** What was handed over, as short as will do to know it again. */
const signOf = (items: readonly PlanItem[]): string =>
  items.length ? `${items.length} ${noteId(JSON.stringify(items))}` : EMPTY;
const isHeld = (group: string): boolean => (dev().pushPlanSig?.[group] ?? EMPTY) !== EMPTY;

/** The server is told of the body only that there is something: no medicine's name leaves this device like that. */
function plain(group: string, title: string, body: string, tag: string): { title: string; body: string } {
  if (group === 'med') return { title: t('v2.med.reminder'), body: '' };
  return { title, body: tag.startsWith('care|refill|') ? '' : body };
}

export const planItem = (group: string, m: Moment): PlanItem => {
  const { title, body } = plain(group, m.title, m.body, m.tag);
  return {
    at: Math.round(m.at),
    title: title.slice(0, 120),
    body: body.slice(0, 240),
    tag: tagText(m.tag).slice(0, 100),
    ...(m.rings && { stays: true }),
  };
};

/** Replaces a group. It goes out a moment later, when it says anything new. */
export function pushPlanSet(group: string, items: readonly PlanItem[]): void {
  const now = Date.now();
  // Nobody is there to say what is due in a moment when the page is put away.
  const from = document.hidden ? now : now + OWN_MS;
  const fit = items.filter(
    ({ at, title, tag }) => title && tag && at > from && at < now + PUSH_PLAN_AHEAD_MS,
  );
  plans.set(group, fit.sort((a, b) => a.at - b.at).slice(0, MOST));
  if (pushPlanOn() || Object.keys(dev().pushPlanSig ?? {}).some(isHeld)) sendIn(PUSH_PLAN_WAIT_MS);
}

function sendIn(ms: number): void {
  clearTimeout(timer);
  timer = setTimeout(() => void pushPlanSend(), ms);
}

/** The groups that the server holds otherwise, or not at all. With push off it is to hold none. */
function changed(on: boolean): [group: string, items: PlanItem[], sign: string][] {
  const { pushPlanSig = {} } = dev();
  return [...plans].flatMap(([group, own]) => {
    const items = on ? own : [];
    const sign = signOf(items);
    return sign === (pushPlanSig[group] ?? EMPTY) ? [] : [[group, items, sign]];
  });
}

async function hand(
  endpoint: string,
  group: string,
  items: PlanItem[],
  sign: string,
  leaving = false,
): Promise<void> {
  const body = { endpoint, group, items };
  await api('/api/reminders/plan', { method: 'POST', body, ...(leaving && { keepalive: true }) });
  const { pushPlanEp, pushPlanSig } = dev();
  if (pushPlanEp === endpoint) setDev({ pushPlanSig: { ...pushPlanSig, [group]: sign } });
}

/** A new address has nothing of what the old one was given. */
function meant(endpoint: string): void {
  if (dev().pushPlanEp !== endpoint) setDev({ pushPlanEp: endpoint, pushPlanSig: {} });
}

let sending = false;

async function pushPlanSend(): Promise<void> {
  if (sending) {
    sendIn(PUSH_PLAN_WAIT_MS);
    return;
  }
  const on = pushPlanOn();
  if (!changed(on).length) return;
  sending = true;
  try {
    const endpoint = on ? await ensurePush() : dev().pushEp;
    if (!endpoint) return;
    meant(endpoint);
    for (const [group, items, sign] of changed(on)) await hand(endpoint, group, items, sign);
  } catch (error) {
    // The server no longer knows this browser: under a new address everything goes again.
    if (failure(error).status === 404) {
      setDev({ pushPlanEp: '', pushPlanSig: {} });
      await ensurePush(true);
      sendIn(PUSH_PLAN_WAIT_MS);
    } else sendIn(AGAIN_MS);
  } finally {
    sending = false;
  }
}

/** The page may not live to see an answer. What is new goes at once, and nothing is waited for. */
export function pushPlanLeave(): void {
  const { pushEp } = dev();
  if (!pushEp || !pushPlanOn()) return;
  clearTimeout(timer);
  meant(pushEp);
  for (const [group, items, sign] of changed(true))
    void hand(pushEp, group, items, sign, true).catch(() => sendIn(AGAIN_MS));
}

/** The network is back: what was missed goes. */
export const pushPlanSoon = (): void => sendIn(PUSH_PLAN_WAIT_MS);
