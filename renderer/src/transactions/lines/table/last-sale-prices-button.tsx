/*
 * Offers the prices at which an item was last sold under a given nameId, so that one can be taken
 * over into a line. The button opens a popover, and the list inside asks the database through the
 * bridge once it is mounted. A chosen price travels back up through pick, which hands it to the
 * owner and closes the popover. No conversion happens here.
 */
import History from '@mui/icons-material/History';
import LinearProgress from '@mui/material/LinearProgress';
import ListItemText from '@mui/material/ListItemText';
import MenuItem from '@mui/material/MenuItem';
import MenuList from '@mui/material/MenuList';
import Popover from '@mui/material/Popover';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { ON_WAY_BACK } from '@renderer/foundation/page/way-back';
import { accepted } from '@renderer/foundation/requests/failures';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { formatCurrency } from '@shared/format/currency';
import { ymd } from '@shared/format/days';
import { fmtQty } from '@shared/format/plain-numbers';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';

interface LastSalePricesProps {
  itemId: number;
  nameId: number;
  /** The price is as stored: before tax and per base unit. */
  onPick: (price: number) => void;
}

/**
 * The popover exists just while there is an anchor. Many lines can therefore carry this button
 * without a request for each of them; the list loads after a press.
 */
export function LastSalePricesButton({ onPick, ...sales }: LastSalePricesProps) {
  const { t } = useTranslation('sales');
  // Holds the pressed button, which both opens the popover and tells it where to stand.
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  // Wraps the owner's onPick, so that the list need not know that it sits in a popover.
  const pick = (price: number) => {
    onPick(price);
    setAnchor(null);
  };
  return (
    <>
      <button
        type="button"
        className="icon-button"
        {...ON_WAY_BACK}
        aria-label={t('lines.lastPrices')}
        title={t('lines.lastPrices')}
        onClick={({ currentTarget }) => setAnchor(currentTarget)}
      >
        <History fontSize="small" />
      </button>
      {anchor && (
        <Popover
          open
          anchorEl={anchor}
          onClose={() => setAnchor(null)}
          anchorOrigin={{ vertical: 'bottom', horizontal: 'left' }}
        >
          <Typography variant="subtitle2" sx={{ px: 2, pt: 1.5, minWidth: 220 }}>
            {t('lines.lastPrices')}
          </Typography>
          <LastSalePrices {...sales} onPick={pick} />
        </Popover>
      )}
    </>
  );
}

/**
 * Goes through three states in turn: a progress bar, a note that there are no prices, or the menu.
 */
function LastSalePrices({ itemId, nameId, onPick }: LastSalePricesProps) {
  const { t } = useTranslation('sales');
  // The reply passes through accepted before its rows are used, so a refused request is dealt with
  // there and not in the list.
  const { rows, loading } = useRows(async () => accepted(await borvik.db.TXN_LAST_SALE_PRICES({ itemId, nameId })), '');
  // Has to come before the check for no rows, or the note about missing prices could show while
  // the answer is still under way.
  if (loading) return <LinearProgress sx={{ m: 2 }} />;
  if (rows.length === 0) {
    return (
      <Typography variant="body2" color="textSecondary" sx={{ px: 2, py: 1.5 }}>
        {t('lines.noLastPrices')}
      </Typography>
    );
  }
  // The focus moves into the menu as it appears, so a price can be chosen with the arrow keys and
  // Enter. An entry shows the price with its date and quantity below, but hands over the bare
  // price.
  return (
    <MenuList autoFocusItem>
      {rows.map(({ date, price, quantity }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: one invoice may hold the item twice
        <MenuItem key={index} onClick={() => onPick(price)}>
          <ListItemText primary={formatCurrency(price)} secondary={`${ymd(date)} · ${fmtQty(quantity)}`} />
        </MenuItem>
      ))}
    </MenuList>
  );
}
