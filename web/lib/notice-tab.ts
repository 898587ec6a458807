// Where a notice leads when it is pressed. The page and its worker both show notices, and ask the same.
export const tabOfNotice = (tag: string): string => (tag.startsWith('tolvek-ch-') ? 'challenges' : 'now');
