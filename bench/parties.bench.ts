/*
 * Times the repository functions for parties and payment reminders against one big company, one
 * after another on the same data. The lists for the screen and the picker are timed together with
 * their encoding, the other figures without it.
 */
import { listPartyGroups } from '@main/repositories/parties/party-groups';
import { listPartyOptions } from '@main/repositories/parties/party-options';
import { deleteParty, fetchAllNameRecords, saveParty, updateParty } from '@main/repositories/parties/party-records';
import { listPartyTransactions } from '@main/repositories/parties/transaction-list';
import {
  collectPaymentReminderNotices,
  listPaymentReminderParties,
} from '@main/repositories/payment-reminders/payment-reminders';
import { encode } from '@shared/ipc/codec';
import { inBigCompany } from './big-company';
import { best, type Report } from './report';

export default function measureParties(report: Report): Promise<void> {
  return inBigCompany(async (company) => {
    // Rises with each call of party(), so no run repeats a name or code: saving takes 1 to 20,
    // changing 21 to 40 and deleting 41 to 60.
    let number = 0;
    const party = () => ({
      name: `Customer ${++number}`,
      openingBalance: 500,
      creditLimit: 9000,
      partyCode: `C${number}`,
    });
    report('Save a party among 5,000', await best(() => saveParty(company, party()), 20), 5);
    const { nameId } = fetchAllNameRecords(company)[0]!;
    report('Change it', await best(() => updateParty(company, nameId, party()), 20), 5);
    report('List the parties for their screen', await best(() => encode(fetchAllNameRecords(company))), 100);
    report('List them for a picker', await best(() => encode(listPartyOptions(company))), 100);
    report('List their groups', await best(() => listPartyGroups(company)), 20);
    report('List the transactions of one', await best(() => listPartyTransactions(company, nameId)), 5);
    report('List who owes money', await best(() => listPaymentReminderParties(company)), 50);
    report('Look for reminders', await best(() => collectPaymentReminderNotices(company, new Date())), 50);
    // A party can be deleted only once, so each run saves a new one first, and the figure holds
    // both steps.
    report('Delete a party', await best(() => deleteParty(company, saveParty(company, party()).nameId), 20), 10);
  });
}
