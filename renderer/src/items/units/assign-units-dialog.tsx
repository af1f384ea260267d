/*
 * Gives one unit, and if wanted a conversion, to several items at once. The step follows from the
 * chosen items: while there are none the item list shows, and afterwards the choice of unit. Going
 * back empties them, but the chosen unit is kept. Saving sends all items in one request, then
 * reports to the caller and closes.
 */
import { borvik } from '@renderer/bridge';
import { ChoiceField } from '@renderer/foundation/forms/choice-field';
import { Modal } from '@renderer/foundation/forms/dialogs';
import { DialogFormBody } from '@renderer/foundation/forms/forms';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import type { ItemListRow, ItemUnitListRow, UnitMappingRow } from '@shared/ipc/operations/items';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { SelectItemsDialog } from '../select-items-dialog';
import { unitChoices, unitConversionsFor } from './unit-rules';

interface AssignUnitsDialogProps {
  /** The items that have no unit yet. */
  candidates: readonly ItemListRow[];
  units: readonly ItemUnitListRow[];
  mappings: readonly UnitMappingRow[];
  /**
   * Called once the units are assigned, just before `onClose`.
   */
  onDone: () => void;
  onClose: () => void;
}

/** Two steps: which items, then which unit. Mounted afresh for each use. */
export function AssignUnitsDialog({ candidates, units, mappings, onDone, onClose }: AssignUnitsDialogProps) {
  const { t } = useTranslation('items', { keyPrefix: 'units' });
  const { busy, run } = useAction();
  const [itemIds, setItemIds] = useState<number[]>([]);
  // The two are set together because a conversion belongs to its base unit: choosing another base
  // puts `mappingId` back to 0. In both, 0 means that nothing is chosen.
  const [{ baseUnitId, mappingId }, setUnit] = useState({ baseUnitId: 0, mappingId: 0 });
  // Only conversions that start from the chosen base unit. If there are none, their field is
  // disabled.
  const conversions = unitConversionsFor(mappings, units, baseUnitId);

  const assign = () =>
    run(ErrorCode.ERROR_UNIT_MAPPING_UPDATE_FAILED, async () => {
      // No conversion is 0 in the field but null in the request. If the request or `accepted`
      // throws, neither callback below runs and the dialog stays open with its choices.
      const answer = await borvik.db.ITEMS_ASSIGN_UNITS({ itemIds, baseUnitId, mappingId: mappingId || null });
      showToast.success(accepted(answer).message);
      onDone();
      onClose();
    });

  if (itemIds.length === 0) {
    return (
      <SelectItemsDialog
        open
        title={t('assign.title')}
        intro={t('assign.intro')}
        items={candidates}
        confirmLabel={t('assign.next')}
        onConfirm={setItemIds}
        onClose={onClose}
      />
    );
  }
  // While the request runs, closing does nothing and Back is disabled, so the dialog stays until
  // the answer is there. Save needs a base unit, but no conversion.
  return (
    <Modal
      open
      size="form-s"
      title={t('assign.unitTitle', { count: itemIds.length })}
      onClose={busy ? () => {} : onClose}
      cancelLabel={false}
      secondaryAction={{ label: t('assign.back'), onClick: () => setItemIds([]), disabled: busy }}
      primaryAction={{ label: t('assign.save'), onClick: assign, disabled: !baseUnitId, loading: busy }}
    >
      <DialogFormBody>
        <ChoiceField
          autoFocus
          label={t('baseUnit')}
          choices={unitChoices(units)}
          value={baseUnitId}
          onChange={(baseUnitId) => setUnit({ baseUnitId, mappingId: 0 })}
        />
        <ChoiceField
          label={t('conversion')}
          disabled={conversions.length === 0}
          none={t('noConversion')}
          choices={conversions.map(({ id, text }) => ({ id, name: text }))}
          value={mappingId}
          onChange={(mappingId) => setUnit({ baseUnitId, mappingId })}
        />
      </DialogFormBody>
    </Modal>
  );
}
