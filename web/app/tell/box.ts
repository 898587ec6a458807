// The box that people tell things in, and the line under it that answers. Only one such box is ever on screen.
import { t } from '../base/words.ts';
import { dev, setDev } from '../core/device.ts';
import { quietly } from '../frame/quietly.ts';
import { writeReady } from '../now/convo.ts';
import { oneTime } from './one-time.ts';

const DRAFT_MAX = 4000;

/** A sheet on its way out has none any more: whoever taps again at once gets a new one. */
const standing = <E extends HTMLElement>(id: string): E | null =>
  document.querySelector<E>(`#${id}:not([data-closing] *)`);
export const planBox = (): HTMLTextAreaElement | null => standing<HTMLTextAreaElement>('planText');
export const replyLine = (): HTMLElement | null => standing('planMsg');

/** What was typed is still there after a wrong tap, a reload or a failure. */
export function keepTellDraft(text?: string): void {
  quietly(() => setDev({ tellDraft: (text ?? '').slice(0, DRAFT_MAX) }));
}

/** What was sent: words typed since then are not answered yet, and stay. */
let sent: string | null = null;
/** What was too much for one time. It comes back into the box with the answer. */
let waits = '';

export function sendBox(): string {
  sent = planBox()?.value ?? '';
  const text = sent.trim();
  const now = oneTime(text);
  waits = text.slice(now.length).trim();
  return now;
}

/** Whether the words in the box are those that were answered last. */
export const boxUnchanged = (): boolean => sent !== null && planBox()?.value === sent;

/** Only what is not in the plan yet stays in the box: sent again, nothing is added twice. */
export function holdBack(text: string): void {
  const box = planBox();
  if (!box || !boxUnchanged()) return;
  box.value = [text, waits].filter(Boolean).join('\n');
  sent = box.value;
  if (document.getElementById('plansheet')) keepTellDraft(box.value);
}

/** While an answer is being worked out. */
export function aiBusy(on: boolean): void {
  const button = document.getElementById('planGo') as HTMLButtonElement | null;
  if (button && button.disabled !== on) {
    button.disabled = on;
    button.textContent = t(on ? 'common.working' : 'buttons.buildMyPlan');
    // A button that was switched off has lost the focus of whoever pressed it by keyboard
    if (!on && document.activeElement === document.body) button.focus({ preventScroll: true });
  }
  if (on) aiSay('');
}

/** An example isn't a draft: what somebody had typed before it comes back with the next sheet. */
export function fillPlan(example: HTMLElement): void {
  const box = planBox();
  const typed = dev().tellDraft;
  if (!box) return;
  writeReady(box, example.textContent?.trim() ?? '');
  keepTellDraft(typed);
}

/** What was answered under the box, and asked about it, holds no more. What is being written stays. */
export function sayInstead(message: string): HTMLElement | null {
  const line = replyLine();
  if (!line) return null;
  document.getElementById('tellPrio')?.remove();
  line.textContent = message;
  return line;
}

/** Answers under the box. What was told successfully leaves it; after a failure it stays to be sent again. */
export function aiSay(message: string, failed = false): void {
  const more = message && !failed ? waits : '';
  const line = sayInstead(more ? `${message} ${t('v2.message.restWaits')}` : message);
  if (!line) return;
  line.className = failed ? 'msg msg--error' : 'msg';
  if (!message || failed) return;
  const box = planBox();
  if (box && sent !== null && !boxUnchanged()) return;
  if (box) box.value = more;
  // The rescue sheet's box has no draft: what was being written elsewhere stays.
  if (document.getElementById('plansheet')) keepTellDraft(more);
}

/** In front of what somebody has written already. */
const inFront = (text: string, there: string): string =>
  there.includes(text) ? there : [text, there].filter(Boolean).join('\n');

/** A sentence for which no sheet can open now: the next one has it. */
export const leaveForLater = (text: string): void => keepTellDraft(inFront(text, dev().tellDraft ?? ''));

/** Words that nothing was made of, back where they were typed. */
export function leaveInBox(text: string): void {
  const box = planBox();
  if (!box || box.value.includes(text)) return;
  box.value = inFront(text, box.value);
  if (document.getElementById('plansheet')) keepTellDraft(box.value);
}
