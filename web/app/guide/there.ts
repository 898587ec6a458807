// What this Tolvek has, for explanations of things that another one may lack.

/** Whether anything can hold programs or sites shut. */
export const blocks = (): boolean =>
  [
    globalThis.TOLVEK_EXTENSION,
    globalThis.TOLVEK_EXE,
    globalThis.TOLVEK_DMG,
    globalThis.TOLVEK_LINUX,
    globalThis.TOLVEK_APK,
  ].includes(true);
