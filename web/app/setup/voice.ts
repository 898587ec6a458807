// Asks the language model, where there is one, for four lines in words that suit somebody. No screen waits for them.
import { isRecord } from '../base/records.ts';
import { aiOff, modelReachable, modelThere } from '../core/ai.ts';
import { present, S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { api } from '../core/sync/api.ts';
import { VOICE_SLOTS } from '../now/voice.ts';

const LINE_MAX = 160;
const KEPT_MS = 30 * 86_400_000;
const SOON_MS = 1200;

/** What no line to anybody here begins a word with. */
const BANNED = /\b(?:fail|miss|behind|lost|lose|losing|penal|streak|guilt|lazy|disciplin|excus|slack|slip)/i;

/** The lines among an answer that may be shown. */
export function voiceLines(said: unknown): Record<string, string> {
  const lines: Record<string, string> = {};
  if (!isRecord(said)) return lines;
  for (const slot of VOICE_SLOTS) {
    const line = said[slot];
    if (typeof line !== 'string' || !line.trim() || line.length > LINE_MAX || BANNED.test(line)) continue;
    lines[slot] = line.trim();
  }
  return lines;
}

async function fetchVoice(): Promise<void> {
  if (!modelThere() || aiOff() || !modelReachable()) return;
  if (!S.profile || S.profile.skipped || Date.now() - (S.voice?.at ?? 0) < KEPT_MS) return;
  const { voice } = await api('/api/voice', { method: 'POST', body: { profile: S.profile } });
  const lines = voiceLines(voice);
  if (!Object.keys(lines).length) return;
  S.voice = { ...lines, at: present() };
  save({ edit: false });
}

export const fetchVoiceSoon = (): void => void setTimeout(() => fetchVoice().catch(() => undefined), SOON_MS);
