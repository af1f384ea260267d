import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Chip from '@mui/material/Chip';
import CircularProgress from '@mui/material/CircularProgress';
import Stack from '@mui/material/Stack';
import ToggleButton from '@mui/material/ToggleButton';
import ToggleButtonGroup from '@mui/material/ToggleButtonGroup';
import Typography from '@mui/material/Typography';
import { PageTabs } from '@renderer/foundation/page/page-tabs';
import { WrongEntriesContext } from '@renderer/foundation/state/wrong-entries';
import { ItemType } from '@shared/items/item-types';
import { use, useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { GalleryTab } from './gallery-tab';
import { GeneralTab } from './general-tab';
import { isProduct, showsStock, typeSwitchLocked } from './item-rules';
import type { ItemFormValues } from './item-values';
import { PricingTab } from './pricing-tab';
import { StockTab } from './stock-tab';
import type { ItemFormState } from './use-item-form';

const QUICK_TABS = ['general', 'pricing'] as const;

/** The tabs of the fields that a refused save may mark; all others stand on the first. */
const TAB_OF: Partial<Record<keyof ItemFormValues, string>> = {
  discount: 'pricing',
  wholesalePrice: 'pricing',
  wholesaleMinQty: 'pricing',
  asOfDate: 'stock',
};

interface ItemFormBodyProps {
  form: ItemFormState;
  /** While it is given, only the first two tabs show. */
  onMoreDetails?: () => void;
}

const errorTabs = ({ errors }: ItemFormState) =>
  (Object.keys(errors) as (keyof ItemFormValues)[]).map((field) => TAB_OF[field] ?? 'general');

/** What the item form shows on a page and in a dialog alike. */
export function ItemFormBody({ form, onMoreDetails }: ItemFormBodyProps) {
  const { t } = useTranslation(['items', 'forms']);
  /** Unset until the user picks a tab; from then on the name field no longer takes the focus. */
  const [place, setPlace] = useState<number>();
  const entries = use(WrongEntriesContext);
  const furtherTabs = [
    ...(showsStock(form.values, form.context) ? (['stock'] as const) : []),
    ...(form.switches.images ? (['gallery'] as const) : []),
  ];
  const tabs = [...QUICK_TABS, ...(onMoreDetails ? [] : furtherTabs)];
  const tab = tabs[Math.min(place ?? 0, tabs.length - 1)]!;
  const [refusals, setRefusals] = useState(form.refusals);
  if (form.refusals !== refusals) {
    setRefusals(form.refusals);
    const wrong = tabs.findIndex((tab) => errorTabs(form).includes(tab));
    if (!errorTabs(form).includes(tab) && wrong >= 0) setPlace(wrong);
  }
  // The record would replace what was typed before it came.
  if (!form.loaded) return <Banners form={form} />;

  return (
    <Stack sx={{ gap: 2, maxWidth: 960 }}>
      {form.showsTypeSwitch && <TypeSwitch form={form} />}
      <Banners form={form} />
      <Stack
        direction="row"
        sx={{ alignItems: 'center', justifyContent: 'space-between', mt: -1, borderBottom: 1, borderColor: 'divider' }}
      >
        <PageTabs
          label={t('form.tabs.label')}
          tabs={tabs.map((value) => ({ value, label: t(`form.tabs.${value}`) }))}
          value={tab}
          // A wrong entry would go out of sight, and with its field be forgotten.
          onChange={(picked) => entries.show() || setPlace(tabs.indexOf(picked))}
        />
        {onMoreDetails && furtherTabs.length > 0 && (
          <Button size="small" onClick={onMoreDetails}>
            {t('forms:shell.moreDetails')}
          </Button>
        )}
      </Stack>
      <Box role="tabpanel" aria-label={t(`form.tabs.${tab}`)} sx={{ pt: 0.5 }}>
        {tab === 'general' && <GeneralTab form={form} autoFocus={place === undefined} />}
        {tab === 'pricing' && <PricingTab form={form} />}
        {tab === 'stock' && <StockTab form={form} />}
        {tab === 'gallery' && <GalleryTab form={form} />}
      </Box>
    </Stack>
  );
}

function TypeSwitch({ form }: { form: ItemFormState }) {
  const { t } = useTranslation('items');
  const isLocked = typeSwitchLocked(form.isEdit, form.record?.item);
  return (
    <Stack direction="row" sx={{ alignItems: 'center', gap: 1.5, flexWrap: 'wrap' }}>
      <Typography variant="body2">{t('form.itemTypeLabel')}</Typography>
      <ToggleButtonGroup
        exclusive
        size="small"
        color="primary"
        aria-label={t('form.itemTypeLabel')}
        disabled={isLocked}
        value={form.values.itemType}
        onChange={(_event, itemType: number | null) => itemType && form.change({ itemType })}
      >
        <ToggleButton value={ItemType.ITEM_TYPE_INVENTORY}>{t('form.product')}</ToggleButton>
        <ToggleButton value={ItemType.ITEM_TYPE_SERVICE} disabled={form.isEdit}>
          {t('form.service')}
        </ToggleButton>
      </ToggleButtonGroup>
      <Chip label={t(isProduct(form.values) ? 'form.productChip' : 'form.serviceChip')} />
      {isLocked && (
        <Typography variant="caption" color="textSecondary">
          {t('form.typeLockedHint')}
        </Typography>
      )}
    </Stack>
  );
}

function Banners({ form }: { form: ItemFormState }) {
  const { t } = useTranslation('items');
  const { banner } = form;
  const alert = useRef<HTMLDivElement>(null);
  // In a small window the form may be scrolled past it.
  useEffect(() => {
    if (banner) alert.current?.scrollIntoView({ block: 'nearest' });
  }, [banner]);
  return (
    <>
      {form.loadError && <Alert severity="error">{form.loadError}</Alert>}
      {!form.loaded && !form.loadError && (
        <Stack direction="row" role="status" sx={{ alignItems: 'center', gap: 1 }}>
          <CircularProgress size={16} aria-hidden />
          <Typography variant="secondary">{t('form.loading')}</Typography>
        </Stack>
      )}
      {banner && (
        <Alert ref={alert} severity="error" onClose={() => form.setBanner(undefined)}>
          {banner}
        </Alert>
      )}
    </>
  );
}
