import Search from '@mui/icons-material/Search';
import SearchOff from '@mui/icons-material/SearchOff';
import Alert from '@mui/material/Alert';
import List from '@mui/material/List';
import ListItem from '@mui/material/ListItem';
import { EmptyState } from '@renderer/foundation/page/empty-state';
import { requestLeave } from '@renderer/foundation/page/leave-guards';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { PageShell, Panel } from '@renderer/foundation/page/screens';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate, useNavigationType, useSearchParams } from 'react-router';
import { HitRow } from './hit-row';
import { SearchField } from './search-field';
import { searchResultRoute, useGlobalSearch } from './use-search';

const HITS_OF_EACH_KIND = 50;

/** Everything that was found for the text in the address. */
export function SearchResultsPage() {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const [text, setText] = useSearchText();
  const { query, hits, error, searching } = useGlobalSearch(text, { limit: HITS_OF_EACH_KIND });

  return (
    <PageShell maxWidth={1000}>
      <PageHeader title={query ? t('shell.searchPage.resultsFor', { query }) : t('shell.searchPage.title')} />
      {error && <Alert severity="error">{error}</Alert>}
      <Panel>
        <SearchField
          value={text}
          onType={setText}
          searching={searching}
          placeholder={t('shell.searchPage.placeholder')}
          inputProps={{ 'aria-label': t('shell.searchPage.placeholder') }}
        />
        {!query && (
          <EmptyState
            icon={<Search />}
            title={t('shell.searchPage.idleTitle')}
            description={t('shell.searchPage.idleDescription')}
          />
        )}
        {query && !searching && !error && hits.length === 0 && (
          <EmptyState
            icon={<SearchOff />}
            title={t('shell.searchPage.noneTitle')}
            description={t('shell.searchPage.noneDescription', { query })}
          />
        )}
        {hits.length > 0 && (
          <List sx={{ mt: 1 }}>
            {hits.map((hit, index) => (
              <ListItem key={`${hit.type} ${hit.id}`} disablePadding divider={index < hits.length - 1}>
                <HitRow
                  hit={hit}
                  chip={t(`shell.searchPage.type_${hit.type}`)}
                  onClick={() => requestLeave(() => navigate(searchResultRoute(hit)))}
                />
              </ListItem>
            ))}
          </List>
        )}
      </Panel>
    </PageShell>
  );
}

/** The text as typed. Typing updates the address; links, back and forward update the text. */
function useSearchText(): [string, (text: string) => void] {
  const [parameters, setParameters] = useSearchParams();
  const inAddress = parameters.get('q') ?? '';
  const [text, setText] = useState(inAddress);
  const typing = useNavigationType() === 'REPLACE';
  useEffect(() => {
    if (!typing) setText(inAddress);
  }, [typing, inAddress]);

  const type = (text: string) => {
    setText(text);
    setParameters({ q: text }, { replace: true });
  };
  return [text, type];
}
