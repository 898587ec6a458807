// The desktop program, by the computer it is for.
export default {
  linuxApp: 'Tolvek for Linux',
  macApp: 'Tolvek for Mac',
  windowsApp: 'Tolvek for Windows',
} as const;
