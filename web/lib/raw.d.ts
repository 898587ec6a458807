/** A file's text, put in by the build. */
declare module '*.svg?raw' {
  const text: string;
  export default text;
}
