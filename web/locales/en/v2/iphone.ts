// Tolvek from an iPhone's home screen.
export default {
  whatWorks: 'From the icon Tolvek has the whole screen and can show notifications.',
} as const;
