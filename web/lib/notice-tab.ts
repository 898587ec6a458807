// What the tag of a notice tells. The page and its worker both show notices, and ask the same.

/** Where it leads when it is pressed. */
export const tabOfNotice = (tag: string): string => (tag.startsWith('tolvek-ch-') ? 'challenges' : 'now');

/** Whether it is one that the page says, too. */
export const isReminder = (tag: string): boolean => tag.includes('|') || tag.startsWith('tolvek-ch-');
