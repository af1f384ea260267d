/** The scrolling area around a page or a receipt. */
export const viewSx = (height: number) =>
  ({ height, maxHeight: '100%', width: '100%', overflow: 'auto', py: 1.5, bgcolor: 'background.default' }) as const;
