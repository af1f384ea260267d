import Refresh from '@mui/icons-material/Refresh';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Chip from '@mui/material/Chip';
import Stack from '@mui/material/Stack';
import TextField from '@mui/material/TextField';
import Typography from '@mui/material/Typography';
import { RowOptionsMenu } from '@renderer/foundation/lists/row-options-menu';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { EmptyState } from '@renderer/foundation/page/empty-state';
import { Panel } from '@renderer/foundation/page/screens';
import type { Loaded } from '@renderer/foundation/requests/use-loaded';
import type { CompanyFileEntry, CompanyListReply } from '@shared/ipc/operations/companies';
import { useState } from 'react';
import { useCompanyTexts } from './texts';

const MAX_COMPANY_NAME_LENGTH = 40;

const shownName = (name: string): string =>
  name.length > MAX_COMPANY_NAME_LENGTH ? `${name.slice(0, MAX_COMPANY_NAME_LENGTH - 3)}...` : name;

interface RowActions {
  onOpen: (company: CompanyFileEntry) => void;
  /** Absent for a user who may change no company. */
  onChange?: (change: 'rename' | 'delete', company: CompanyFileEntry) => void;
}

export function CompanyPanel({ list, ...actions }: RowActions & { list: Loaded<CompanyListReply> }) {
  const t = useCompanyTexts();
  const [search, setSearch] = useState('');
  const sought = search.trim().toLowerCase();
  const visible = list.value?.companies.filter(({ name, current }) => current || name.toLowerCase().includes(sought));
  return (
    <Panel padding="none" sx={{ overflow: 'hidden' }}>
      <Stack direction="row" sx={{ alignItems: 'center', gap: 1, px: 2, py: 1.5 }}>
        <TextField
          size="small"
          fullWidth
          placeholder={t('search')}
          value={search}
          onChange={({ target }) => setSearch(target.value)}
          slotProps={{ htmlInput: { 'aria-label': t('search') } }}
        />
        <ActionIcon
          label={t('refreshList')}
          tooltip={t('refresh')}
          icon={<Refresh />}
          loading={list.loading}
          onClick={list.reload}
        />
      </Stack>
      {list.loading && !visible && <EmptyState compact title={t('loading')} />}
      {visible?.length === 0 && (
        <EmptyState compact title={t(search ? 'noMatch' : 'none')} description={t('noneHint')} />
      )}
      {visible?.map((company) => (
        <CompanyRow key={company.name} company={company} {...actions} />
      ))}
    </Panel>
  );
}

function CompanyRow({ company, onOpen, onChange }: RowActions & { company: CompanyFileEntry }) {
  const t = useCompanyTexts();
  const { name, path, current, fileMissing, syncCompany } = company;
  return (
    <Stack
      direction="row"
      role="group"
      aria-label={name}
      sx={{
        alignItems: 'center',
        gap: 1,
        px: 2,
        py: 1.5,
        borderTop: 1,
        borderColor: 'divider',
        bgcolor: current ? 'action.selected' : undefined,
      }}
    >
      <Box sx={{ flex: 1, minWidth: 0 }}>
        <Stack direction="row" sx={{ alignItems: 'center', gap: 1, flexWrap: 'wrap' }}>
          <Typography variant="sectionTitle" component="span" title={name}>
            {shownName(name)}
          </Typography>
          {current && <Chip color="primary" label={t('current')} />}
          {fileMissing && <Chip color="error" variant="outlined" label={t('fileMissing')} />}
          {syncCompany && <Chip variant="outlined" label={t('syncCompany')} />}
        </Stack>
        <Typography variant="caption" color="textSecondary" sx={{ overflowWrap: 'anywhere' }}>
          {path}
        </Typography>
      </Box>
      <Button variant={current ? 'text' : 'outlined'} disabled={current} onClick={() => onOpen(company)}>
        {t('open')}
      </Button>
      {onChange && (
        <RowOptionsMenu
          ariaLabel={t('moreActions', { name })}
          actions={() => [
            { key: 'open', label: t('open'), disabled: current, onClick: () => onOpen(company) },
            { key: 'rename', label: t('rename'), onClick: () => onChange('rename', company) },
            {
              key: 'delete',
              label: t(fileMissing ? 'removeFromList' : 'delete'),
              color: 'error',
              disabled: current,
              detail: current ? t('openAnotherFirst') : undefined,
              onClick: () => onChange('delete', company),
            },
          ]}
        />
      )}
    </Stack>
  );
}
