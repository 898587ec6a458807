// The dictation button and every way a dictation ends.
export default {
  denied: 'The microphone is not allowed here. Allow it in your browser or phone settings, then tap again.',
  dictate: 'Dictate',
  failed: 'Dictation stopped. Tap the microphone to try again.',
  listening: 'Listening. Tap the microphone again to stop.',
  network: 'Dictation needs a connection. Typing works without one.',
  noMic: 'No microphone was found on this device.',
  noSpeech: 'Nothing was heard. Tap the microphone and try again.',
  stop: 'Stop dictating',
  unsupported: 'This browser cannot turn speech into text. Typing works the same.',
} as const;
