import Button from '@mui/material/Button';
import type { EmptyStateProps } from '@renderer/foundation/page/empty-state';
import type { TFunction } from 'i18next';

export interface GridSearch {
  text: string;
  onClear: () => void;
  /** A list's own words for it. */
  title?: string;
}

/** What a grid says and offers when a search leaves no row. */
export const nothingFound = (t: TFunction, { text, onClear, title }: GridSearch): EmptyStateProps => ({
  title: title ?? t('emptyState.noSearchResults'),
  description: t('emptyState.notFound', { search: text.trim() }),
  action: (
    <Button size="small" variant="outlined" onClick={onClear}>
      {t('list.clearSearch')}
    </Button>
  ),
});
