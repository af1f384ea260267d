/** On the screen a blank that was typed twice, or copied from a web page, looks like any other. */
export const withPlainBlanks = (text: string): string => text.trim().replace(/\s+/g, ' ');

/** What is looked for, and what it is looked for in: as a reader sees it, and ignoring case. */
export const asSeen = (text: string | null | undefined): string => withPlainBlanks(text ?? '').toLowerCase();
