import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Dialog from '@mui/material/Dialog';
import ListSubheader from '@mui/material/ListSubheader';
import Typography from '@mui/material/Typography';
import { requestLeave } from '@renderer/foundation/page/leave-guards';
import { type KeyboardEvent, useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { formatShortcut } from '../shortcuts/key-names';
import { HitRow } from './hit-row';
import { SearchField } from './search-field';
import { type SearchHit, searchResultRoute, useGlobalSearch } from './use-search';

const TYPING_PAUSE_MS = 200;
const HITS_MAX_HEIGHT = 380;

const FIELD_ID = 'global-search';
const HITS_ID = 'global-search-hits';
const optionId = (index: number) => `global-search-hit-${index}`;

const GROUPS = [
  { type: 'party', title: 'shell.searchPage.groupParties', chip: 'shell.searchPage.chipParty' },
  { type: 'item', title: 'shell.searchPage.groupItems', chip: 'shell.searchPage.chipItem' },
  { type: 'transaction', title: 'shell.searchPage.groupTransactions', chip: 'shell.searchPage.chipTransaction' },
] as const;

interface GlobalSearchModalProps {
  onClose: () => void;
}

/** The quick search over the current screen, for as long as it is open. */
export function GlobalSearchModal({ onClose }: GlobalSearchModalProps) {
  return (
    <Dialog
      open
      onClose={onClose}
      maxWidth="sm"
      fullWidth
      aria-labelledby={FIELD_ID}
      // The field keeps its place while hits come and go below it.
      slotProps={{ container: { sx: { alignItems: 'flex-start' } } }}
    >
      <QuickSearch onClose={onClose} />
    </Dialog>
  );
}

function QuickSearch({ onClose }: GlobalSearchModalProps) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const [text, setText] = useState('');
  const { query, hits, searching } = useGlobalSearch(text, { pauseMs: TYPING_PAUSE_MS });
  const [selected, setSelected] = useState(0);

  // biome-ignore lint/correctness/useExhaustiveDependencies: new hits begin with the first one selected
  useEffect(() => setSelected(0), [hits]);
  useEffect(() => {
    document.getElementById(optionId(selected))?.scrollIntoView({ block: 'nearest' });
  }, [selected]);

  const go = (route: string) => {
    onClose();
    requestLeave(() => navigate(route));
  };
  const open = (hit: SearchHit) => go(searchResultRoute(hit));
  const showAll = () => {
    if (query) go(`/search?${new URLSearchParams({ q: query })}`);
  };

  const pressKey = (event: KeyboardEvent) => {
    if (event.nativeEvent.isComposing) return;
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
    const hit = hits[selected];
    if (event.key === 'Enter') {
      // While the core searches, the hits may still be those of an earlier text.
      if (hit && !searching && !event.ctrlKey && !event.metaKey) open(hit);
      else showAll();
    } else if (step && hit) {
      setSelected((selected + step + hits.length) % hits.length);
    } else {
      return;
    }
    event.preventDefault();
  };

  return (
    <>
      <Box sx={{ p: 2 }}>
        <SearchField
          value={text}
          onType={setText}
          searching={searching}
          placeholder={`${t('shell.searchPage.placeholder')} (${formatShortcut('Mod+K')})`}
          onKeyDown={pressKey}
          inputProps={{
            id: FIELD_ID,
            'aria-label': t('shell.searchPage.inputAria'),
            role: 'combobox',
            'aria-expanded': hits.length > 0,
            'aria-controls': HITS_ID,
            'aria-activedescendant': hits.length > 0 ? optionId(selected) : undefined,
          }}
        />
      </Box>
      {text && !searching && hits.length === 0 && (
        <Typography variant="secondary" role="status" sx={{ px: 2, pb: 2, overflowWrap: 'anywhere' }}>
          {t('shell.searchPage.noResults', { query: text })}
        </Typography>
      )}
      {hits.length > 0 && (
        <Box
          id={HITS_ID}
          role="listbox"
          aria-label={t('shell.searchPage.inputAria')}
          sx={{ maxHeight: HITS_MAX_HEIGHT, overflow: 'auto', borderTop: 1, borderColor: 'divider' }}
        >
          {GROUPS.filter(({ type }) => hits.some((hit) => hit.type === type)).map(({ type, title, chip }) => (
            <Box
              key={type}
              role="group"
              aria-label={t(title)}
              sx={{ py: 0.5, '& + &': { borderTop: 1, borderColor: 'divider' } }}
            >
              <ListSubheader component="div" disableSticky role="presentation">
                {t(title)}
              </ListSubheader>
              {hits.map(
                (hit, index) =>
                  hit.type === type && (
                    <HitRow
                      key={hit.id}
                      hit={hit}
                      chip={t(chip)}
                      id={optionId(index)}
                      role="option"
                      aria-selected={index === selected}
                      tabIndex={-1}
                      selected={index === selected}
                      onClick={() => open(hit)}
                    />
                  ),
              )}
            </Box>
          ))}
        </Box>
      )}
      {query && (
        <Box sx={{ display: 'flex', justifyContent: 'flex-end', p: 1, borderTop: 1, borderColor: 'divider' }}>
          <Button onClick={showAll}>{t('shell.searchPage.showAll')}</Button>
        </Box>
      )}
    </>
  );
}
