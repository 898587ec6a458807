/** A short random id. Not secret, and not checked against those that exist. */
export const uid = (): string => Math.random().toString(36).slice(2, 9);
