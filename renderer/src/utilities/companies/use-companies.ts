/*
 * Holds the state and actions of company switching for a page to render. Opening, restoring and
 * deleting go through one wrapper that clears the last message, runs the work and turns a raised
 * error into a new message. A successful switch ends in a restart, and from then on further
 * actions are ignored; other outcomes leave a message or a passcode prompt.
 */
import { borvik } from '@renderer/bridge';
import { accepted, ipcErrorMessage } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import type { CompanyFailure, ListedCompany } from '@shared/ipc/operations/companies';
import { PRIMARY_ADMIN_ROLE_ID } from '@shared/permissions/rights';
import { useState } from 'react';
import { openAndRestart } from './open-company';
import { useCompanyTexts } from './texts';

/**
 * What the passcode dialog needs to ask again for a refused deletion: the company, the kind of
 * passcode wanted and the core's message.
 */
export interface PasscodePrompt {
  name: string;
  kind: NonNullable<CompanyFailure['needsPasscode']>;
  message: string;
}

/** Only the owner may, once the open company has user roles. This page stands before the sign-in and its rights. */
async function mayChangeCompanies(): Promise<boolean> {
  // Without user roles there is no session to ask about, so everyone may. With them, a missing
  // session gives undefined, which is not the owner's role, and the answer is false.
  if (!accepted(await borvik.db.URP_IS_ENABLED()).data) return true;
  return accepted(await borvik.db.URP_CURRENT_SESSION()).data?.roleId === PRIMARY_ADMIN_ROLE_ID;
}

/** The listed companies, and what can be done with them. One thing is done at a time. */
export function useCompanies() {
  const t = useCompanyTexts();
  const list = useLoaded(async () => accepted(await borvik.db.COMPANY_LIST()), t('listFailed'));
  const right = useLoaded(mayChangeCompanies, '');
  const { busy, run } = useAction();
  const [said, say] = useState<{ notice?: string; error?: string }>({});
  const [restartingOn, setRestartingOn] = useState<string>();
  const [prompt, setPrompt] = useState<PasscodePrompt>();

  // The failed text serves as the fallback for errors the work raises. Work that reports its own
  // failure, as switchTo does, keeps its own text.
  const attempt = (failed: string, work: () => Promise<void>) =>
    run(failed, async () => {
      if (restartingOn) return;
      say({});
      await work().catch((error) => say({ error: ipcErrorMessage(error, failed) }));
    });

  async function switchTo(company: ListedCompany): Promise<void> {
    try {
      // Leaves before the reload below, which is for a company that was open already or could not
      // be opened.
      if (await openAndRestart(company)) return setRestartingOn(company.name);
      say({ notice: t('alreadyOpen', { name: company.name }) });
    } catch (error) {
      say({ error: ipcErrorMessage(error, t('openFailed')) });
    }
    void list.reload();
  }

  const openChosen = (failed: string, request: 'COMPANY_OPEN_FILE' | 'COMPANY_RESTORE_BACKUP') =>
    attempt(failed, async () => {
      const answer = await borvik.db[request]();
      // A canceled file choice ends quietly, with no message and no reload.
      if (!('canceled' in answer)) await switchTo(accepted(answer));
    });

  const remove = (name: string, passcode?: string) =>
    attempt(t('deleteFailed'), async () => {
      // Spreading undefined adds nothing, so the first try sends the name alone.
      const answer = await borvik.db.COMPANY_DELETE({ name, ...(passcode && { passcode }) });
      // Must be looked at before accepted, which would raise the refusal as a plain error and lose
      // the prompt. If the second try is refused the same way, the new message replaces the old
      // one.
      if ('needsPasscode' in answer && answer.needsPasscode) {
        return setPrompt({ name, kind: answer.needsPasscode, message: answer.message });
      }
      // Cleared before accepted, so a deletion that fails for another reason also closes the
      // prompt and shows its error on the page.
      setPrompt(undefined);
      const { keptAt } = accepted(answer);
      say({ notice: t(keptAt ? 'deleted' : 'removed', { name, keptAt }) });
      void list.reload();
    });

  return {
    list,
    /** Offered as well when that cannot be read, as in a damaged company: the core decides. */
    mayChange: right.value ?? right.error !== null,
    busy,
    said,
    say,
    restartingOn,
    prompt,
    closePrompt: () => setPrompt(undefined),
    open: (company: ListedCompany) => attempt(t('openFailed'), () => switchTo(company)),
    openFile: () => openChosen(t('openFileFailed'), 'COMPANY_OPEN_FILE'),
    restoreBackup: () => openChosen(t('restoreFailed'), 'COMPANY_RESTORE_BACKUP'),
    remove,
  };
}
