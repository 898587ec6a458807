// An alarm that rings until it is answered, for about three minutes.
import { $, opened, type PageData, wordsIn } from './page.ts';

interface Ringing {
  time: string;
  message: string;
}
interface AlarmData extends PageData, Ringing {
  /** Those that rang before and still wait. */
  others: Ringing[];
}

const BEAT_MS = 1500;
const BEATS = 120;
/** Each with its start within the beat, in seconds. */
const TONES = [
  [0, 880],
  [0.18, 660],
  [0.36, 880],
] as const;

function startTone(): () => void {
  let out: AudioContext | undefined;
  let left = BEATS;
  const beat = () => {
    try {
      out ??= new AudioContext();
      for (const [after, pitch] of TONES) {
        const at = out.currentTime + after;
        const tone = new OscillatorNode(out, { frequency: pitch });
        const level = new GainNode(out, { gain: 0.0001 });
        level.gain.setValueAtTime(0.0001, at);
        level.gain.exponentialRampToValueAtTime(0.35, at + 0.02);
        level.gain.exponentialRampToValueAtTime(0.0001, at + 0.16);
        tone.connect(level).connect(out.destination);
        tone.start(at);
        tone.stop(at + 0.17);
      }
    } catch {
      // Silent, it is still an alarm to be seen.
    }
    if (--left <= 0) clearInterval(timer);
  };
  const timer = setInterval(beat, BEAT_MS);
  beat();
  return () => {
    clearInterval(timer);
    void out?.close().catch(() => undefined);
  };
}

void opened<AlarmData>((data) => {
  const word = wordsIn(data);
  document.title = word('alarmTitle');
  $('time').textContent = data.time;
  $('message').textContent = data.message || word('alarmTitle');
  $('others').append(
    ...data.others.map(({ time, message }) => {
      const line = document.createElement('li');
      line.textContent = `${time} ${message}`;
      return line;
    }),
  );
  $('stop').textContent = word('alarmStop') || 'Stop';
  $('snooze').textContent = word('alarmSnooze') || '5';
  $('stop').focus();

  const silence = startTone();
  const answer = (act: 'stop' | 'snooze') => () => {
    silence();
    void globalThis.page.act(act);
  };
  $('stop').addEventListener('click', answer('stop'));
  $('snooze').addEventListener('click', answer('snooze'));
  addEventListener('keydown', (event) => {
    // Enter on the other button is that button's.
    if (event.key === 'Escape' || (event.key === 'Enter' && document.activeElement !== $('snooze'))) {
      event.preventDefault();
      answer('stop')();
    }
  });
});
