import Close from '@mui/icons-material/Close';
import PhotoCameraOutlined from '@mui/icons-material/PhotoCameraOutlined';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import ButtonBase from '@mui/material/ButtonBase';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted } from '@renderer/foundation/requests/failures';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { readDataUrl } from '@renderer/items/pictures/picture-files';
import { radiusSx } from '@renderer/theme/tokens';
import { useRef } from 'react';
import { useCashTexts } from '../cash-texts';
import type { PictureChange } from './entry-values';

const MAX_IMAGE_BYTES = 7 * 1024 * 1024;

interface EntryImageFieldProps {
  change: PictureChange;
  /** Reads the picture that the entry has now; it shows until the user changes it. */
  readStored?: () => Promise<unknown>;
  onChange: (image: string | null) => void;
  disabled: boolean;
}

/** The one picture of an entry, such as the photo of a deposit slip. */
export function EntryImageField({ change, readStored, onChange, disabled }: EntryImageFieldProps) {
  const t = useCashTexts();
  const stored = useLoaded(async () => accepted(await readStored?.()), '').value;
  const image = change === undefined ? stored : change;
  const chooser = useRef<HTMLInputElement>(null);
  const choose = () => chooser.current?.click();

  const read = (input: HTMLInputElement) => {
    const file = input.files?.[0];
    // Else the same file could not be chosen again.
    input.value = '';
    if (!file) return;
    if (file.size > MAX_IMAGE_BYTES) showToast.error(t('transfers.imageTooLarge'));
    else readDataUrl(file).then(onChange, () => showToast.error(t('transfers.imageFailed')));
  };

  return (
    <Box sx={{ display: 'flex', alignItems: 'flex-start', gap: 0.5 }}>
      {typeof image === 'string' ? (
        <>
          <ButtonBase focusRipple disabled={disabled} onClick={choose}>
            <Box
              component="img"
              src={image}
              alt={t('transfers.attachedImage')}
              sx={{ width: 72, height: 72, objectFit: 'cover', borderRadius: radiusSx.control }}
            />
          </ButtonBase>
          <ActionIcon
            label={t('transfers.removeImage')}
            icon={<Close />}
            disabled={disabled}
            onClick={() => onChange(null)}
          />
        </>
      ) : (
        <Button size="small" startIcon={<PhotoCameraOutlined />} disabled={disabled} onClick={choose}>
          {t('transfers.attachImage')}
        </Button>
      )}
      <input ref={chooser} type="file" accept="image/*" hidden onChange={({ target }) => read(target)} />
    </Box>
  );
}
