// The way through the site for search engines and for language models, from the list of its pages.
import { type PageText, standing } from './page-text.ts';

type Read = PageText & { name: string };

/** `addresses` are those of every copy; `summary` is what stands above the list of pages. */
export function summaries(
  origin: string,
  addresses: readonly string[],
  pages: readonly Read[],
  languages: readonly string[],
  summary: string,
  facts: ReadonlySet<string>,
): Map<string, string> {
  const whole = (name: string): string => {
    const text = pages.find((page) => page.name === name);
    if (!text) return '';
    const said = standing(text.body, facts)
      .replace(/ \{#[\w-]+\}$/gm, '')
      .replace(/^\{\{[\w-]+\}\}$/gm, '')
      .replace(/\]\(\//g, `](${origin}/`);
    return `# ${text.title}\n\nSource: ${origin}/${name}\n\n${text.lead}\n\n${said}\n`;
  };
  const urls = addresses.map((address) => `<url><loc>${origin}${address}</loc></url>`).join('\n');
  const list = pages.map(({ name, title, lead }) => `- [${title}](${origin}/${name}): ${lead}`).join('\n');
  return new Map([
    [
      'sitemap.xml',
      `<?xml version="1.0" encoding="UTF-8"?>\n<urlset xmlns="http://www.sitemaps.org/schemas/sitemap/0.9">\n${urls}\n</urlset>\n`,
    ],
    ['robots.txt', `User-agent: *\nDisallow: /api/\nDisallow: /app\n\nSitemap: ${origin}/sitemap.xml\n`],
    [
      'llms.txt',
      `${standing(summary, facts).trim()}\n\n## Pages\n\n${list}\n- [Both long pages as one text](${origin}/llms-full.txt)\n\n## Languages\n\n${languages.join(', ')}\n`,
    ],
    ['llms-full.txt', `${whole('about')}\n${whole('answers')}`],
  ]);
}
