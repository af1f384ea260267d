import type { ExportColumn } from '@renderer/foundation/lists/list-output';
import type { Party } from '@shared/ipc/operations/parties';
import { type PartyColumnsContext, partyExportColumns } from './party-list-columns';

const GST_TYPES = ['', 'regular', 'composition'] as const;

/** The list with all that another company needs to import its parties as they are. */
export const partyWorkbookColumns = (context: PartyColumnsContext): ExportColumn<Party>[] => [
  ...partyExportColumns(context),
  { header: 'Address', value: ({ address }) => address ?? '', optional: true },
  { header: 'Shipping Address', value: ({ nameShippingAddress }) => nameShippingAddress ?? '', optional: true },
  { header: 'State', value: ({ nameState }) => nameState ?? '', optional: true },
  {
    header: 'GST Type',
    value: ({ nameCustomerType }) => {
      const type = GST_TYPES[nameCustomerType ?? 0];
      return type ? context.t(`form.gstTypes.${type}`) : '';
    },
    optional: true,
  },
];
