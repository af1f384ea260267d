import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import type { CustomReportUdfField } from '@shared/reports/rows/transactions';
import { useMemo } from 'react';
import { useSearchParams } from 'react-router';
import type { FilterOverrides } from '../filters/filter-spec';

function overridesFor(fields: readonly CustomReportUdfField[], pickedKey: string | null): FilterOverrides {
  const ofSeveralFirms = new Set(fields.map(({ firmId }) => firmId)).size > 1;
  const options = fields.map(({ value, name, firmName }) => ({
    value,
    label: ofSeveralFirms && firmName ? `${name} (${firmName})` : name,
  }));
  const picked = fields.find(({ value }) => value === pickedKey);
  return {
    udfField: { hidden: fields.length === 0, options },
    udfValue: { hidden: !picked, type: picked?.isDate ? 'date' : 'text', month: picked?.monthOnly },
  };
}

/** The two filters by an additional field of the picked firm, or of any firm. */
export function useAdditionalFieldFilter() {
  const [address] = useSearchParams();
  const firmId = Number(address.get('firmId')) || 0;
  const pickedKey = address.get('udfField');
  const load = async () => accepted(await borvik.db.REPORT_CUSTOM_UDF_FIELDS_GET({ firmId })).data;
  const { value: fields, loading } = useLoaded(load, '', firmId);
  const filterOverrides = useMemo(
    () => overridesFor(fields?.filter((field) => !firmId || field.firmId === firmId) ?? [], pickedKey),
    [fields, firmId, pickedKey],
  );
  return {
    filterOverrides,
    /** Until its list is there the field counts as not picked, and the report would list everything. */
    hold: loading && Boolean(pickedKey),
    isOfOtherFirm: Boolean(firmId && pickedKey && Number.parseInt(pickedKey, 10) !== firmId),
  };
}
