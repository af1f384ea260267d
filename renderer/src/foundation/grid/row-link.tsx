import Link from '@mui/material/Link';
import { use } from 'react';
import { Link as RouterLink } from 'react-router';
import { CellTabStop } from './cell-tab-stop';

/** What a row is called, as the link to its own page. */
export function RowLink({ to, children }: { to: string; children: string }) {
  return (
    <Link
      component={RouterLink}
      to={to}
      tabIndex={use(CellTabStop)}
      underline="hover"
      noWrap
      title={children}
      sx={{ fontWeight: 'fontWeightBold' }}
    >
      {children}
    </Link>
  );
}
