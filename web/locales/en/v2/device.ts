// What this device is called inside a sentence.
export default {
  android: 'Android phone',
  desktop: 'computer',
  ipad: 'iPad',
  iphone: 'iPhone',
} as const;
