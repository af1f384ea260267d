import ListSubheader from '@mui/material/ListSubheader';
import { heights } from '@renderer/theme/tokens';

const SUBHEADER_SX = {
  typography: 'tableHeader',
  '&&': { lineHeight: `${heights.control}px` },
  color: 'text.secondary',
};

export function MenuHeading({ children }: { children: string }) {
  return (
    <ListSubheader disableSticky role="presentation" sx={SUBHEADER_SX}>
      {children}
    </ListSubheader>
  );
}
