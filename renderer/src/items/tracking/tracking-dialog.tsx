import Alert from '@mui/material/Alert';
import Button from '@mui/material/Button';
import Stack from '@mui/material/Stack';
import TextField from '@mui/material/TextField';
import Typography from '@mui/material/Typography';
import { atMost } from '@renderer/foundation/forms/at-most';
import { DialogBody, Modal, type ModalProps } from '@renderer/foundation/forms/dialogs';
import { DialogFormBody } from '@renderer/foundation/forms/forms';
import { useUnsavedChanges } from '@renderer/foundation/forms/unsaved-changes';
import { useScans } from '@renderer/foundation/input/scans/scan-places';
import { texts } from '@renderer/texts/texts';
import { AdjustmentType } from '@shared/items/item-types';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { type ReactNode, type RefObject, useEffect, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { onPastedList } from './pasted-list';

const CODE_MAX_LENGTH = 256;

/** The box in which the entries of a dialog scroll. */
export const ENTRIES_SX = {
  maxHeight: 320,
  overflow: 'auto',
  border: 1,
  borderColor: 'divider',
  borderRadius: 1,
} as const;

/** The key of a dialog's title, by the type of the document or stock adjustment. */
const TXN_TITLE: Readonly<Record<number, string>> = {
  [Type.TXN_TYPE_SALE]: 'sale',
  [Type.TXN_TYPE_SALE_RETURN]: 'saleReturn',
  [Type.TXN_TYPE_PURCHASE]: 'purchase',
  [Type.TXN_TYPE_PURCHASE_RETURN]: 'purchaseReturn',
  [Type.TXN_TYPE_DELIVERY_CHALLAN]: 'deliveryChallan',
  [Type.TXN_TYPE_SALE_ORDER]: 'saleOrder',
  [Type.TXN_TYPE_PURCHASE_ORDER]: 'purchaseOrder',
  [Type.TXN_TYPE_ESTIMATE]: 'estimate',
  [AdjustmentType.ADD]: 'addStock',
  [AdjustmentType.REDUCE]: 'reduceStock',
};

/** Such as "Sale Item - Batches"; without a type it is about the opening stock. */
export function trackingTitle(txnType: number | null | undefined, what: string): string {
  const kind = texts.t(`items:tracking.titles.${txnType == null ? 'opening' : (TXN_TITLE[txnType] ?? 'other')}`);
  return texts.t('items:tracking.title', { kind, what });
}

interface TrackingDialogProps extends Pick<ModalProps, 'open' | 'onClose' | 'size' | 'children'> {
  title: string;
  itemName?: string;
}

/** The frame of the dialogs that gather batches and serial numbers; its content draws a `TrackingBody`. */
export function TrackingDialog({ title, itemName, ...modal }: TrackingDialogProps) {
  const heading = (
    <>
      {title}
      {itemName && (
        <Typography variant="secondary" color="textSecondary" component="span" sx={{ display: 'block' }}>
          {itemName}
        </Typography>
      )}
    </>
  );
  return <Modal {...modal} title={heading} rawContent />;
}

interface TrackingBodyProps {
  /** Ends the dialog, and answers whether it did: something may have to be mended or read first. */
  onSave: () => boolean | Promise<boolean>;
  saveDisabled?: boolean;
  /** It asks before what was entered is lost. */
  isChanged: boolean;
  children: ReactNode;
}

export function TrackingBody({ onSave, saveDisabled, isChanged, children }: TrackingBodyProps) {
  const { t } = useTranslation();
  useUnsavedChanges(isChanged);
  return (
    <DialogBody
      cancelLabel={t('actions.close')}
      primaryAction={{ label: t('actions.save'), onClick: onSave, disabled: saveDisabled, shortcut: 'CTRL_S' }}
    >
      <DialogFormBody>{children}</DialogFormBody>
    </DialogBody>
  );
}

export function ErrorLine({ text }: { text?: string | null }) {
  return text ? <Alert severity="error">{text}</Alert> : null;
}

interface CodeInputProps {
  label: string;
  /** For a dialog that sends the focus back to the field. */
  inputRef?: RefObject<HTMLInputElement | null>;
  /** What is typed and not added yet: the dialog's Save may not lose it. */
  typed: string;
  onType: (text: string) => void;
  onAdd: (trimmed: string) => void;
  /** Takes a list that is pasted. */
  onAddAll?: (codes: string[]) => void;
  /** Adds a scan, and answers false for one that is meant for the document under this dialog. */
  takeScan: (code: string) => boolean | Promise<boolean>;
  /** Whether the text is a code that the dialog offers. */
  knows?: (text: string) => boolean;
}

/** Takes one code after another: those that are typed, and those that are scanned anywhere in its dialog. */
export function CodeInput({ label, inputRef, typed, onType, onAdd, onAddAll, takeScan, knows }: CodeInputProps) {
  const { t } = useTranslation();
  const ownInput = useRef<HTMLInputElement>(null);
  const input = inputRef ?? ownInput;
  // A button that takes an entry off the list goes with it. Whatever is typed next is meant for this field.
  useEffect(() => {
    if (document.activeElement === document.body) input.current?.focus();
  });
  const add = () => {
    onAdd(typed.trim());
    if (typed.trim()) onType('');
    input.current?.focus();
  };
  const scans = useScans<HTMLDivElement>({ knows, take: takeScan });
  return (
    <Stack ref={scans} direction="row" sx={{ gap: 1 }}>
      <TextField
        autoFocus
        fullWidth
        autoComplete="off"
        inputRef={input}
        label={label}
        value={typed}
        onChange={({ target }) => onType(target.value)}
        onKeyDown={(event) => {
          if (event.key !== 'Enter' || event.nativeEvent.isComposing) return;
          event.preventDefault();
          add();
        }}
        onPaste={onAddAll && onPastedList(onAddAll)}
        {...atMost(CODE_MAX_LENGTH)}
      />
      <Button variant="outlined" onClick={add}>
        {t('actions.add')}
      </Button>
    </Stack>
  );
}
