/*
 * Draws the navigation of the settings: a search field, a line that tells how many matches there
 * are, and links to the sections and sub-pages. The text and matches belong to the search object
 * passed in, so typing goes out through it and comes back as new props. Without a search `matches`
 * is undefined; an empty array means that a search found nothing, and still shows the status line.
 */
import Box from '@mui/material/Box';
import List from '@mui/material/List';
import ListItemButton from '@mui/material/ListItemButton';
import TextField from '@mui/material/TextField';
import Typography from '@mui/material/Typography';
import { SearchAdornment } from '@renderer/foundation/forms/search-adornment';
import { ScreenLink } from '@renderer/foundation/page/screen-link';
import { useUrpSession } from '@renderer/foundation/rights/session';
import { type SettingsLocation, sameLocation, settingsPath } from '@renderer/foundation/settings/sections';
import { radiusSx } from '@renderer/theme/tokens';
import { useTranslation } from 'react-i18next';
import { visibleSettingsEntries } from './list-entries';
import type { SettingsSearch } from './use-settings-search';

/**
 * In pixels, as MUI reads any width above 1.
 */
const SETTINGS_LIST_WIDTH = 220;

interface SettingsSectionListProps {
  current: SettingsLocation;
  search: SettingsSearch;
}

export function SettingsSectionList({ current, search }: SettingsSectionListProps) {
  const { t } = useTranslation('settings');
  const { text, matches } = search;
  const { canCall } = useUrpSession();
  return (
    <Box
      component="nav"
      aria-label={t('page.sectionsLabel')}
      sx={{
        width: SETTINGS_LIST_WIDTH,
        flexShrink: 0,
        position: 'sticky',
        top: 16,
        maxHeight: 'calc(100vh - 72px)',
        overflowY: 'auto',
      }}
    >
      <TextField
        fullWidth
        placeholder={t('page.search.placeholder')}
        value={text}
        onChange={({ target }) => search.handleSearchChange(target.value)}
        onKeyDown={(event) => {
          if (event.key === 'Enter') search.focusFirstMatch();
          // The first Escape only empties the field, and is stopped so that handlers further out
          // do not act on it as well. With the field already empty it passes through to them.
          if (event.key === 'Escape' && text) {
            event.stopPropagation();
            search.handleSearchChange('');
          }
        }}
        slotProps={{
          htmlInput: { 'aria-label': t('page.search.placeholder') },
          input: {
            startAdornment: <SearchAdornment />,
          },
        }}
      />
      {matches && (
        <Typography
          role="status"
          variant="caption"
          component="p"
          color="textSecondary"
          sx={{ mt: 1, px: 1.5, overflowWrap: 'anywhere' }}
        >
          {matches.length > 0
            ? t('page.search.found', { count: matches.length })
            : t('page.search.none', { query: text.trim() })}
        </Typography>
      )}
      <List component="div">
        {visibleSettingsEntries(current, canCall, matches).map(({ location, labelKey, depth, count }) => {
          // A section links to its default sub-page, so on that sub-page both entries have the
          // current location. The depth check then marks the sub-page alone; a section is marked
          // only when the current location has no sub-page.
          const selected = sameLocation(location, current) && (depth === 1 || !current.sub);
          // Keeps the section recognizable while one of its sub-pages carries the selection.
          const isBold = depth === 0 && location.section === current.section;
          // The label key doubles as the React key, so entries listed together need different
          // ones. A count of 0 never gets here, as such entries are filtered out beforehand;
          // outside a search it is undefined and nothing is drawn.
          return (
            <ListItemButton
              key={labelKey}
              selected={selected}
              aria-current={selected ? 'page' : undefined}
              component={ScreenLink}
              to={settingsPath(location)}
              sx={{
                minHeight: depth ? 28 : 34,
                py: 0,
                px: 1.5,
                paddingInlineStart: depth ? 3.5 : 1.5,
                borderRadius: radiusSx.control,
              }}
            >
              <Typography
                variant={depth ? 'body2' : 'body1'}
                sx={{ flex: 1, fontWeight: isBold ? 'fontWeightBold' : undefined }}
              >
                {t(labelKey)}
              </Typography>
              {count && (
                <Typography variant="caption" color="textSecondary">
                  {count}
                </Typography>
              )}
            </ListItemButton>
          );
        })}
      </List>
    </Box>
  );
}
