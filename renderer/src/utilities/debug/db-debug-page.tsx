/*
 * Sends the typed query to the core and shows the answer as indented JSON. Each run first clears
 * the last outcome, then stores either an output, with a row count if there is one, or an error
 * text. What the core answers counts as output even when it refuses; the error text is for calls
 * that throw or that the bridge does not offer.
 */
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { Panel, WindowPage } from '@renderer/foundation/page/screens';
import { ipcErrorMessage } from '@renderer/foundation/requests/failures';
import { font, radiusSx } from '@renderer/theme/tokens';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';

const SUNKEN_SX = { border: 1, borderColor: 'divider', borderRadius: radiusSx.surface, bgcolor: 'background.default' };

/** Runs one read-only query and shows the core's whole answer, a refusal included. */
export function DbDebugPage() {
  const { t } = useTranslation('common', { keyPrefix: 'pages.dbDebug' });
  // Starts with a query that lists the tables of the SQLite database, so a first run shows what
  // can be queried.
  const [query, setQuery] = useState("SELECT name FROM sqlite_master WHERE type='table'");
  // Kept as one object so that a new outcome replaces the whole old one: setting just an error
  // leaves output undefined, and the result box disappears.
  const [{ output, count, error }, setOutcome] = useState<{ output?: string; count?: number; error?: string }>({});

  async function runQuery() {
    setOutcome({});
    // The bridge may come without this function. The page then says so and makes no call.
    if (!borvik.db.readSelectQueryData) return setOutcome({ error: t('restricted') });
    try {
      const answer = await borvik.db.readSelectQueryData(query);
      // Three rows give count 3 and a heading with the number. An empty result gives 0, which
      // still counts as a number of rows, since the heading tests for undefined; an answer without
      // data gets the plain heading.
      setOutcome({
        output: JSON.stringify(answer, null, 2),
        count: 'data' in answer ? answer.data?.length : undefined,
      });
    } catch (error) {
      setOutcome({ error: ipcErrorMessage(error, t('failed')) });
    }
  }

  return (
    <WindowPage maxWidth={1200}>
      <PageHeader title={t('title')} info={t('info')} />
      <Panel>
        <TextField
          label={t('queryLabel')}
          multiline
          rows={4}
          fullWidth
          value={query}
          onChange={({ target }) => setQuery(target.value)}
          slotProps={{ input: { sx: { fontFamily: font.mono } }, htmlInput: { spellCheck: false } }}
        />
        <Button variant="contained" color="warning" onClick={runQuery} sx={{ mt: 2 }}>
          {t('run')}
        </Button>
      </Panel>
      {error && <Typography color="error">{error}</Typography>}
      {output && (
        <Box sx={{ ...SUNKEN_SX, p: 2 }}>
          <Typography variant="sectionTitle" component="h2">
            {count === undefined ? t('outputResult') : t('outputRows', { count })}
          </Typography>
          <Typography variant="body2" component="pre" sx={{ fontFamily: font.mono, mt: 1, overflowX: 'auto' }}>
            {output}
          </Typography>
        </Box>
      )}
    </WindowPage>
  );
}
