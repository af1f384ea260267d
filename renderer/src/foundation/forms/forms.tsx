import ArrowBack from '@mui/icons-material/ArrowBack';
import Close from '@mui/icons-material/Close';
import Box from '@mui/material/Box';
import Stack from '@mui/material/Stack';
import { ThemeProvider } from '@mui/material/styles';
import Typography from '@mui/material/Typography';
import { ENTER_GOES_ON } from '@renderer/foundation/input/going-on';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { FILL_COLUMN_SX } from '@renderer/foundation/page/screens';
import { SlowCircle } from '@renderer/foundation/page/slow-circle';
import { mediumFields } from '@renderer/theme/default-sizes';
import { heights, MIRROR_IN_RTL_SX } from '@renderer/theme/tokens';
import { type ReactNode, useContext, useEffect, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { FormTabStripContext } from './form-exit';

const FORM_BAR_HEIGHT = heights.bar;
const FIELDS_BODY_WIDTH = 960;
/** Of a bill's lines, as far as the window has it: their head, their totals and a few rows. */
const LINES_MIN_HEIGHT = 'min(100%, 200px)';
const ONE_COLUMN = '@media (max-width: 759.98px)';

/** Makes a field of a `FieldsBody` span every column. */
export const FIELD_FULL_ROW = { gridColumn: '1 / -1' } as const;
/** Starts a new row at this field, which keeps it next to the field that follows. */
export const FIELD_NEW_ROW = { gridColumnStart: 1 } as const;

const WRONG_FIELD =
  ':is(input, textarea, [role="combobox"])[aria-invalid="true"]:not([aria-hidden="true"]), [aria-invalid="true"] [role="spinbutton"]';

/** For the box around a form's fields: each refused save moves the focus to the first field in it with an error. */
function useWrongField(refusals: number) {
  const box = useRef<HTMLDivElement>(null);
  useEffect(() => {
    if (refusals > 0) box.current?.querySelector<HTMLElement>(WRONG_FIELD)?.focus();
  }, [refusals]);
  return box;
}

interface FormShellProps {
  bar?: FormBarProps;
  banner?: ReactNode;
  header?: ReactNode;
  /**
   * The grid of a "bill" fills the body and scrolls itself, and the header scrolls away from it in a window without room
   * for both; "fields" scroll as a whole.
   */
  body?: 'bill' | 'fields';
  children: ReactNode;
  /** As a rule a `FormActionBar`. */
  actionBar?: ReactNode;
  /** The form's dialogs. */
  after?: ReactNode;
  /** The record would replace what is typed before it comes, so the fields are neither seen nor reached until then. */
  waiting?: boolean;
  /** Counts the refused saves of a form whose fields stand in several places. */
  refusals?: number;
}

/** Lays out every full-page form. */
export function FormShell({
  bar,
  banner,
  header,
  body = 'fields',
  children,
  actionBar,
  after,
  waiting = false,
  refusals = 0,
}: FormShellProps) {
  const { t } = useTranslation();
  return (
    <Box
      ref={useWrongField(refusals)}
      {...ENTER_GOES_ON}
      sx={{ ...FILL_COLUMN_SX, position: 'relative', height: '100%', overflow: 'hidden', bgcolor: 'background.paper' }}
    >
      {bar && <FormBar {...bar} />}
      {waiting && (
        <Box sx={{ position: 'absolute', insetInline: 0, top: FORM_BAR_HEIGHT }}>
          <SlowCircle label={t('loading.data')} />
        </Box>
      )}
      <Box sx={{ ...FILL_COLUMN_SX, visibility: waiting ? 'hidden' : undefined }}>
        <Box sx={{ ...FILL_COLUMN_SX, overflow: body === 'bill' ? 'hidden auto' : 'hidden' }}>
          {(banner || header) && (
            <Stack sx={{ flexShrink: 0 }}>
              {banner}
              {header}
            </Stack>
          )}
          {body === 'bill' ? (
            <Box sx={{ ...FILL_COLUMN_SX, minHeight: LINES_MIN_HEIGHT, overflow: 'hidden' }}>{children}</Box>
          ) : (
            <Box sx={{ flex: 1, minHeight: 0, overflow: 'auto', p: 2 }}>
              <ThemeProvider theme={mediumFields}>{children}</ThemeProvider>
            </Box>
          )}
        </Box>
        {actionBar}
      </Box>
      {after}
    </Box>
  );
}

interface FormBarProps {
  title: string;
  onBack?: () => void;
  backLabel?: string;
  switches?: ReactNode;
  end?: ReactNode;
  onClose?: () => void;
  closeLabel?: string;
}

function FormBar({ title, onBack, backLabel, switches, end, onClose, closeLabel }: FormBarProps) {
  const { t } = useTranslation('forms');
  const tabStrip = useContext(FormTabStripContext);
  return (
    <Box
      sx={{
        display: 'flex',
        alignItems: 'center',
        gap: 1,
        px: 1,
        height: FORM_BAR_HEIGHT,
        flexShrink: 0,
        borderBottom: 1,
        borderColor: 'divider',
      }}
    >
      {onBack && (
        <ActionIcon
          label={backLabel ?? t('shell.back')}
          icon={<ArrowBack sx={MIRROR_IN_RTL_SX} />}
          onClick={onBack}
          shortcut={onClose ? undefined : 'CTRL_W'}
        />
      )}
      {tabStrip ?? (
        <Typography variant="pageTitle" component="h2" noWrap>
          {title}
        </Typography>
      )}
      {switches && <Box sx={{ display: 'flex', alignItems: 'center', gap: 1, marginInlineStart: 2 }}>{switches}</Box>}
      <Box sx={{ flex: 1 }} />
      {end && <Box sx={{ display: 'flex', alignItems: 'center', gap: 0.5 }}>{end}</Box>}
      {onClose && (
        <ActionIcon label={closeLabel ?? t('shell.close')} icon={<Close />} onClick={onClose} shortcut="CTRL_W" />
      )}
    </Box>
  );
}

/** A labelled figure of the action bar. */
export function SummaryFigure({
  label,
  emphasis = false,
  children,
}: {
  label: string;
  emphasis?: boolean;
  children: ReactNode;
}) {
  return (
    <Stack sx={{ minWidth: 0 }}>
      <Typography variant="label" color="textSecondary" noWrap>
        {label}
      </Typography>
      <Typography variant={emphasis ? 'total' : 'amount'} noWrap>
        {children}
      </Typography>
    </Stack>
  );
}

/** The reason why a number cannot be taken lies over what follows, and here that would be the label of the next field. */
const REASONS_IN_LINE = {
  '& .MuiFormHelperText-root': { position: 'static', m: '3px 14px 0', p: 0, whiteSpace: 'normal' },
} as const;

interface FieldsBodyProps {
  /** Counts the refused saves. */
  refusals?: number;
  children: ReactNode;
}

/** The fields of a form in two columns, in one when the window is narrow. */
export function FieldsBody({ refusals = 0, children }: FieldsBodyProps) {
  return (
    <Box
      ref={useWrongField(refusals)}
      sx={{
        display: 'grid',
        gridTemplateColumns: 'repeat(2, minmax(0, 1fr))',
        gap: 2,
        alignItems: 'start',
        maxWidth: FIELDS_BODY_WIDTH,
        [ONE_COLUMN]: { gridTemplateColumns: 'minmax(0, 1fr)' },
        ...REASONS_IN_LINE,
      }}
    >
      {children}
    </Box>
  );
}

export function DialogFormBody({ children }: { children: ReactNode }) {
  return <Stack sx={{ gap: 2, pt: 1, ...REASONS_IN_LINE }}>{children}</Stack>;
}
