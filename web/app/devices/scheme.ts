// Addresses that an app of ours answers, or the phone's own shortcuts. In a browser nothing does, which harms nothing.
import { demoOn } from '../core/demo.ts';

/** Older phone apps have no plugin for what these carry. */
export function fireScheme(address: string): void {
  const frame = document.createElement('iframe');
  frame.hidden = true;
  frame.ariaHidden = 'true';
  frame.src = address;
  document.body.append(frame);
  setTimeout(() => frame.remove(), 400);
}

/** An iPhone's own shortcut, by its name. */
export function runShortcut(name: string, input?: string): void {
  if (demoOn()) return;
  const text = input === undefined ? '' : `&input=text&text=${encodeURIComponent(input)}`;
  location.href = `shortcuts://run-shortcut?name=${encodeURIComponent(name)}${text}`;
}
