// What the room of devices offers by name.
export { wireLinks } from './links.ts';
export { barColour, initNative, splashDone } from './native.ts';
export { nativeLanguage } from './widget.ts';
