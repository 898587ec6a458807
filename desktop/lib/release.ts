// Where releases lie and whose they are. Both are set when the program is built for others.
export interface Release {
  /** The one host that updates are fetched from. */
  host: string;
  /** The public half of the release key, as PEM. Without it no download is ever run. */
  key: string;
}

export const HOST = '';
export const UPDATE_PUB = '';
