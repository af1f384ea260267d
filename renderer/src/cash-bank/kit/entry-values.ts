export const isAboveZero = (text: string): boolean => Number.isFinite(Number(text)) && Number(text) > 0;

/** A stored number in its field: nothing stands for 0. */
export const numberText = (value: number | '' | null | undefined): string => (value ? String(value) : '');

/** A data URL that the user chose, null when he removed the picture, and undefined while he has not touched it. */
export type PictureChange = string | null | undefined;

/** Without the key the core keeps the stored picture. */
export const transferImageField = (image: PictureChange): { image?: string | null } =>
  image === undefined ? {} : { image };
