// The iPhone's Shortcuts app: the only way for a web page there to turn a focus mode on.

import { demoOn } from '../core/demo.ts';

/** Opens the app on a shortcut of the person's, with a text for it. */
export function runShortcut(name: string, input?: string | number): void {
  if (!name || demoOn()) return;
  const more = input === undefined ? '' : `&input=text&text=${encodeURIComponent(input)}`;
  try {
    location.href = `shortcuts://run-shortcut?name=${encodeURIComponent(name)}${more}`;
  } catch {
    // Where the app isn't, nothing answers.
  }
}
