// The sounds made on this device: coloured noise, and the filters that turn it into something to sit with for hours.
import type { SoundId } from '../core/records/sound.ts';

type NoiseColour = 'white' | 'pink' | 'brown';

const NOISE_SECONDS = 2;
/** Frames after which no filter below remembers what it heard. */
const MEMORY = 16_384;

/** Turns white noise into another colour, one frame after the other. */
const COLOURS: Record<NoiseColour, () => (white: number) => number> = {
  white: () => (w) => w,
  brown: () => {
    let last = 0;
    return (w) => {
      last = (last + 0.02 * w) / 1.02;
      return 3.5 * last;
    };
  },
  pink: () => {
    let [b0, b1, b2, b3, b4, b5, b6] = [0, 0, 0, 0, 0, 0, 0];
    return (w) => {
      b0 = 0.99886 * b0 + 0.0555179 * w;
      b1 = 0.99332 * b1 + 0.0750759 * w;
      b2 = 0.969 * b2 + 0.153852 * w;
      b3 = 0.8665 * b3 + 0.3104856 * w;
      b4 = 0.55 * b4 + 0.5329522 * w;
      b5 = -0.7616 * b5 - 0.016898 * w;
      const sample = 0.11 * (b0 + b1 + b2 + b3 + b4 + b5 + b6 + 0.5362 * w);
      b6 = 0.115926 * w;
      return sample;
    };
  },
};

/** Two seconds of noise that end where they begin: looped, there is no click. */
function noiseBuffer(ctx: BaseAudioContext, colour: NoiseColour): AudioBuffer {
  const buffer = ctx.createBuffer(1, NOISE_SECONDS * ctx.sampleRate, ctx.sampleRate);
  const samples = buffer.getChannelData(0);
  for (let i = 0; i < samples.length; i++) samples[i] = Math.random() * 2 - 1;
  const colourOf = COLOURS[colour]();
  // What comes before the first frame is the end: the filter has to have heard it.
  for (let i = samples.length - MEMORY; i < samples.length; i++) colourOf(samples[i] as number);
  for (let i = 0; i < samples.length; i++) samples[i] = colourOf(samples[i] as number);
  return buffer;
}

function noise(ctx: BaseAudioContext, colour: NoiseColour): AudioNode {
  const source = new AudioBufferSourceNode(ctx, { buffer: noiseBuffer(ctx, colour), loop: true });
  source.start();
  return source;
}

/** Bright noise above a slow rumble, wandering, so that it never sits still. */
function rain(ctx: BaseAudioContext): AudioNode {
  const high = new BiquadFilterNode(ctx, { type: 'highpass', frequency: 700, Q: 0.4 });
  const mix = new GainNode(ctx);
  noise(ctx, 'white')
    .connect(high)
    .connect(new BiquadFilterNode(ctx, { type: 'lowpass', frequency: 7200 }))
    .connect(mix);
  noise(ctx, 'brown')
    .connect(new GainNode(ctx, { gain: 0.5 }))
    .connect(mix);
  const wander = new OscillatorNode(ctx, { frequency: 0.07 });
  wander.connect(new GainNode(ctx, { gain: 900 })).connect(high.frequency);
  wander.start();
  return mix;
}

/** A little off the very top, which would tire. */
const steady = (ctx: BaseAudioContext, colour: NoiseColour): AudioNode =>
  noise(ctx, colour).connect(
    new BiquadFilterNode(ctx, { type: 'lowpass', frequency: colour === 'white' ? 11_000 : 9000 }),
  );

/** Builds and starts a sound. What comes back is its output, not connected to anything yet. */
export const buildNoise = (ctx: BaseAudioContext, id: SoundId): AudioNode =>
  id === 'rain' ? rain(ctx) : steady(ctx, id === 'white' || id === 'brown' ? id : 'pink');
