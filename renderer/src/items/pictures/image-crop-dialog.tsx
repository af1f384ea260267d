import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import Slider, { type SliderProps } from '@mui/material/Slider';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { Modal } from '@renderer/foundation/forms/dialogs';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { type PointerEvent, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { croppedJpeg, drawSquare, rotatedCanvas, workingCopy } from './crop-drawing';
import { cropSquare, type Point, panAfterDrag } from './crop-geometry';

const VIEW = 280;

interface ImageCropDialogProps {
  /** The picture as a data address. */
  src: string;
  onCancel: () => void;
  /** Called with the data address of a square JPEG. */
  onCropped: (picture: string) => void;
}

/** Cuts a square out of a picture. It shows for as long as it is drawn. */
export function ImageCropDialog({ src, onCancel, onCropped }: ImageCropDialogProps) {
  const { t } = useTranslation('items');
  const { value: working, loading } = useLoaded(() => workingCopy(src), '', src);
  const [zoom, setZoom] = useState(1);
  const [rotation, setRotation] = useState(0);
  const [pan, setPan] = useState<Point>({ x: 0, y: 0 });
  const [saveFailed, setSaveFailed] = useState(false);
  const turned = useMemo(() => working && rotatedCanvas(working, rotation), [working, rotation]);
  const failed = saveFailed || !(loading || turned);

  const save = () => {
    const cropped = turned && croppedJpeg(turned, cropSquare(turned, zoom, pan));
    if (cropped) onCropped(cropped);
    else setSaveFailed(true);
  };

  return (
    <Modal
      open
      onClose={onCancel}
      title={t('form.cropTitle')}
      size="form-s"
      primaryAction={{ label: t('form.cropSave'), onClick: save, disabled: !turned || failed, shortcut: 'CTRL_S' }}
    >
      {failed ? (
        <Alert severity="error">{t('form.imageUnreadable')}</Alert>
      ) : (
        <Stack sx={{ gap: 1, width: VIEW, mx: 'auto' }}>
          <CropPreview picture={turned} zoom={zoom} pan={pan} onPan={setPan} />
          <CaptionedSlider caption={t('form.cropZoom')} min={1} max={3} step={0.1} value={zoom} onChange={setZoom} />
          <CaptionedSlider
            caption={t('form.cropRotation')}
            min={0}
            max={360}
            step={1}
            value={rotation}
            onChange={setRotation}
          />
        </Stack>
      )}
    </Modal>
  );
}

interface CropPreviewProps {
  picture?: HTMLCanvasElement | null;
  zoom: number;
  pan: Point;
  onPan: (pan: Point) => void;
}

function CropPreview({ picture, zoom, pan, onPan }: CropPreviewProps) {
  const { t } = useTranslation('items');
  const canvas = useRef<HTMLCanvasElement>(null);
  const drag = useRef<{ from: Point; pan: Point }>(undefined);

  useLayoutEffect(() => {
    const pen = canvas.current?.getContext('2d');
    pen?.clearRect(0, 0, VIEW, VIEW);
    if (pen && picture) drawSquare(pen, picture, cropSquare(picture, zoom, pan));
  }, [picture, zoom, pan]);

  const grab = ({ clientX: x, clientY: y, currentTarget, pointerId }: PointerEvent) => {
    drag.current = { from: { x, y }, pan };
    currentTarget.setPointerCapture(pointerId);
  };
  const follow = ({ clientX, clientY }: PointerEvent) => {
    if (!drag.current || !picture) return;
    const moved = { x: clientX - drag.current.from.x, y: clientY - drag.current.from.y };
    onPan(panAfterDrag(drag.current.pan, moved, picture, cropSquare(picture, zoom, pan).side, VIEW));
  };

  return (
    <Box sx={{ display: 'flex', mb: 1, cursor: 'grab', touchAction: 'none', outline: 1, outlineColor: 'divider' }}>
      <canvas
        ref={canvas}
        width={VIEW}
        height={VIEW}
        role="img"
        aria-label={t('form.cropArea')}
        onPointerDown={grab}
        onPointerMove={follow}
        // Comes after a release and after a cancelled drag too.
        onLostPointerCapture={() => {
          drag.current = undefined;
        }}
      />
    </Box>
  );
}

type CaptionedSliderProps = Pick<SliderProps, 'min' | 'max' | 'step'> & {
  caption: string;
  value: number;
  onChange: (value: number) => void;
};

function CaptionedSlider({ caption, onChange, ...slider }: CaptionedSliderProps) {
  return (
    <div>
      <Typography variant="caption" color="textSecondary">
        {caption}
      </Typography>
      <Slider {...slider} size="small" aria-label={caption} onChange={(_event, value) => onChange(value)} />
    </div>
  );
}
