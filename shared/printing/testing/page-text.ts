import { unescapeHtml } from '../../format/html';
import { bodyOf } from '../html-page';

/** What a page says, in one line: blocks and cells are parted by one blank. */
export const pageText = (html: string): string =>
  unescapeHtml(
    bodyOf(html)
      .replace(/<\/?(b|bdi|small)>/g, '')
      .replace(/<[^>]*>/g, ' ')
      .replaceAll('&middot;', '·')
      .replace(/\s+/g, ' ')
      .trim(),
  );
