import Box from '@mui/material/Box';
import { borvik } from '@renderer/bridge';
import { EmptyState } from '@renderer/foundation/page/empty-state';
import { accepted } from '@renderer/foundation/requests/failures';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { radiusSx } from '@renderer/theme/tokens';
import type { ItemListRow } from '@shared/ipc/operations/items';
import { useTranslation } from 'react-i18next';

const FRAME_SX = {
  width: 150,
  height: 150,
  objectFit: 'contain',
  border: 1,
  borderColor: 'divider',
  borderRadius: radiusSx.surface,
} as const;

export function ItemImages({ item: { id: itemId, itemName } }: { item: ItemListRow }) {
  const { t } = useTranslation('items');
  const { rows, loading, error } = useRows(
    async () => accepted(await borvik.db.GET_ITEM_IMAGE_DATA(itemId)),
    t('form.imageLoadFailed'),
    itemId,
  );
  if (rows.length === 0) return !loading && <EmptyState title={error ?? t('detail.noImages')} />;
  return (
    <Box sx={{ display: 'flex', flexWrap: 'wrap', gap: 2, pt: 1, overflow: 'auto' }}>
      {rows.map(({ id, imageBase64 }) => (
        <Box key={id} component="img" src={imageBase64} alt={itemName} sx={FRAME_SX} />
      ))}
    </Box>
  );
}
