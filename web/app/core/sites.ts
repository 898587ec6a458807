// Addresses of sites, as a session holds them shut: the host in lower case, with a path where only a part is meant.

const PATH_MAX = 80;

export const SITE_SUGGEST = [
  'instagram.com',
  'youtube.com',
  'youtube.com/shorts',
  'instagram.com/reels',
  'reddit.com',
  'x.com',
  'tiktok.com',
  'netflix.com',
] as const;

/** What somebody typed or pasted, or null when it is no site. */
export function normSite(text: string): string | null {
  const site = text
    .trim()
    .toLowerCase()
    .replace(/^https?:\/\//, '')
    .replace(/^www\./, '')
    .replace(/[?#].*$/s, '')
    .replace(/\s+/g, '')
    .replace(/\/+$/, '');
  const host = site.split('/', 1)[0] as string;
  const path = site.slice(host.length);
  if (!/^[a-z\d.-]*[a-z\d][a-z\d.-]*$/.test(host) || !host.includes('.')) return null;
  return /^[a-z\d@._~/-]*$/.test(path) ? host + path.slice(0, PATH_MAX) : null;
}
