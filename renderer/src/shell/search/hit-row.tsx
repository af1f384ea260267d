import Inventory2Outlined from '@mui/icons-material/Inventory2Outlined';
import PersonOutlined from '@mui/icons-material/PersonOutlined';
import ReceiptLongOutlined from '@mui/icons-material/ReceiptLongOutlined';
import Chip from '@mui/material/Chip';
import ListItemButton, { type ListItemButtonProps } from '@mui/material/ListItemButton';
import ListItemIcon from '@mui/material/ListItemIcon';
import ListItemText from '@mui/material/ListItemText';
import { useTranslation } from 'react-i18next';
import type { SearchHit } from './use-search';

const ICONS = {
  party: <PersonOutlined color="primary" />,
  item: <Inventory2Outlined color="info" />,
  transaction: <ReceiptLongOutlined color="success" />,
};

interface HitRowProps extends Omit<ListItemButtonProps<'div'>, 'component'> {
  hit: SearchHit;
  /** The name of the hit's kind. */
  chip: string;
}

/** One record that was found. */
export function HitRow({ hit, chip, ...button }: HitRowProps) {
  const { t } = useTranslation();
  return (
    <ListItemButton component="div" {...button}>
      <ListItemIcon>{ICONS[hit.type]}</ListItemIcon>
      <ListItemText
        primary={hit.title || t('shell.searchPage.untitled')}
        secondary={hit.subtitle || t('shell.searchPage.idLine', { id: hit.id })}
        slotProps={{ primary: { noWrap: true }, secondary: { noWrap: true } }}
      />
      <Chip label={chip} variant="outlined" sx={{ marginInlineStart: 1 }} />
    </ListItemButton>
  );
}
