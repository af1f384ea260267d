import Button from '@mui/material/Button';
import { showToast } from '@renderer/foundation/page/toasts';
import { readDataUrl } from '@renderer/items/pictures/picture-files';
import { FIRM_IMAGE_MAX_BYTES } from '@shared/ipc/operations/settings';
import { useRef } from 'react';
import { useTranslation } from 'react-i18next';

interface FirmPictureButtonProps {
  id?: string;
  label: string;
  accept: string;
  disabled?: boolean;
  onPicture: (dataUrl: string) => void;
  onTooBig: () => void;
}

/** Lets the user choose the file of a logo or a signature. */
export function FirmPictureButton({ id, label, accept, disabled, onPicture, onTooBig }: FirmPictureButtonProps) {
  const { t } = useTranslation('items');
  const chooser = useRef<HTMLInputElement>(null);

  function take(input: HTMLInputElement): void {
    const file = input.files?.[0];
    // So that choosing the same file again is noticed.
    input.value = '';
    if (!file) return;
    if (file.size > FIRM_IMAGE_MAX_BYTES) onTooBig();
    else readDataUrl(file).then(onPicture, () => showToast.error(t('form.imageUnreadable')));
  }

  return (
    <>
      <Button id={id} size="small" variant="outlined" disabled={disabled} onClick={() => chooser.current?.click()}>
        {label}
      </Button>
      <input ref={chooser} hidden type="file" accept={accept} onChange={({ target }) => take(target)} />
    </>
  );
}
