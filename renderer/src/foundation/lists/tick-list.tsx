import Checkbox from '@mui/material/Checkbox';
import FormControlLabel from '@mui/material/FormControlLabel';
import List from '@mui/material/List';
import ListItem from '@mui/material/ListItem';
import ListItemText from '@mui/material/ListItemText';
import Stack from '@mui/material/Stack';
import TextField from '@mui/material/TextField';
import Typography from '@mui/material/Typography';
import { CODE_FIELD } from '@renderer/foundation/input/scans/hear-keys';
import { type KeyboardEvent, useMemo, useState } from 'react';
import { searchRows } from './search-rows';
import { useGrowingLines } from './use-growing-lines';

const HEIGHT = 320;

export interface TickRow {
  id: number;
  label: string;
  /** A second line, which the search reads too. */
  detail?: string | null;
}

/** Ticks all shown rows, or unticks them when all are ticked; what the search hides stays as it is. */
export function toggleAllShown(ticked: ReadonlySet<number>, shown: readonly TickRow[]): ReadonlySet<number> {
  const next = new Set(ticked);
  const untick = shown.every(({ id }) => ticked.has(id));
  for (const { id } of shown) {
    if (untick) next.delete(id);
    else next.add(id);
  }
  return next;
}

interface TickListProps {
  rows: readonly TickRow[];
  ticked: ReadonlySet<number>;
  onChange: (ticked: ReadonlySet<number>) => void;
  texts: { list: string; search: string; searchPlaceholder: string; all: string; count: string; noMatch: string };
}

/** A long list to tick rows in, with a search. */
export function TickList({ rows, ticked, onChange, texts }: TickListProps) {
  const [search, setSearch] = useState('');
  /** The Tab key reaches one line only, so that it soon leaves the list; the arrows reach the others. */
  const [reached, setReached] = useState(0);
  const shown = useMemo(() => searchRows(rows, search, ({ label, detail }) => [label, detail]), [rows, search]);
  const lines = useGrowingLines(shown);
  const tickedCount = shown.filter(({ id }) => ticked.has(id)).length;
  const isAll = shown.length > 0 && tickedCount === shown.length;

  const moveByArrow = (event: KeyboardEvent) => {
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
    if (!step) return;
    event.preventDefault();
    event.currentTarget.querySelectorAll('input')[reached + step]?.focus();
  };

  return (
    <Stack sx={{ gap: 1 }}>
      <TextField
        autoFocus
        fullWidth
        value={search}
        placeholder={texts.searchPlaceholder}
        onChange={({ target }) => {
          setSearch(target.value);
          lines.shrink();
          setReached(0);
        }}
        slotProps={{ htmlInput: { ...CODE_FIELD, 'aria-label': texts.search } }}
      />
      <Stack direction="row" sx={{ alignItems: 'center', justifyContent: 'space-between', px: 1 }}>
        <FormControlLabel
          label={texts.all}
          control={
            <Checkbox
              checked={isAll}
              indeterminate={tickedCount > 0 && !isAll}
              disabled={shown.length === 0}
              onChange={() => onChange(toggleAllShown(ticked, shown))}
            />
          }
        />
        <Typography variant="secondary">{texts.count}</Typography>
      </Stack>
      <List
        dense
        disablePadding
        aria-label={texts.list}
        onScroll={lines.onScroll}
        onKeyDown={moveByArrow}
        sx={{ height: HEIGHT, overflow: 'auto', border: 1, borderColor: 'divider' }}
      >
        {lines.drawn.map((row, place) => (
          <ListItem key={row.id} disablePadding sx={{ '&:hover': { bgcolor: 'action.hover' } }}>
            <FormControlLabel
              label={
                row.detail ? (
                  <ListItemText
                    primary={row.label}
                    secondary={row.detail}
                    slotProps={{ primary: { variant: 'body1' } }}
                    sx={{ my: 0.25 }}
                  />
                ) : (
                  row.label
                )
              }
              control={
                <Checkbox
                  checked={ticked.has(row.id)}
                  onChange={() => onChange(toggleAllShown(ticked, [row]))}
                  onFocus={() => setReached(place)}
                  slotProps={{ input: { tabIndex: place === reached ? 0 : -1 } }}
                  sx={{ p: 0.5 }}
                />
              }
              sx={{ flex: 1, m: 0, px: 1, gap: 0.5 }}
            />
          </ListItem>
        ))}
        {shown.length === 0 && (
          <Typography variant="secondary" sx={{ p: 2, textAlign: 'center' }}>
            {texts.noMatch}
          </Typography>
        )}
      </List>
    </Stack>
  );
}
