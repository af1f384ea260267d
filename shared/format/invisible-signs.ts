/** Numbers that are copied from a message or a web page bring signs along that set their direction. Nobody sees those. */
export const withoutInvisibleSigns = (text: string): string => text.replace(/\p{Cf}/gu, '');
