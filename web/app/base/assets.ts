// Where the large files are: recorded sounds and downloads may be served from a host of their own.

/** The address of a large file such as "audio/forest.mp3". */
export const tolvekAsset = (path: string): string =>
  `${globalThis.TOLVEK_ASSET_BASE || ''}/${path.replace(/^\/+/, '')}`;
