// What stands in the head of every public page.
import { escaped } from './page-text.ts';

/**
 * headOf escapes title, shared and lead, and what say returns for the picture. It puts in lang,
 * own, alternates and more as they are, so those must be ready for HTML.
 */
export interface Head {
  lang: string;
  title: string;
  /** What stands over a link to it. */
  shared: string;
  lead: string;
  /**
   * Serves as canonical link and og:url without the origin put before it, so it has to be the
   * whole address.
   */
  own: string;
  /**
   * Each is a finished tag, set on a line of its own.
   */
  alternates: readonly string[];
  say(english: string): string;
  article?: boolean;
  /** It is read while everything else is closed, too. */
  open?: boolean;
  /**
   * Comes last in the head, after the stylesheets, so a rule in it wins over an equally specific
   * one there.
   */
  more: string;
}

/**
 * Takes site and origin once and gives back a function for the single pages. Its text ends at the
 * closing head tag: the caller adds the body. {{faces}} is still in it, unfilled.
 */
export const headOf =
  (site: string, origin: string) =>
  ({ lang, title, shared, lead, own, alternates, say, article, open, more }: Head) =>
    `<!doctype html>
<html lang="${lang}" data-ui="daybreak"${open ? ' data-maint="open"' : ''}>
<head>
<meta charset="utf-8">
<title>${escaped(title)}</title>
<meta name="description" content="${escaped(lead)}">
<meta name="viewport" content="width=device-width, initial-scale=1, viewport-fit=cover">
<link rel="canonical" href="${own}">
${alternates.join('\n')}
<meta property="og:type" content="${article ? 'article' : 'website'}">
<meta property="og:site_name" content="${escaped(site)}">
<meta property="og:url" content="${own}">
<meta property="og:title" content="${escaped(shared)}">
<meta property="og:description" content="${escaped(lead)}">
<meta property="og:image" content="${origin}/og.png">
<meta property="og:image:width" content="1200">
<meta property="og:image:height" content="630">
<meta property="og:image:alt" content="${escaped(say('A small harbour with lit windows and a lighthouse.'))}">
<meta name="twitter:card" content="summary_large_image">
<meta name="theme-color" content="#f8fafc">
<link rel="icon" href="/icon-64.webp" sizes="64x64">
<link rel="apple-touch-icon" href="/icon.png">
<link rel="stylesheet" href="/styles/tokens.css">
<link rel="stylesheet" href="/styles/colors.css">
<link rel="stylesheet" href="/styles/primitives.css">
<link rel="stylesheet" href="/styles/site.css">
<link rel="stylesheet" href="/styles/pages.css">
{{faces}}
<script data-inline="/site/first-paint.js"></script>
${more}
</head>`;
