import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import CircularProgress from '@mui/material/CircularProgress';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { listReturnHref } from '@renderer/foundation/page/list-memory';
import { type PageActions, PageHeader } from '@renderer/foundation/page/page-header';
import { PageTabs } from '@renderer/foundation/page/page-tabs';
import { BalanceChip, DetailScreen } from '@renderer/foundation/page/screens';
import { formatQty } from '@renderer/foundation/reports/cell-texts';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { useFeature } from '@renderer/foundation/settings/snapshot';
import type { ItemListRow } from '@shared/ipc/operations/items';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useParams } from 'react-router';
import { itemRowActions, useItemActionContext } from '../item-actions';
import { readCategoryNames, readItems } from '../item-reads';
import { isService, itemQtyTone, itemUnitText } from '../item-rows';
import { useItemControls } from '../use-item-controls';
import { productHeaderFields } from './header-figures';
import { ItemImages } from './item-images';
import { ItemTransactionsPanel, useItemTransactions } from './item-transactions-panel';

interface NamedItem {
  item: ItemListRow;
  categoryName?: string;
  unitText?: string;
}

async function readItem(itemId: number, categoriesOn: boolean, unitsOn: boolean): Promise<NamedItem | null> {
  const [items, categoryNames, units] = await Promise.all([
    readItems(),
    categoriesOn ? readCategoryNames() : undefined,
    unitsOn ? borvik.db.ITEMS_GET_UNITS().catch(() => undefined) : undefined,
  ]);
  const item = items.find(({ id }) => id === itemId);
  if (!item) return null;
  const unitText = Array.isArray(units) ? itemUnitText(item, units) : undefined;
  return { item, categoryName: categoryNames?.get(item.categoryId), unitText };
}

/** The page of one product or service. */
export function ItemDetailPage() {
  const { id } = useParams();
  return <ItemOfAddress key={id} itemId={Number(id)} />;
}

function ItemOfAddress({ itemId }: { itemId: number }) {
  const { t } = useTranslation('items');
  const categoriesOn = useFeature('item_category_enabled');
  const unitsOn = useFeature('unit_conversion_enabled');
  const { value, loading, error, reload } = useLoaded(
    () => readItem(itemId, categoriesOn, unitsOn),
    t('list.loadFailed'),
    `${categoriesOn} ${unitsOn}`,
  );
  const backTo = { label: t('title'), href: listReturnHref('/items') };
  if (value) return <ItemDetail {...value} backTo={backTo} reloading={loading} onReload={reload} />;
  return (
    <>
      <PageHeader title={t('title')} backTo={backTo} />
      <Box sx={{ m: 'auto', p: 2 }}>
        {loading ? (
          <CircularProgress aria-label={t('common:loading.default')} />
        ) : (
          <Alert severity={error ? 'error' : 'info'}>{error ?? t('detail.notFound')}</Alert>
        )}
      </Box>
    </>
  );
}

interface ItemDetailProps extends NamedItem {
  backTo: { label: string; href: string };
  reloading: boolean;
  onReload: () => void;
}

function ItemDetail({ item, backTo, reloading, onReload, ...names }: ItemDetailProps) {
  const { t } = useTranslation('items');
  const [tab, setTab] = useState<'transactions' | 'images'>('transactions');
  const transactions = useItemTransactions(item);
  const refresh = () => {
    onReload();
    void transactions.reload();
  };

  const context = useItemActionContext();
  const { rights, stockOn } = context;
  const { controlsOf, dialogs } = useItemControls([item], refresh);
  const controls = controlsOf(item);
  const offered = itemRowActions(item, context);
  const action = (id: keyof typeof controls, kind: 'secondary' | 'overflow') =>
    offered.includes(id) && { id, kind, ...controls[id] };
  const actions: PageActions = [
    action('edit', 'secondary'),
    action('barcode', 'secondary'),
    action('rates', 'overflow'),
    action('serials', 'overflow'),
  ];
  const primaryAction = offered.includes('adjust') && (
    <Button variant="contained" startIcon={controls.adjust.icon} onClick={controls.adjust.onClick}>
      {controls.adjust.label}
    </Button>
  );
  const headline = stockOn && !isService(item) && (
    <BalanceChip label={`${t('detail.header.stock')}: ${formatQty(item.qty)}`} tone={itemQtyTone(item)} />
  );

  const figures = productHeaderFields(item, { stockOn, showCosts: rights.purchasePrice, ...names })
    .map(({ key, text }) => `${t(`detail.header.${key}`)}: ${text}`)
    .join(' · ');
  const views = isService(item) ? (['transactions'] as const) : (['transactions', 'images'] as const);
  const tabs = (
    <Box sx={{ display: 'flex', alignItems: 'center', gap: 2 }}>
      <Box sx={{ flexShrink: 0 }}>
        <PageTabs
          label={item.itemName}
          tabs={views.map((value) => ({ value, label: t(`products.tabs.${value}`) }))}
          value={tab}
          onChange={setTab}
        />
      </Box>
      <Typography variant="secondary" noWrap title={figures} sx={{ marginInlineStart: 'auto' }}>
        {figures}
      </Typography>
    </Box>
  );

  return (
    <DetailScreen
      header={{
        title: item.itemName,
        backTo,
        headline,
        onRefresh: refresh,
        refreshing: reloading,
        actions,
        primaryAction,
      }}
      tabs={tabs}
    >
      {tab === 'transactions' ? (
        <ItemTransactionsPanel item={item} loaded={transactions} rights={rights} onChanged={refresh} />
      ) : (
        <ItemImages item={item} />
      )}
      {dialogs}
    </DetailScreen>
  );
}
