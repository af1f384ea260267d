import { CellTabStop } from '@renderer/foundation/page/cell-tab-stop';
import { use } from 'react';
import { Link } from 'react-router';

const ROW_LINK = 'row-link';

/** What a row is called, as the link to its own page. */
export function RowLink({ to, children }: { to: string; children: string }) {
  return (
    <Link to={to} tabIndex={use(CellTabStop)} title={children} className={ROW_LINK}>
      {children}
    </Link>
  );
}

/** For the grid as a whole: a style for each link would have to be worked out as often as there are rows. */
export const ROW_LINKS_SX = {
  [`& .${ROW_LINK}`]: {
    overflow: 'hidden',
    textOverflow: 'ellipsis',
    // Readable on a selected row too, by day and by night.
    color: 'primary.700',
    fontWeight: 'fontWeightBold',
    textDecoration: 'none',
    '&:hover': { textDecoration: 'underline' },
  },
} as const;
