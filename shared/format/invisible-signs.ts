/** Numbers that are copied from a message or a web page bring signs along that set their direction. Nobody sees those. */
export const withoutInvisibleSigns = (text: string): string => text.replace(/\p{Cf}/gu, '');

/**
 * Names that are copied from a chat bring them as well: two of them would look the same and be two accounts. What joins or
 * parts the letters of Hindi and Persian words stays, since it shapes them.
 */
export const withoutCopiedSigns = (text: string): string => text.replace(/[\p{Bidi_Control}\u200b\u2060\ufeff]/gu, '');
