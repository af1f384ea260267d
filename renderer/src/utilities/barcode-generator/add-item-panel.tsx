/*
 * Lets the user choose an item by typing or scanning, set the number of its labels and hand both
 * to the caller. The chosen item lives in useLabelItem, while the count and the open state of the
 * list live here. The item is judged on each render, which decides the add button, the explanation
 * and the remedy offered; the typed count is judged only when the user adds. After a successful
 * add the panel returns to its starting state for the next item.
 */
import Add from '@mui/icons-material/Add';
import Alert from '@mui/material/Alert';
import Autocomplete from '@mui/material/Autocomplete';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Stack from '@mui/material/Stack';
import TextField from '@mui/material/TextField';
import Tooltip from '@mui/material/Tooltip';
import Typography from '@mui/material/Typography';
import { NumericTextField } from '@renderer/foundation/forms/numeric-fields';
import { NumericFilters } from '@renderer/foundation/forms/numeric-filters';
import { useScans } from '@renderer/foundation/input/scans/scan-places';
import { Panel } from '@renderer/foundation/page/screens';
import { showToast } from '@renderer/foundation/page/toasts';
import type { ItemOption } from '@renderer/foundation/transactions/item-option';
import { fieldWidth } from '@renderer/theme/tokens';
import { filterItems, itemByCode } from '@renderer/transactions/lines/item-picker/item-search';
import { formatCurrency } from '@shared/format/currency';
import { barcodeAddProblem, barcodeCodeChoice } from '@shared/printing/barcodes/label-queue';
import { type ReactNode, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { useLabelItem } from './use-label-item';

/**
 * Upper limit of the count field, whose lower limit is 1.
 */
const MOST_LABELS = 9999;
/**
 * For the fields that only show the chosen item's data. They are left out of the tab order, and
 * their labels stay raised so that they don't drop into the field while no item is chosen.
 */
const READ_ONLY = { htmlInput: { readOnly: true, tabIndex: -1 }, inputLabel: { shrink: true } };
/**
 * Turns a way out into the last part of a text key: 'generate' leads to problem.noCodeGenerate,
 * 'setCode' to problem.codeTooLong. Keep its keys in step with the answers of barcodeCodeChoice,
 * as they index this table.
 */
const NO_CODE_TEXT = { generate: 'noCodeGenerate', noRight: 'noCodeNoRight', setCode: 'codeTooLong' } as const;

interface AddItemPanelProps {
  /**
   * Called only after the item and the count have passed the check in add, with the count already
   * turned into a number.
   */
  onAdd: (item: ItemOption, labels: number) => void;
  /** Under the fields. */
  children: ReactNode;
}

/** Picks an item and the number of its labels; an item without a code can get one here. */
export function AddItemPanel({ onAdd, children }: AddItemPanelProps) {
  const { t } = useTranslation('utilities', { keyPrefix: 'barcode' });
  const navigate = useNavigate();
  const { items, item, choose, mayModify, generateCode, generating, error, clearError } = useLabelItem();
  // Holds the text as typed, so it can be empty for a while. It becomes a number only in add.
  const [count, setCount] = useState('1');
  // The list is controlled from here because a scan has to close it, which the Autocomplete
  // wouldn't do by itself.
  const [isListOpen, setListOpen] = useState(false);
  const picker = useRef<HTMLInputElement>(null);

  // Asked with a fixed count of 1, so the answer concerns the item alone. A problem with the typed
  // count therefore doesn't disable the button or show the alert; it comes as a toast when the
  // user presses the button.
  const problem = barcodeAddProblem(item, 1);
  // Set when the problem is one of the item's code. What it offers depends on whether the user may
  // modify items.
  const wayOut = barcodeCodeChoice(problem, mayModify);
  // The text of a way out takes precedence over the general text of the problem. Without a problem
  // this is null, and both the alert and the tooltip stay away.
  const reason = problem && t(`problem.${wayOut ? NO_CODE_TEXT[wayOut] : problem}`);

  // Scans are tied to the row with the picker and the count through the ref. A code that matches
  // none of the loaded items is answered with false, meaning not taken, and the chosen item stays
  // as it was.
  const scans = useScans<HTMLDivElement>({
    take(code) {
      const scanned = itemByCode(items, code);
      if (!scanned) return false;
      choose(scanned);
      // The list that the scanned digits have opened would lie over the button, and the click for that take another item.
      setListOpen(false);
      return true;
    },
  });

  // Checks again with the real count, since the check on render used 1. A refusal shows its reason
  // and returns early, so the item and the typed count remain for correction.
  function add() {
    const refusal = barcodeAddProblem(item, count);
    if (refusal) return showToast.error(t(`problem.${refusal}`));
    // The assertion relies on barcodeAddProblem refusing a missing item, so that check has to stay
    // ahead of this call.
    onAdd(item!, Number(count));
    choose(null);
    setCount('1');
    // The button is disabled now, and the next item is typed next.
    picker.current?.focus();
  }

  // The alert needs a chosen item as well as a reason, so an untouched panel shows no complaint,
  // though the button's tooltip still gives the reason. In the alert, 'generate' makes a code on
  // the spot, 'setCode' leaves for the item's edit page, and 'noRight' has no button and is shown
  // as an error.
  return (
    <Panel sx={{ display: 'flex', flexDirection: 'column', gap: 2 }}>
      <Typography variant="sectionTitle" component="h2">
        {t('addItem')}
      </Typography>
      <Stack ref={scans} direction="row" sx={{ gap: 1 }}>
        <Autocomplete
          fullWidth
          autoHighlight
          open={isListOpen}
          onOpen={() => setListOpen(true)}
          onClose={() => setListOpen(false)}
          options={items}
          value={item}
          onChange={(_event, picked) => choose(picked)}
          filterOptions={(options, { inputValue }) => filterItems(options, inputValue)}
          getOptionLabel={({ itemName }) => itemName}
          getOptionKey={({ id }) => id}
          isOptionEqualToValue={(one, other) => one.id === other.id}
          renderOption={({ key, ...entry }, { itemName, itemCode }) => (
            <li key={key} {...entry}>
              <Box sx={{ flex: 1, minWidth: 0, overflowWrap: 'anywhere' }}>{itemName}</Box>
              <Typography
                variant="caption"
                color={itemCode ? 'textSecondary' : 'warning'}
                sx={{ marginInlineStart: 1 }}
              >
                {itemCode || t('noCode')}
              </Typography>
            </li>
          )}
          renderInput={(input) => (
            <TextField
              {...input}
              required
              autoFocus
              inputRef={picker}
              label={t('itemName')}
              placeholder={t('itemPlaceholder')}
            />
          )}
        />
        <NumericTextField
          required
          label={t('labels')}
          filter={NumericFilters.whole(1, MOST_LABELS)}
          value={count}
          onChange={setCount}
          sx={{ width: fieldWidth.xs, flexShrink: 0 }}
        />
      </Stack>
      {item && reason && (
        <Alert
          severity={wayOut === 'noRight' ? 'error' : 'warning'}
          action={
            (wayOut === 'generate' || wayOut === 'setCode') && (
              <Button
                size="small"
                color="inherit"
                disabled={generating}
                onClick={() => (wayOut === 'generate' ? generateCode(item) : navigate(`/items/${item.id}/edit`))}
                sx={{ whiteSpace: 'nowrap' }}
              >
                {t(`wayOut.${wayOut}`)}
              </Button>
            )
          }
        >
          {reason}
        </Alert>
      )}
      {error && (
        <Alert severity="error" onClose={clearError}>
          {error}
        </Alert>
      )}
      <Stack direction="row" sx={{ gap: 1 }}>
        <TextField fullWidth label={t('itemCode')} value={item?.itemCode ?? ''} slotProps={READ_ONLY} />
        <TextField
          fullWidth
          label={t('salePrice')}
          value={item ? formatCurrency(item.salePrice) : ''}
          slotProps={READ_ONLY}
        />
      </Stack>
      <Tooltip title={reason} describeChild>
        <span>
          <Button fullWidth variant="outlined" startIcon={<Add />} disabled={problem !== null} onClick={add}>
            {t('addToQueue')}
          </Button>
        </span>
      </Tooltip>
      {children}
    </Panel>
  );
}
