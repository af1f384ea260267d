import ArrowDownward from '@mui/icons-material/ArrowDownward';
import ArrowUpward from '@mui/icons-material/ArrowUpward';
import Button from '@mui/material/Button';
import Paper from '@mui/material/Paper';
import Table from '@mui/material/Table';
import TableBody from '@mui/material/TableBody';
import TableCell from '@mui/material/TableCell';
import TableHead from '@mui/material/TableHead';
import TableRow from '@mui/material/TableRow';
import Typography from '@mui/material/Typography';
import { NumericFilters } from '@renderer/foundation/forms/numeric-filters';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { DEFAULT_ITEM_HEADERS_ORDER, fullColumnOrder, headersOrderValue } from '@shared/printing/item-column-order';
import {
  ADDITIONAL_CESS_COLUMN,
  type ColumnSettings,
  columnDef,
  type ItemColumnId,
  itemDetailHeader,
  UNIT_COLUMN,
} from '@shared/printing/item-columns';
import { Queries } from '@shared/settings/keys';
import { Fragment, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { useMayChange } from '../model/page-right';
import { usePageState, usePrintValue, useSettingsModel } from '../model/use-settings';
import { SettingNote } from '../rows/setting-group';
import { SettingField, TextRow } from '../rows/text-row';
import { isColumnOn, movedColumn } from './column-moves';

/** The columns that have no place of their own, by the column that they follow. */
const FOLLOWERS: Partial<Record<ItemColumnId, { id: string; column: ColumnSettings }>> = {
  qty: { id: 'unit', column: UNIT_COLUMN },
  tax: { id: 'cess', column: ADDITIONAL_CESS_COLUMN },
};

/** The header, width and place of each column of the printed item table. */
export function ItemTableLayoutSettings({ disabled }: { disabled: boolean }) {
  const { t } = useTranslation('settings');
  const { get, handleSelect } = useSettingsModel();
  // As texts, so that typing a header does not redraw the whole table.
  const order = usePrintValue((read) => fullColumnOrder(read).join()).split(',') as ItemColumnId[];
  const printed = usePageState(({ values }) => order.filter((id) => isColumnOn(values, id)).join()).split(',');
  const orderFixed = !useMayChange(Queries.SETTING_PRINT_ITEM_HEADERS_ORDER) || disabled;
  const saveOrder = (text: string) => handleSelect(Queries.SETTING_PRINT_ITEM_HEADERS_ORDER, text);
  const moveButton = (id: ItemColumnId, step: -1 | 1) => (
    <ActionIcon
      label={t(step < 0 ? 'page.print.moveLeft' : 'page.print.moveRight', { name: t(`page.print.columnNames.${id}`) })}
      icon={step < 0 ? <ArrowUpward /> : <ArrowDownward />}
      disabled={orderFixed || id === order.at(step < 0 ? 0 : -1)}
      onClick={() => saveOrder(headersOrderValue(movedColumn(get().values, order, id, step)))}
    />
  );

  return (
    <>
      <SettingNote>{t('page.print.layoutHelp')}</SettingNote>
      <Paper variant="outlined" sx={{ overflowX: 'auto', mb: 1 }}>
        <Table size="small" sx={{ '& td, & th': { px: 0.75, py: 0.5 } }}>
          <TableHead>
            <TableRow>
              <TableCell>{t('page.print.column')}</TableCell>
              <TableCell>{t('page.print.header')}</TableCell>
              <TableCell sx={{ width: 92, minWidth: 92 }}>{t('page.print.width')}</TableCell>
              <TableCell>{t('page.print.order')}</TableCell>
            </TableRow>
          </TableHead>
          <TableBody>
            {order.map((id) => (
              <Fragment key={id}>
                <ColumnRow id={id} column={columnDef(id)} faded={!printed.includes(id)} disabled={disabled}>
                  {moveButton(id, -1)}
                  {moveButton(id, 1)}
                </ColumnRow>
                {FOLLOWERS[id] && <ColumnRow {...FOLLOWERS[id]} disabled={disabled} />}
              </Fragment>
            ))}
          </TableBody>
        </Table>
      </Paper>
      <Button size="small" disabled={orderFixed} onClick={() => saveOrder(DEFAULT_ITEM_HEADERS_ORDER)}>
        {t('page.print.resetOrder')}
      </Button>
      <TextRow
        id="settings-min-item-rows"
        help={t('page.print.minRowsHelp')}
        setting={Queries.SETTING_MIN_ITEM_ROWS_ON_TXN_PDF}
        unset="0"
        filter={NumericFilters.whole(0, 50)}
        disabled={disabled}
      />
    </>
  );
}

interface ColumnRowProps {
  id: string;
  column: ColumnSettings;
  faded?: boolean;
  disabled: boolean;
  /** Its order buttons. */
  children?: ReactNode;
}

function ColumnRow({ id, column, faded, disabled, children }: ColumnRowProps) {
  const { t } = useTranslation('settings');
  const { headerKey, headerDefault, detailKey, ratioKey, ratioDefault } = column;
  const name = t(`page.print.columnNames.${id}`);
  const detail = usePrintValue((get) => detailKey && itemDetailHeader(get, detailKey));
  return (
    <TableRow>
      <TableCell sx={{ color: faded ? 'text.secondary' : undefined }}>{name}</TableCell>
      <TableCell>
        {headerKey ? (
          <SettingField
            setting={headerKey}
            unset={headerDefault}
            disabled={disabled}
            name={t('page.print.headerOf', { name })}
          />
        ) : (
          <Typography variant="caption" color="textSecondary">
            {detail ? t('page.print.namedElsewhere', { name: detail }) : t('page.print.fixedTaxHeader')}
          </Typography>
        )}
      </TableCell>
      <TableCell>
        <SettingField
          setting={ratioKey}
          unset={ratioDefault}
          filter={NumericFilters.amount(2)}
          disabled={disabled}
          name={t('page.print.widthOf', { name })}
        />
      </TableCell>
      <TableCell sx={{ whiteSpace: 'nowrap' }}>{children}</TableCell>
    </TableRow>
  );
}
