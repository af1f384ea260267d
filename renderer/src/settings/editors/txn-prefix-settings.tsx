import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Chip from '@mui/material/Chip';
import MenuItem from '@mui/material/MenuItem';
import Stack from '@mui/material/Stack';
import TextField from '@mui/material/TextField';
import Tooltip from '@mui/material/Tooltip';
import { borvik } from '@renderer/bridge';
import { atMost } from '@renderer/foundation/forms/at-most';
import { FilterSelect } from '@renderer/foundation/lists/filter-select';
import { Panel } from '@renderer/foundation/page/screens';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted, ipcFailure } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { checksOf, useUrpAccess } from '@renderer/foundation/rights/access';
import { useSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import { fieldWidth } from '@renderer/theme/tokens';
import type { PrefixTypeSettings } from '@shared/ipc/operations/prefixes';
import { type FeatureName, isFeatureOn } from '@shared/settings/feature-switches';
import { PREFIX_MAX_LENGTH } from '@shared/text-limits';
import { DEFAULT_PREFIX_FIRM_ID } from '@shared/vocabulary/number-prefixes';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { usePageState } from '../model/use-settings';
import { SettingNote } from '../rows/setting-group';

const NONE = 0;

const CHECKS = checksOf('TRANSACTION_SETTINGS');

/** The switches without which a kind of document does not exist. */
const FEATURE_OF: Readonly<Record<number, FeatureName | undefined>> = {
  [TxnTypeConstant.TXN_TYPE_SALE_ORDER]: 'order_form_enabled',
  [TxnTypeConstant.TXN_TYPE_PURCHASE_ORDER]: 'order_form_enabled',
  [TxnTypeConstant.TXN_TYPE_ESTIMATE]: 'estimate_enabled',
  [TxnTypeConstant.TXN_TYPE_DELIVERY_CHALLAN]: 'delivery_challan_enabled',
};

/** Sends one change and answers whether it was stored. */
type Step = (failed: string, send: () => Promise<unknown>) => Promise<boolean>;

export function TxnPrefixSettings() {
  const { t } = useTranslation('settings');
  const settings = useSettingsSnapshot();
  const firms = usePageState((state) => state.firms);
  const [chosenId, setChosenId] = useState(DEFAULT_PREFIX_FIRM_ID);
  // The first firm of a company may have been deleted.
  const firmId = (firms.find((firm) => firm.firmId === chosenId) ?? firms[0])?.firmId ?? chosenId;
  const {
    rows: kinds,
    error,
    reload,
  } = useRows(async () => accepted(await borvik.db.PREFIX_GET_SETTINGS({ firmId })), t('prefixes.loadFailed'), firmId);
  const { busy, run } = useAction();
  const step: Step = (failed, send) =>
    run(failed, async () => {
      const failure = ipcFailure(await send().finally(reload), failed);
      if (failure) throw new Error(failure);
    });
  const exists = ({ txnType }: PrefixTypeSettings) =>
    !FEATURE_OF[txnType] || isFeatureOn(settings, FEATURE_OF[txnType]);

  return (
    <Stack sx={{ gap: 1.5 }}>
      <SettingNote>{t('prefixes.help')}</SettingNote>
      {firms.length > 1 && (
        <FilterSelect
          label={t('common:list.firm')}
          width={fieldWidth.lg}
          value={String(firmId)}
          options={firms.map((firm) => ({
            value: String(firm.firmId),
            label: firm.firmName || t('prefixes.unnamedFirm', { id: firm.firmId }),
          }))}
          onChange={(id) => setChosenId(Number(id))}
        />
      )}
      {error && <Alert severity="error">{error}</Alert>}
      <Box sx={{ display: 'grid', gridTemplateColumns: 'repeat(auto-fill, minmax(240px, 1fr))', gap: 1.5 }}>
        {kinds.filter(exists).map((kind) => (
          <PrefixPanel key={kind.txnType} kind={kind} firmId={firmId} busy={busy} step={step} />
        ))}
      </Box>
    </Stack>
  );
}

function PrefixPanel({
  kind,
  firmId,
  busy,
  step,
}: {
  kind: PrefixTypeSettings;
  firmId: number;
  busy: boolean;
  step: Step;
}) {
  const { t } = useTranslation('settings');
  const { txnType, label, defaultId, prefixes } = kind;
  const [typed, setTyped] = useState('');
  const { allowed } = useUrpAccess(CHECKS);

  function chooseDefault(chosen: number): void {
    const id = chosen === NONE ? defaultId : chosen;
    if (id) void step(t('prefixes.updateFailed'), () => borvik.db.PREFIX_UPDATE({ id, isDefault: chosen !== NONE }));
  }

  async function add(): Promise<void> {
    const value = typed.trim();
    if (!value) return showToast.error(t('prefixes.empty'));
    const send = () => borvik.db.PREFIX_SAVE({ firmId, txnType, value, isDefault: true });
    if (await step(t('prefixes.addFailed'), send)) setTyped('');
  }

  const remove = (id: number) => step(t('prefixes.deleteFailed'), () => borvik.db.PREFIX_DELETE({ id }));

  return (
    <Panel sx={{ display: 'flex', flexDirection: 'column', gap: 1.5 }}>
      <TextField
        select
        label={t('prefixes.label', { label })}
        disabled={busy || !allowed.modify}
        value={defaultId ?? NONE}
        onChange={({ target }) => chooseDefault(Number(target.value))}
      >
        <MenuItem value={NONE}>{t('page.none')}</MenuItem>
        {prefixes.map(({ id, value }) => (
          <MenuItem key={id} value={id}>
            {value}
          </MenuItem>
        ))}
      </TextField>
      {prefixes.length > 0 && (
        <Stack direction="row" sx={{ flexWrap: 'wrap', gap: 0.5 }}>
          {prefixes.map(({ id, value, used }) => (
            <Tooltip key={id} describeChild title={used ? t('prefixes.used') : allowed.delete && t('prefixes.delete')}>
              <Chip
                label={value}
                color={id === defaultId ? 'primary' : 'default'}
                variant={id === defaultId ? 'filled' : 'outlined'}
                onDelete={used || busy || !allowed.delete ? undefined : () => remove(id)}
              />
            </Tooltip>
          ))}
        </Stack>
      )}
      <Stack direction="row" sx={{ gap: 1, mt: 'auto' }}>
        <TextField
          fullWidth
          disabled={!allowed.add}
          placeholder={t('prefixes.new')}
          value={typed}
          onChange={({ target }) => setTyped(target.value)}
          onKeyDown={({ key }) => key === 'Enter' && add()}
          {...atMost(PREFIX_MAX_LENGTH)}
        />
        <Button variant="outlined" disabled={busy || !allowed.add} onClick={add}>
          {t('common:actions.add')}
        </Button>
      </Stack>
    </Panel>
  );
}
