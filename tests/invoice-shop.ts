import { documentOf, lineOf } from '@main/testing/documents';
import { accepted } from '@renderer/foundation/requests/failures';
import { txnFormKind } from '@renderer/transactions/kinds/form-kinds';
import type { ReturnSavePayload } from '@shared/ipc/schemas/document-save';
import { screen, startProgram, switchedOn } from './own-program';

/** The answer of a request that must not be refused. */
export const answer = async <Answer>(asked: Promise<Answer>) => accepted(await asked);

/** A shop without documents: "Party 1" to "Party 3", and "Item 1" to "Item 20" for 11, 12, …, with the settings on. */
export async function openShop(...settings: string[]) {
  const company = { parties: 3, items: 20, documents: 0, lines: 0, openingStock: 0 };
  const program = await startProgram({ company, settings: switchedOn(settings), route: '/' });
  const parties = await answer(program.request('PARTIES_GET_LIST'));
  const partyId = parties.find(({ name }) => name === 'Party 1')!.id;
  const store = async (document: ReturnSavePayload) =>
    (await answer(program.request(txnFormKind(document.txnType).saveChannel, document))).txnId;
  return {
    program,
    partyId,
    store,
    /** Stores ten of the first item at 100 for "Party 1", but for what is given. */
    storeOne: (txnType: number, more?: Partial<ReturnSavePayload>) =>
      store(documentOf(partyId, more?.lineItems ?? [lineOf(1, 10, 100)], { txnType, refNumber: '7', ...more })),
    stored: (txnId: number) => answer(program.request('SALE_GET_BY_ID', txnId)),
  };
}

/** Saves by key and waits until the form has gone. */
export async function saveForm(): Promise<void> {
  await screen.press('Control+KeyS');
  await screen.closed('[data-shortcut="CTRL_T"]');
}
