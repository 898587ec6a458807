// What a session and a break say on their way, as their own screens show it.
export type Screen = 'focus' | 'break';

export interface Said {
  /** In the language that holds when it is read. */
  readonly text: string;
  /** It says that the time is up. */
  ends: boolean;
  /** The minutes that were left then: whoever only hears the line doesn't see the clock beside it. */
  left?: number;
}

const shown: Record<Screen, Said | null> = { focus: null, break: null };

export const screenLine = (screen: Screen): Said | null => shown[screen];

export function setLine(screen: Screen, said: Said | null): void {
  shown[screen] = said;
}
