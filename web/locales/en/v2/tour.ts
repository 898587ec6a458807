// The walkthrough: chapter names, one caption a step, its counter and controls.
export default {
  count: '{n} of {total}',
  done: 'Done',
  pause: 'Pause',
  shut: 'shut',
  title: 'The walkthrough',
  play: 'Play',
} as const;
