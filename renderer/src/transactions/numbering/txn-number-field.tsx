import Box from '@mui/material/Box';
import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { atMost } from '@renderer/foundation/forms/at-most';
import { typedOver } from '@renderer/foundation/forms/number-input';
import { fieldWidth } from '@renderer/theme/tokens';
import { REF_NUMBER_MAX } from '@shared/text-limits';
import { useTranslation } from 'react-i18next';
import type { TxnNumbering } from './use-txn-numbering';

const NO_PREFIX = '0';

interface TxnNumberFieldProps {
  numbering: TxnNumbering;
  label: string;
  size?: 'small' | 'medium';
  fullWidth?: boolean;
}

export function TxnNumberField({ numbering, label, size = 'small', fullWidth = true }: TxnNumberFieldProps) {
  const { t } = useTranslation('sales');
  const { prefixes, prefixId, refNumber, isNext } = numbering;
  return (
    <Box sx={{ display: fullWidth ? 'flex' : 'inline-flex', gap: 1, width: fullWidth ? '100%' : undefined }}>
      {prefixes.length > 0 && (
        <TextField
          select
          label={t('numbering.prefix')}
          size={size}
          value={prefixes.some(({ id }) => id === prefixId) ? String(prefixId) : NO_PREFIX}
          onChange={({ target }) => numbering.changePrefix(Number(target.value) || null)}
          sx={{ flex: 'none', minWidth: fieldWidth.xs, maxWidth: fieldWidth.sm }}
        >
          <MenuItem value={NO_PREFIX}>{t('numbering.none')}</MenuItem>
          {prefixes.map(({ id, value }) => (
            <MenuItem key={id} value={String(id)}>
              {value}
            </MenuItem>
          ))}
        </TextField>
      )}
      <TextField
        label={label}
        size={size}
        fullWidth={fullWidth}
        autoComplete="off"
        value={refNumber}
        onChange={({ target }) => numbering.setRefNumber(target.value)}
        {...atMost(REF_NUMBER_MAX, {
          htmlInput: {
            // A supplier's bill has a number of its own, which would be written behind the one that is proposed.
            onMouseDown: isNext ? typedOver.onMouseDown : undefined,
            onBlur: typedOver.onBlur,
          },
        })}
      />
    </Box>
  );
}
