/*
 * Lays out the company list, the actions on it and their dialogs, while the useCompanies hook does
 * the work and holds its results. The page itself keeps just which dialog is open and which
 * company a rename or deletion is aimed at. Deleting runs from the dialog into the hook's remove;
 * if the core wants a passcode, the hook sets a prompt, and the passcode dialog calls the same
 * remove again. A company that is being opened with a restart covers the page with a modal that
 * has no close handler.
 */
import Add from '@mui/icons-material/Add';
import ContentCopy from '@mui/icons-material/ContentCopy';
import FolderOpen from '@mui/icons-material/FolderOpen';
import Restore from '@mui/icons-material/Restore';
import Button from '@mui/material/Button';
import { Modal } from '@renderer/foundation/forms/dialogs';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { WindowPage } from '@renderer/foundation/page/screens';
import { useLast } from '@renderer/foundation/state/use-last';
import type { CompanyFileEntry } from '@shared/ipc/operations/companies';
import { useState } from 'react';
import { DeleteCompanyDialog, NewCompanyDialog, PasscodeDialog, RenameCompanyDialog } from './company-dialogs';
import { CompanyPanel } from './company-panel';
import { FirmBlock } from './firm-block';
import { LegacyImportDialog } from './legacy-import-dialog';
import { Restarting } from './restarting';
import { LoadError, Message, useCompanyTexts } from './texts';
import { useCompanies } from './use-companies';

export function SwitchCompanyPage() {
  const t = useCompanyTexts();
  const companies = useCompanies();
  const { list, mayChange, busy, said, say, restartingOn } = companies;
  // One value for four dialogs, so two of them cannot be open together. Undefined means none is.
  const [shown, show] = useState<'new' | 'rename' | 'delete' | 'copy'>();
  // Not cleared when a dialog closes. The rename and delete dialogs thus stay mounted with their
  // company while their open flag turns false; before the first choice they are not rendered.
  const [target, setTarget] = useState<CompanyFileEntry>();
  // Supplies the passcode dialog's contents, while its open flag follows companies.prompt
  // directly. Closing therefore goes by the flag and not by taking the dialog out of the tree.
  const prompt = useLast(companies.prompt);
  // Builds the open and onClose props for one dialog by name. With shown at 'copy', dialog('copy')
  // is open and the other three are closed; closing any of them sets shown back to undefined.
  const dialog = (name: typeof shown) => ({ open: shown === name, onClose: () => show(undefined) });

  return (
    <>
      <WindowPage maxWidth={960}>
        <PageHeader
          title={t('title')}
          info={t('info')}
          backTo={{ label: t('back'), href: '/' }}
          count={list.value?.companies.length}
          actions={[
            mayChange && {
              id: 'restore',
              kind: 'secondary',
              label: t('restore'),
              tooltip: t('restoreTip'),
              icon: <Restore />,
              disabled: busy,
              onClick: companies.restoreBackup,
            },
            { id: 'file', kind: 'secondary', label: t('openFile'), icon: <FolderOpen />, onClick: companies.openFile },
            mayChange && {
              id: 'copy',
              label: t('copyV8'),
              tooltip: t('copyV8Tip'),
              icon: <ContentCopy />,
              onClick: () => show('copy'),
            },
          ]}
          primaryAction={
            mayChange && (
              <Button variant="contained" startIcon={<Add />} onClick={() => show('new')}>
                {t('new')}
              </Button>
            )
          }
        />
        <Message severity="info" text={said.notice} onClose={() => say({})} />
        <Message severity="error" text={said.error} onClose={() => say({})} />
        {list.error && <LoadError text={list.error} />}
        <CompanyPanel
          list={list}
          onOpen={companies.open}
          onChange={
            mayChange
              ? (change, company) => {
                  // Both updates belong to one event, so React renders them together and the
                  // dialog opens with the company just chosen, not the one before.
                  setTarget(company);
                  show(change);
                }
              : undefined
          }
        />
        <FirmBlock companyName={list.value?.activeName} />
      </WindowPage>

      <NewCompanyDialog {...dialog('new')} onCreated={companies.open} />
      {target && (
        <>
          <RenameCompanyDialog
            {...dialog('rename')}
            oldName={target.name}
            onRenamed={(name) => {
              // The loaded list still carries the old name, so it is read again after the notice
              // is set. Nothing waits for that reload.
              say({ notice: t('renamed', { name }) });
              void list.reload();
            }}
          />
          <DeleteCompanyDialog {...dialog('delete')} company={target} onConfirm={companies.remove} />
        </>
      )}
      {prompt && (
        <PasscodeDialog
          open={Boolean(companies.prompt)}
          onClose={companies.closePrompt}
          prompt={prompt}
          onConfirm={companies.remove}
        />
      )}
      <LegacyImportDialog {...dialog('copy')} onCopied={list.reload} />
      <Modal open={Boolean(restartingOn)} size="form-s" plain>
        <Restarting text={t('restarting', { name: restartingOn })} />
      </Modal>
    </>
  );
}
