import Close from '@mui/icons-material/Close';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import IconButton from '@mui/material/IconButton';
import InputAdornment from '@mui/material/InputAdornment';
import Paper from '@mui/material/Paper';
import TextField from '@mui/material/TextField';
import { TextExchange } from '@renderer/foundation/state/text-exchange';
import { fieldWidth, heights } from '@renderer/theme/tokens';
import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { SearchAdornment } from '../forms/search-adornment';

const SEARCH_DEBOUNCE_MS = 180;
/** In pixels: the room for one letter of the placeholder, and for the icons and padding around it. */
const LETTER = 6.5;
const AROUND_SEARCH = 80;

interface FilterToolbarProps {
  /** The filter controls. */
  children?: ReactNode;
  /** The search text held by the screen. */
  search?: string;
  /** The search field is drawn only when this is given. */
  onSearchChange?: (search: string) => void;
  searchPlaceholder?: string;
  searchId?: string;
  searchWidth?: number;
  hasActiveFilters?: boolean;
  onClearAll?: () => void;
}

/** The filters above a list, in one row that wraps when narrow. */
export function FilterToolbar({
  children,
  search = '',
  onSearchChange,
  searchPlaceholder,
  searchId,
  searchWidth = fieldWidth.lg,
  hasActiveFilters = false,
  onClearAll,
}: FilterToolbarProps) {
  const { t } = useTranslation();
  return (
    <Paper
      variant="outlined"
      sx={{
        display: 'flex',
        flexWrap: 'wrap',
        alignItems: 'center',
        gap: 1,
        px: 1,
        py: '3px',
        minHeight: heights.bar,
        // The label of a field stands on its upper edge.
        '&:has(.MuiInputLabel-root)': { rowGap: 1.5, py: '7px' },
        // What is said of one field leaves the others where they are.
        '&:has(.MuiFormHelperText-root)': { alignItems: 'start' },
      }}
    >
      {onSearchChange && (
        <SearchField
          id={searchId}
          search={search}
          onSearch={onSearchChange}
          placeholder={searchPlaceholder ?? t('search.placeholder')}
          width={searchWidth}
        />
      )}
      {children}
      <Box sx={{ flex: 1 }} />
      {hasActiveFilters && onClearAll && (
        <Button size="small" onClick={onClearAll}>
          {t('list.clear')}
        </Button>
      )}
    </Paper>
  );
}

interface SearchFieldProps {
  id?: string;
  search: string;
  onSearch: (search: string) => void;
  placeholder: string;
  width: number;
}

/** Keeps its own text while the user types and tells the screen a moment after the last key. */
function SearchField({ id, search, onSearch, placeholder, width }: SearchFieldProps) {
  const { t } = useTranslation();
  const [text, setText] = useState(search);
  const [exchange] = useState(() => new TextExchange(search));

  useEffect(() => {
    // The screen wins, for example after its address changed.
    if (exchange.hear(search)) setText(search);
  }, [exchange, search]);

  const send = useEffectEvent((next: string) => {
    if (next === exchange.last) return;
    exchange.tell(next);
    onSearch(next);
  });
  useEffect(() => {
    const timer = setTimeout(() => send(text), SEARCH_DEBOUNCE_MS);
    return () => clearTimeout(timer);
  }, [text]);

  const clear = () => {
    exchange.tell('');
    setText('');
    onSearch('');
  };

  return (
    <TextField
      id={id}
      value={text}
      placeholder={placeholder}
      onChange={(event) => setText(event.target.value)}
      sx={{ flex: `0 1 ${Math.max(width, placeholder.length * LETTER + AROUND_SEARCH)}px`, minWidth: fieldWidth.md }}
      slotProps={{
        htmlInput: { 'aria-label': placeholder },
        input: {
          startAdornment: <SearchAdornment />,
          endAdornment: text && (
            <InputAdornment position="end">
              <IconButton aria-label={t('list.clearSearch')} onClick={clear} edge="end">
                <Close fontSize="small" />
              </IconButton>
            </InputAdornment>
          ),
        },
      }}
    />
  );
}
