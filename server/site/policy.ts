// What a page of the site may load and run, wherever it is answered from.

/**
 * No script runs but the site's own files and the page's first-paint script, and only named functions write markup.
 * `others` are the origins whose scripts the sign-in page may load, `asked` those that the page may ask something.
 */
export function policy(inline: readonly string[], others = '', asked: readonly string[] = []): string {
  return [
    "default-src 'self'",
    `script-src 'self' ${inline.map((hash) => `'${hash}'`).join(' ')} ${others}`.trim(),
    // An older phone app is told things by an address of its own.
    `frame-src 'self' tolvek: ${others}`.trim(),
    ["connect-src 'self'", ...asked].join(' '),
    "style-src 'self'",
    "style-src-attr 'unsafe-inline'",
    "img-src 'self' data: blob:",
    "media-src 'self' data: blob:",
    "object-src 'none'",
    "base-uri 'none'",
    "form-action 'self'",
    "frame-ancestors 'self'",
    "require-trusted-types-for 'script'",
    // The page's writer, the catalogue's own markup, and the address of the service worker.
    'trusted-types tolvek tolvek-words tolvek-scripts',
  ].join('; ');
}
