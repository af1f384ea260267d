import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Card from '@mui/material/Card';
import CardActionArea from '@mui/material/CardActionArea';
import Chip from '@mui/material/Chip';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { EmptyState } from '@renderer/foundation/page/empty-state';
import { ipcRefusal, Refused } from '@renderer/foundation/requests/failures';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { ACTIVE_FIRM_KEY } from '@renderer/foundation/settings/active-firm';
import { pickFirm } from '@renderer/foundation/settings/firms';
import { useFeature } from '@renderer/foundation/settings/snapshot';
import { readStored, writeStored } from '@renderer/local-storage';
import type { FirmSummary } from '@shared/ipc/operations/settings';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { LoadError, Message, useCompanyTexts } from './texts';

/** The firms of the open company; the one that is picked is edited in the settings. */
export function FirmBlock({ companyName }: { companyName?: string | null }) {
  const t = useCompanyTexts();
  const navigate = useNavigate();
  const { rows, loading, error, reload } = useRows(async () => {
    const answer = await borvik.db.FIRM_GET_ALL();
    if (Array.isArray(answer)) return answer;
    const error = ipcRefusal(answer, '');
    throw new Refused({ ok: false, message: error && t('firms.failedWith', { error }) });
  }, t('firms.failed'));
  const [message, setMessage] = useState('');
  const [pickedId, setPickedId] = useState(() => Number(readStored(ACTIVE_FIRM_KEY)));
  const hasSeveral = useFeature('multi_firm_enabled');
  const activeId = hasSeveral ? pickedId || rows[0]?.firmId : pickFirm(rows)?.firmId;
  const manage = () => navigate('/settings/firms');

  function pick({ firmId, firmName }: FirmSummary) {
    setPickedId(firmId);
    writeStored(ACTIVE_FIRM_KEY, String(firmId));
    setMessage(t('firms.picked', { name: firmName || t('firms.thisFirm') }));
  }

  return (
    <>
      <Stack direction="row" sx={{ alignItems: 'center', gap: 1, mt: 1, flexWrap: 'wrap' }}>
        <Box sx={{ flex: '1 1 320px' }}>
          <Typography variant="sectionTitle" component="h2">
            {t(companyName ? 'firms.title' : 'firms.titleUnnamed', { name: companyName })}
          </Typography>
          {hasSeveral && (
            <Typography variant="body2" color="textSecondary">
              {t('firms.text')}
            </Typography>
          )}
        </Box>
        <Button disabled={loading} onClick={reload}>
          {t('refresh')}
        </Button>
        <Button variant="outlined" onClick={manage}>
          {t('firms.create')}
        </Button>
      </Stack>
      <Message severity="info" text={message} onClose={() => setMessage('')} />
      {error && <LoadError text={error} />}
      {rows.length === 0 && loading && <EmptyState compact title={t('firms.loading')} />}
      {rows.length === 0 && !loading && !error && (
        <EmptyState
          compact
          title={t('firms.none')}
          description={t('firms.noneHint')}
          action={<Button onClick={manage}>{t('firms.manage')}</Button>}
        />
      )}
      <Box sx={{ display: 'grid', gap: 2, gridTemplateColumns: 'repeat(auto-fill, minmax(280px, 1fr))' }}>
        {rows.map((firm) => (
          <FirmCard
            key={firm.firmId}
            firm={firm}
            active={firm.firmId === activeId}
            disabled={!hasSeveral && firm.firmId !== activeId}
            onPick={() => pick(firm)}
          />
        ))}
      </Box>
    </>
  );
}

interface FirmCardProps {
  firm: FirmSummary;
  active: boolean;
  disabled: boolean;
  onPick: () => void;
}

function FirmCard({ firm, active, disabled, onPick }: FirmCardProps) {
  const t = useCompanyTexts();
  return (
    <Card variant="outlined" sx={{ borderColor: active ? 'primary.main' : undefined }}>
      <CardActionArea aria-pressed={active} disabled={disabled} onClick={onPick} sx={{ p: 2, height: '100%' }}>
        <Stack direction="row" sx={{ alignItems: 'center', justifyContent: 'space-between', gap: 1, mb: 1 }}>
          <Typography variant="sectionTitle" component="span">
            {firm.firmName || t('firms.unnamed')}
          </Typography>
          {active && <Chip color="primary" label={t('firms.active')} />}
        </Stack>
        {(['firmGstin', 'firmPhone'] as const).map((field) => (
          <Typography key={field} variant="body2" color="textSecondary">
            {t(`firms.${field}`, { value: firm[field] || t('firms.notGiven') })}
          </Typography>
        ))}
      </CardActionArea>
    </Card>
  );
}
