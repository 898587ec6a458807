// Adding from anywhere, per device.
export default {
  android: 'On Android',
  computer: 'On Windows or a Mac',
  ios: 'On an iPhone or iPad',
} as const;
