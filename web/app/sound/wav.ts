// Sound as a file in memory: one channel of 16-bit samples.

const HEADER = 44;

/** A file of this many frames, silent so far. */
function file(frames: number, rate: number): DataView<ArrayBuffer> {
  const view = new DataView(new ArrayBuffer(HEADER + 2 * frames));
  const word = (at: number, text: string) => {
    for (let i = 0; i < text.length; i++) view.setUint8(at + i, text.charCodeAt(i));
  };
  word(0, 'RIFF');
  view.setUint32(4, 36 + 2 * frames, true);
  word(8, 'WAVE');
  word(12, 'fmt ');
  view.setUint32(16, 16, true);
  view.setUint16(20, 1, true); // plain samples
  view.setUint16(22, 1, true); // channels
  view.setUint32(24, rate, true);
  view.setUint32(28, 2 * rate, true);
  view.setUint16(32, 2, true); // bytes for each frame
  view.setUint16(34, 16, true); // bits for each sample
  word(36, 'data');
  view.setUint32(40, 2 * frames, true);
  return view;
}

/** Silence as long as `samples`. */
export const encodeWav = (samples: { readonly length: number }, rate: number): ArrayBuffer =>
  file(samples.length, rate).buffer;

export function wavBlob(buffer: AudioBuffer): Blob {
  const samples = buffer.getChannelData(0);
  const view = file(samples.length, buffer.sampleRate);
  for (let i = 0; i < samples.length; i++) {
    const held = Math.min(1, Math.max(-1, samples[i] as number));
    view.setInt16(HEADER + 2 * i, Math.round(held * 32767), true);
  }
  return new Blob([view], { type: 'audio/wav' });
}
