// Which form a length takes: the page, the server and the desktop program each put it into their own words.

type LengthForm = 'h' | 'hm' | 'm';

/** Hours and minutes, or what there is of them. */
export function lengthBy(
  minutes: number,
  say: (form: LengthForm, values: { h: number; m: number }) => string,
): string {
  const all = Math.round(minutes);
  const h = Math.floor(all / 60);
  const m = all % 60;
  return say(!h ? 'm' : m ? 'hm' : 'h', { h, m });
}
