/** What the build says about the site it made (`site.json`). */
export interface SiteFiles {
  /** SHA-256 of each file, by path. Its first eight digits are the `v` in the file's address. */
  files: Record<string, string>;
  /** Hashes of the scripts that stand in a page itself, by page. */
  inline: Record<string, string[]>;
  /** The page configuration names an id for Google Analytics. */
  analytics?: true;
  /** Where the page configuration has the application look places up. */
  maps?: string[];
}
