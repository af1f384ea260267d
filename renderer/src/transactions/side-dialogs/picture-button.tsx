import ImageOutlined from '@mui/icons-material/ImageOutlined';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Stack from '@mui/material/Stack';
import { showToast } from '@renderer/foundation/page/toasts';
import { ipcErrorMessage } from '@renderer/foundation/requests/failures';
import { radiusSx } from '@renderer/theme/tokens';
import { useRef } from 'react';
import { useFormTexts } from '../form-texts';
import { fileToJpegDataUrl } from './document-picture';
import { PopoverButton } from './popover-button';

interface PictureButtonProps {
  image: string | null;
  readOnly?: boolean;
  onChange: (image: string | null) => void;
  /** Told while a chosen picture is being read: that of a phone takes seconds on an old computer. */
  onWaiting: (isWaiting: boolean) => void;
}

/** The picture that is kept with a document. */
export function PictureButton({ image, readOnly, onChange, onWaiting }: PictureButtonProps) {
  const t = useFormTexts();
  const chooser = useRef<HTMLInputElement>(null);
  const label = t(image ? 'actions.changeImage' : 'actions.addImage');

  const read = (input: HTMLInputElement) => {
    const file = input.files?.[0];
    // Else the same file could not be chosen again.
    input.value = '';
    if (!file) return;
    onWaiting(true);
    fileToJpegDataUrl(file)
      .then(onChange, (error) => showToast.error(ipcErrorMessage(error, t('actions.imageFailed'))))
      .finally(() => onWaiting(false));
  };

  return (
    <PopoverButton label={label} icon={<ImageOutlined />} filled={image !== null}>
      <Stack direction="row" sx={{ gap: 2, alignItems: 'center' }}>
        {image && (
          <Box
            component="img"
            src={image}
            alt={t('actions.picture')}
            sx={{ width: 72, height: 72, objectFit: 'cover', borderRadius: radiusSx.control }}
          />
        )}
        <Stack sx={{ gap: 1 }}>
          <Button variant="outlined" autoFocus disabled={readOnly} onClick={() => chooser.current?.click()}>
            {label}
          </Button>
          {image && !readOnly && (
            <Button color="error" onClick={() => onChange(null)}>
              {t('actions.removeImage')}
            </Button>
          )}
        </Stack>
        <input ref={chooser} type="file" accept="image/png,image/jpeg" hidden onChange={({ target }) => read(target)} />
      </Stack>
    </PopoverButton>
  );
}
