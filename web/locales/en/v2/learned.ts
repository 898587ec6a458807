// Learned durations against planned ones.
export default {
  longer: 'Planned as {time}: {cat} usually runs about {pct}% longer for you, from your last {n}.',
  own: 'Planned as you said: {time}.',
  shorter: 'Planned as {time}: {cat} usually takes you about {pct}% less, from your last {n}.',
  useLearned: 'Use what it usually takes',
  useMine: 'Use my number',
} as const;
