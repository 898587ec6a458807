// A generated sound as a file. Only what a media element plays goes on with the screen locked, and shows there, so
// the sound is made once, faster than it plays, and then played like a recorded one.
import type { SoundId } from '../core/records/sound.ts';
import { buildNoise } from './noise.ts';
import { wavBlob } from './wav.ts';

const ENV_SECONDS = 30;
const RATE = 44_100;
const SEAM = RATE / 2;

/** The address of each sound made so far. Two who ask at the same time wait for the same one. */
const envRendered = new Map<SoundId, Promise<string>>();

/** Half a second more than asked for is folded into the beginning, so that the end leads into it. */
function folded(long: Float32Array, frames: number): Float32Array<ArrayBuffer> {
  const samples = long.slice(0, frames);
  for (let i = 0; i < SEAM; i++) {
    const t = i / SEAM;
    samples[i] = (long[i] as number) * t + (long[frames + i] as number) * (1 - t);
  }
  return samples;
}

async function make(id: SoundId): Promise<string> {
  const frames = ENV_SECONDS * RATE;
  const ctx = new OfflineAudioContext(1, frames + SEAM, RATE);
  buildNoise(ctx, id)
    .connect(new GainNode(ctx, { gain: 0.9 }))
    .connect(ctx.destination);
  const long = await ctx.startRendering();
  const buffer = new AudioBuffer({ length: frames, sampleRate: RATE });
  buffer.copyToChannel(folded(long.getChannelData(0), frames), 0);
  return URL.createObjectURL(wavBlob(buffer));
}

/** The address of the sound's file in memory; null where the browser cannot make it. */
export async function renderEnv(id: SoundId): Promise<string | null> {
  if (typeof OfflineAudioContext === 'undefined') return null;
  let made = envRendered.get(id);
  if (!made) {
    made = make(id);
    envRendered.set(id, made);
    made.catch(() => envRendered.delete(id));
  }
  return made;
}

/** The page goes: its files would stay in memory. */
export function releaseEnvAudio(): void {
  for (const made of envRendered.values()) made.then(URL.revokeObjectURL, () => undefined);
  envRendered.clear();
}
