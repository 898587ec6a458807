/** What the build says about the site it made (`site.json`). */
export interface SiteFiles {
  /** The build's hash: eight hexadecimal digits, the `v` in every address of a script or stylesheet. */
  build: string;
  /** SHA-256 of each file, by path. */
  files: Record<string, string>;
  /** Hashes of the scripts that stand in a page itself, by page. */
  inline: Record<string, string[]>;
  /** The page configuration names an id for Google Analytics. */
  analytics?: true;
}
