// Adding from anywhere, per device.
export default {
  android: 'On Android',
  androidNote:
    'Sharing is part of the Android app, and of Tolvek installed from the browser. There is nothing to set up.',
  computer: 'On Windows or a Mac',
  ios: 'On an iPhone or iPad',
} as const;
