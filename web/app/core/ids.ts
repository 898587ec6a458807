/** A short random id. Not secret, and not checked against those that exist. */
export const uid = (): string => Math.random().toString(36).slice(2, 9);

/** The number that a device knows a notice by: the same for the same tag, so that a later one takes its place. */
export function noteId(tag: string): number {
  let hash = 0;
  for (let i = 0; i < tag.length; i++) hash = (Math.imul(hash, 31) + tag.charCodeAt(i)) | 0;
  return Math.abs(hash % 2_147_483_000) || 1;
}
