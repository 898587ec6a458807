// The sentences and small marks that the chat's screens share.
import { minuteOf, zhm } from '../base/clock.ts';
import { dayStr, todayStr } from '../base/days.ts';
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { clockText, numberText, type TextKey, t, uiLocale } from '../base/words.ts';
import { failure } from '../core/sync/api.ts';

/** Refusals by the code that the server or this device gives them. */
const SAYS = {
  link: 'v2.chat.linkRefused',
  notLinked: 'v2.chat.notLinked',
  blocked: 'v2.chat.cannotGroup',
  minorSafe: 'v2.chat.cannotGroup',
  size: 'v2.chat.cannotGroup',
  title: 'v2.chat.needName',
  empty: 'v2.chat.empty',
  noEscrow: 'v2.chat.noEscrow',
  nocrypto: 'v2.chat.noCrypto',
  locked: 'v2.chat.unlockBody',
} as const satisfies Record<string, TextKey>;
type ChatSays = (typeof SAYS)[keyof typeof SAYS] | 'v2.chat.off' | 'v2.chat.failed';

export const codeOf = (error: unknown): string => String(failure(error).body?.code ?? '');

export function chatError(error: unknown): ChatSays {
  const code = codeOf(error);
  if (Object.hasOwn(SAYS, code)) return SAYS[code as keyof typeof SAYS];
  return failure(error).status === 503 ? 'v2.chat.off' : 'v2.chat.failed';
}

export const sayHTML = (id: string, line: string): Markup =>
  html`<p class="msg" id="${esc(id)}" role="status"${!line && (' hidden' as Markup)}>${esc(line)}</p>`;

/** The hour, and for another day also which one. */
export function chatTime(at: string): string {
  const when = new Date(at);
  if (Number.isNaN(when.getTime())) return '';
  if (dayStr(when.getTime()) === todayStr()) return clockText(zhm(minuteOf(when)));
  const hour = { hour: 'numeric', minute: '2-digit' } as const;
  try {
    return when.toLocaleString(uiLocale(), { day: 'numeric', month: 'short', ...hour });
  } catch {
    return '';
  }
}

export const unreadText = (count: number): string => (count > 9 ? '9+' : numberText(count));

/** Readers hear the sum from the button in the header. */
export const chatCloud = (count: number): Markup =>
  count > 0 ? html`<span class="chatcount num" aria-hidden="true">${esc(unreadText(count))}</span>` : NONE;

export const noteHTML = (): Markup => html`<p class="fnote">${esc(t('v2.chat.readNote2'))}</p>`;
