/*
 * Supplies the controls of a form's top bar: switches for cash sale, reverse charge and prices
 * with tax on one side, and the choice of firm, calculator and settings on the other. Each control
 * shows a value of the form and hands a change straight back to it, without state of its own. The
 * switches spread `KEEPS_TYPING`, so that using them does not interrupt the field in use.
 */
import CalculateOutlined from '@mui/icons-material/CalculateOutlined';
import SettingsOutlined from '@mui/icons-material/SettingsOutlined';
import Box from '@mui/material/Box';
import InputAdornment from '@mui/material/InputAdornment';
import MenuItem from '@mui/material/MenuItem';
import Select from '@mui/material/Select';
import Switch from '@mui/material/Switch';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { KEEPS_TYPING } from '@renderer/foundation/page/left-field';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { loadFirms, pickFirm } from '@renderer/foundation/settings/firms';
import { fieldWidth, weight } from '@renderer/theme/tokens';
import { TAX_INCLUSIVE } from '../amounts/line-row';
import { BarSwitch, ReverseChargeSwitch } from '../footer/reverse-charge-switch';
import type { TxnFormModel } from '../form/use-txn-form';
import { useFormTexts } from '../form-texts';
import { inclusiveTaxToggleShown } from '../kinds/field-settings';
import { isSale } from '../kinds/form-kinds';

export function BarSwitches({ form }: { form: TxnFormModel }) {
  const t = useFormTexts();
  const { draft, change, editId, columns } = form;
  // False for a new document, which has no saved one. The rule below gets it along with whether
  // the form is editing.
  const savedInclusive = draft.saved?.txn_tax_inclusive === TAX_INCLUSIVE;
  // The switch needs a tax column, its dropdown setting and at least one tax code to be of use.
  // Only then does the rule for the document type decide.
  const offersInclusive =
    columns.tax &&
    columns.taxInclusiveDropdown &&
    form.taxCodes.length > 0 &&
    inclusiveTaxToggleShown(draft.txnType, editId !== undefined, savedInclusive, form.read);
  // Cash or credit can be switched here just while a sale is new; an edited one does not show the
  // switch.
  return (
    <Box sx={{ display: 'flex', alignItems: 'center', gap: 3 }}>
      {isSale(draft.txnType) && !editId && (
        <CashSwitch cashSale={draft.cashSale} onChange={(cashSale) => change({ cashSale })} />
      )}
      {form.fields.reverseCharge && (
        <ReverseChargeSwitch
          checked={draft.header.reverseCharge}
          onChange={(reverseCharge) => form.setHeader({ reverseCharge })}
        />
      )}
      {offersInclusive && (
        <BarSwitch
          label={t('bar.pricesIncludeTax')}
          checked={draft.taxInclusive}
          onChange={(taxInclusive) => change({ taxInclusive })}
        />
      )}
    </Box>
  );
}

function CashSwitch({ cashSale, onChange }: { cashSale: boolean; onChange: (cashSale: boolean) => void }) {
  const t = useFormTexts();
  // One of the two words beside the switch. `holds` tells whether its side is the current one,
  // which is then bold and does nothing when pressed. The other word reports its own side: `true`
  // for cash, `false` for credit.
  const side = (key: string, holds: boolean) => (
    <Typography
      variant="body2"
      // A press on a word means that side. The label would turn the switch, and a bill on credit into a paid one.
      onClick={(event) => {
        event.preventDefault();
        if (!holds) onChange(key === 'bar.cash');
      }}
      color={holds ? 'primary' : 'textSecondary'}
      sx={{ fontWeight: holds ? weight.bold : undefined }}
    >
      {t(key)}
    </Typography>
  );
  // As this is a label, a press on the gap between a word and the switch still turns the switch.
  return (
    <Box
      component="label"
      {...KEEPS_TYPING}
      sx={{ display: 'flex', alignItems: 'center', gap: 0.5, cursor: 'pointer' }}
    >
      {side('bar.credit', !cashSale)}
      <Switch
        size="small"
        checked={cashSale}
        onChange={(_, on) => onChange(on)}
        slotProps={{ input: { role: 'switch', 'aria-label': t('bar.cashSale') } }}
      />
      {side('bar.cash', cashSale)}
    </Box>
  );
}

export function BarEnd({ form, onSettings }: { form: TxnFormModel; onSettings: () => void }) {
  const t = useFormTexts();
  return (
    <>
      {form.multiFirm && <FirmSelect value={form.firmId} onChange={form.chooseFirm} />}
      <ActionIcon
        label={t('bar.calculator')}
        icon={<CalculateOutlined />}
        onClick={() => borvik.app.openCalculator()}
      />
      <ActionIcon label={t('bar.settings')} icon={<SettingsOutlined />} onClick={onSettings} />
    </>
  );
}

/**
 * The choice among the company's firms. It is controlled by `value`, so a new choice shows once
 * the form passes it back.
 */
export function FirmSelect({ value, onChange }: { value: number | null; onChange: (firmId: number) => void }) {
  const label = useFormTexts()('bar.firm');
  const firms = useRows(loadFirms, '').rows;
  // With fewer than two firms there is nothing to choose. This has to stay below the hooks, which
  // must run at every render.
  if (firms.length < 2) return null;
  // What is shown comes from `pickFirm`, not from `value` directly. `onChange` does not run for
  // that pick, only when the user chooses.
  return (
    <Select
      value={pickFirm(firms, value)?.firmId}
      onChange={({ target }) => onChange(Number(target.value))}
      startAdornment={<InputAdornment position="start">{label}</InputAdornment>}
      inputProps={{ 'aria-label': label }}
      sx={{ maxWidth: fieldWidth.lg }}
    >
      {firms.map(({ firmId, firmName }) => (
        <MenuItem key={firmId} value={firmId}>
          {firmName}
        </MenuItem>
      ))}
    </Select>
  );
}
