// How long something takes, in the shortest form that a language has.
export default {
  h: '{h}h',
  hm: '{h}h {m}m',
  hr: '{n} hr',
  m: '{m}m',
  min: '{n} min',
  s: '{n}s',
  sec: '{n} sec',
} as const;
