// Four lines that somebody may have in wording of their own. Until they do, the catalogue's stand.
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';

export const VOICE_SLOTS = ['welcome', 'emptyNow', 'startNudge', 'returnLine'] as const;
type VoiceSlot = (typeof VOICE_SLOTS)[number];

export function voice(slot: VoiceSlot): string {
  const own = S.voice?.[slot];
  return typeof own === 'string' && own.trim() ? own : t(`voice.${slot}`);
}
