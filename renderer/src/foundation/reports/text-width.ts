import { font, type } from '@renderer/theme/tokens';

type Look = 'body1' | 'total' | 'tableHeader' | 'label';
export type Measure = (text: string, look: Look) => number;

let pen: OffscreenCanvasRenderingContext2D | undefined;

/** In pixels, before the text is drawn. */
export const textWidth: Measure = (text, look) => {
  pen ??= new OffscreenCanvas(1, 1).getContext('2d')!;
  pen.font = `${type[look].weight} ${type[look].size}px ${font.family}`;
  // In the grid all digits are as wide as the widest.
  return pen.measureText(text.replace(/\d/g, '0')).width;
};
