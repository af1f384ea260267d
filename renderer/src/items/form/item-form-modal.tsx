import SettingsOutlined from '@mui/icons-material/SettingsOutlined';
import Box from '@mui/material/Box';
import { DialogBody, Modal } from '@renderer/foundation/forms/dialogs';
import { ENTER_GOES_ON } from '@renderer/foundation/input/going-on';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { ItemType } from '@shared/items/item-types';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { saveActions } from '../save-actions';
import { ItemFormBody } from './item-form-body';
import { type ItemFormOptions, type SavedItem, useItemForm } from './use-item-form';

/** Keeps the tabs under the mouse when a shorter one is picked. */
const MIN_BODY_HEIGHT = 360;

interface ItemFormModalProps extends Pick<ItemFormOptions, 'itemId' | 'initialName'> {
  open: boolean;
  onClose: () => void;
  /** Fixes the type of a new item; without it the settings decide. */
  itemType?: number;
  /** Called with nothing after "Save & New". The dialog stays open until it is done. */
  onItemSaved?: (item?: SavedItem) => unknown;
  noSaveAndNew?: boolean;
}

function titleKey(isEdit: boolean, itemType?: number): string {
  const isService = itemType === ItemType.ITEM_TYPE_SERVICE;
  if (isEdit) return isService ? 'form.editService' : 'form.editItem';
  if (isService) return 'form.newService';
  return itemType ? 'form.newProduct' : 'form.newItem';
}

/** Adds or edits an item over the screen that needs it. Every opening starts afresh. */
export function ItemFormModal({
  open,
  onClose,
  itemId,
  itemType,
  initialName,
  onItemSaved,
  noSaveAndNew,
}: ItemFormModalProps) {
  const { t } = useTranslation('items');
  const isEdit = itemId !== undefined;
  const [moreDetails, setMoreDetails] = useState(false);
  const [wasOpen, setWasOpen] = useState(open);
  if (open !== wasOpen) {
    setWasOpen(open);
    if (open) setMoreDetails(false);
  }
  const quick = !isEdit && !moreDetails;

  return (
    <Modal
      open={open}
      onClose={onClose}
      title={t(titleKey(isEdit, itemType))}
      size={quick ? 'form-m' : 'wide'}
      rawContent
    >
      <DialogForm
        itemId={itemId}
        lockedItemType={itemType}
        initialName={initialName}
        offersSaveAndNew={!isEdit && !noSaveAndNew}
        onMoreDetails={quick ? () => setMoreDetails(true) : undefined}
        onSaved={async (item, { andNew }) => {
          await onItemSaved?.(andNew ? undefined : item);
          if (!andNew) onClose();
        }}
      />
    </Modal>
  );
}

interface NewItemControllerProps extends Pick<ItemFormModalProps, 'open' | 'onClose'> {
  itemType: number;
  onItemAdded: () => void;
}

/** The dialog as a list opens it: for new items only, and only of the list's type. */
export const NewItemController = ({ onItemAdded, ...modal }: NewItemControllerProps) => (
  <ItemFormModal {...modal} onItemSaved={() => void onItemAdded()} />
);

interface DialogFormProps extends ItemFormOptions {
  offersSaveAndNew: boolean;
  onMoreDetails?: () => void;
}

function DialogForm({ offersSaveAndNew, onMoreDetails, ...options }: DialogFormProps) {
  const { t } = useTranslation('items');
  const form = useItemForm(options);
  return (
    <>
      {form.openSettings && (
        <Box sx={{ position: 'absolute', top: 12, insetInlineEnd: 52 }}>
          <ActionIcon label={t('form.settings')} icon={<SettingsOutlined />} onClick={form.openSettings} />
        </Box>
      )}
      <DialogBody
        submitOnEnter={false}
        {...saveActions(form.save, { saving: form.saving, loaded: form.loaded, single: !offersSaveAndNew })}
      >
        <Box {...ENTER_GOES_ON} sx={{ minHeight: MIN_BODY_HEIGHT }}>
          <ItemFormBody key={form.round} form={form} onMoreDetails={onMoreDetails} />
        </Box>
      </DialogBody>
    </>
  );
}
