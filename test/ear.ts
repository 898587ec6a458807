// Listens to a sound file as an ear would: how loud it is, and how it falls off towards the top.

type Filter = readonly [b0: number, b1: number, b2: number, a1: number, a2: number];

function filtered(x: Float64Array, [b0, b1, b2, a1, a2]: Filter): Float64Array {
  const y = new Float64Array(x.length);
  let [x1, x2, y1, y2] = [0, 0, 0, 0];
  for (let i = 0; i < x.length; i++) {
    const x0 = x[i] as number;
    const y0 = b0 * x0 + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
    y[i] = y0;
    [x2, x1, y2, y1] = [x1, x0, y1, y0];
  }
  return y;
}

const decibels = (x: Float64Array) =>
  10 * Math.log10(x.reduce((sum, sample) => sum + sample * sample, 0) / x.length);

/** The samples of a file with one channel of 16 bits, and what its header says. */
export function readWav(bytes: Uint8Array) {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  const samples = new Float64Array((bytes.length - 44) / 2);
  for (let i = 0; i < samples.length; i++) samples[i] = view.getInt16(44 + 2 * i, true) / 32768;
  const word = (at: number) => String.fromCharCode(...bytes.subarray(at, at + 4));
  return {
    samples,
    rate: view.getUint32(24, true),
    words: [word(0), word(8), word(12), word(36)].join(),
    sizes: [view.getUint32(4, true) + 8, view.getUint32(40, true) + 44],
  };
}

/** Loudness as broadcasters measure it (ITU-R BS.1770): the depths count less, the heights a little more. */
export function loudness(x: Float64Array, rate: number): number {
  const shelf = (): Filter => {
    const k = Math.tan((Math.PI * 1681.974450955533) / rate);
    const q = k / 0.7071752369554196;
    const high = 10 ** (3.999843853973347 / 20);
    const mid = high ** 0.4996667741545416;
    const a0 = 1 + q + k * k;
    return [
      (high + mid * q + k * k) / a0,
      (2 * (k * k - high)) / a0,
      (high - mid * q + k * k) / a0,
      (2 * (k * k - 1)) / a0,
      (1 - q + k * k) / a0,
    ];
  };
  const cut = (): Filter => {
    const k = Math.tan((Math.PI * 38.13547087602444) / rate);
    const q = k / 0.5003270373238773;
    const a0 = 1 + q + k * k;
    return [1, -2, 1, (2 * (k * k - 1)) / a0, (1 - q + k * k) / a0];
  };
  return decibels(filtered(filtered(x, shelf()), cut())) - 0.691;
}

/** By how much each octave's density of power changes towards the next, from `from` Hz on, in decibels. */
export function slopes(x: Float64Array, rate: number, from: number, octaves: number): number[] {
  const density = Array.from({ length: octaves + 1 }, (_, i) => {
    const centre = from * 2 ** i;
    const w = (2 * Math.PI * centre) / rate;
    const alpha = Math.sin(w) / 4;
    const a0 = 1 + alpha;
    const band: Filter = [alpha / a0, 0, -alpha / a0, (-2 * Math.cos(w)) / a0, (1 - alpha) / a0];
    return decibels(filtered(filtered(x, band), band)) - 10 * Math.log10(centre);
  });
  return density.slice(1).map((d, i) => d - (density[i] as number));
}
