/*
 * Decides what the address of a party leads to: its page, an error with a retry, a notice that it
 * was not found, or a spinner. PartyDetail checks the id before anything is read, and
 * PartyOfAddress then starts the reads and picks the view from their state. The chosen tab lives
 * in the query of the address, not in component state, so opening the same address again shows the
 * same tab.
 */
import Alert from '@mui/material/Alert';
import Button from '@mui/material/Button';
import CircularProgress from '@mui/material/CircularProgress';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { requestLeave } from '@renderer/foundation/page/leave-guards';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { ScreenLink } from '@renderer/foundation/page/screen-link';
import { useUrpSession } from '@renderer/foundation/rights/session';
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { useParams, useSearchParams } from 'react-router';
import { type DetailTab, PartyDetailPage, TABS } from './party-detail-page';
import { usePartyReads } from './party-reads';

/** The page of the party that the address names; another party starts afresh. */
export function PartyDetail() {
  // A missing id or one with letters gives NaN, and 12.5 stays a fraction; the check below turns
  // these away along with 0 and negative numbers, so no read starts for them.
  const partyId = Number(useParams().id);
  return Number.isSafeInteger(partyId) && partyId > 0 ? (
    <PartyOfAddress key={partyId} partyId={partyId} />
  ) : (
    <NotFound />
  );
}

function PartyOfAddress({ partyId }: { partyId: number }) {
  const { t } = useTranslation('parties');
  const [query, setQuery] = useSearchParams();
  const { canCall } = useUrpSession();
  // Without the right, an address that asks for the statement falls back to the transactions, and
  // the statement is not read either.
  const tabs = canCall('REPORT_PARTY_STATEMENT_GET') ? TABS : TABS.filter((tab) => tab !== 'statement');
  // Searching the permitted tabs both checks the text from the address and narrows its type; a
  // missing or unknown value gives transactions.
  const tab = tabs.find((tab) => tab === query.get('tab')) ?? 'transactions';
  // Other query parameters are kept. Replacing the history entry means that Back leaves the page
  // instead of stepping through the tabs visited.
  const showTab = (next: DetailTab) => {
    if (next === tab) return;
    // The profile may hold changes that are not saved.
    requestLeave(() => setQuery({ ...Object.fromEntries(query), tab: next }, { replace: true }));
  };

  const reads = usePartyReads(partyId, tab === 'statement');
  const { value: party, error } = reads.party;
  // The profile may hold changes that are not saved, so a later read that fails does not take the page away.
  if (party) return <PartyDetailPage party={party} reads={reads} tabs={tabs} tab={tab} onTab={showTab} />;
  // Reached only when there is no party to show, so the first read failed; the retry reads
  // everything again.
  if (error) {
    const retry = (
      <Button color="inherit" onClick={reads.reload}>
        {t('detail.retry')}
      </Button>
    );
    return (
      <WithoutParty>
        <Alert severity="error" action={retry}>
          {error}
        </Alert>
        <BackToParties />
      </WithoutParty>
    );
  }
  // Null is an answer without a party, whereas undefined means that no answer is there yet and
  // falls through to the spinner.
  if (party === null) return <NotFound />;
  return (
    <WithoutParty>
      <CircularProgress aria-label={t('form.loading')} />
    </WithoutParty>
  );
}

function NotFound() {
  const { t } = useTranslation('parties');
  return (
    <WithoutParty>
      <Typography variant="h6" component="h2">
        {t('detail.notFound')}
      </Typography>
      <BackToParties />
    </WithoutParty>
  );
}

function BackToParties() {
  const { t } = useTranslation('parties');
  return (
    <Button variant="outlined" component={ScreenLink} to="/parties">
      {t('detail.backToList')}
    </Button>
  );
}

/**
 * The header names the list, because there is no party whose name it could show.
 */
function WithoutParty({ children }: { children: ReactNode }) {
  const { t } = useTranslation('parties');
  return (
    <Stack sx={{ height: '100%', alignItems: 'center', justifyContent: 'center', gap: 2, p: 2 }}>
      <PageHeader title={t('list.title')} />
      {children}
    </Stack>
  );
}
