import Box from '@mui/material/Box';
import TextField from '@mui/material/TextField';
import { TxnFormTabs } from '@renderer/foundation/form-tabs/txn-form-tabs';
import { FormActionBar } from '@renderer/foundation/forms/form-action-bar';
import { useFormCarry, useFormExit, useIsAddedFormTab } from '@renderer/foundation/forms/form-exit';
import { FieldsBody, FormShell } from '@renderer/foundation/forms/forms';
import { useUnsavedChanges } from '@renderer/foundation/forms/unsaved-changes';
import { useAppShortcuts } from '@renderer/shell/shortcuts/use-app-shortcuts';
import { useState } from 'react';

/** Forms side by side, with the keys of the application frame. */
export function FormTabsGroup() {
  useAppShortcuts();
  return (
    <Box sx={{ height: '100%', display: 'flex', flexDirection: 'column' }}>
      <TxnFormTabs title="Sale" listRoute="/sale/invoices" listLabel="sale.invoices">
        <SaleForm />
      </TxnFormTabs>
    </Box>
  );
}

/** Asks before it is left with something typed in it. */
function SaleForm() {
  const exit = useFormExit();
  const carried = useFormCarry();
  const [party, setParty] = useState(String(carried?.party ?? ''));
  const isAdded = useIsAddedFormTab();
  const guard = useUnsavedChanges(party !== '');
  const to = '/list';
  return (
    <FormShell
      bar={{
        title: 'Sale',
        onClose: () => exit({ kind: 'back', to, guard }),
      }}
      actionBar={
        <FormActionBar
          onSave={() => exit({ kind: 'list', to })}
          split={[
            {
              id: 'new',
              label: 'Save & New',
              shortcut: 'CTRL_N',
              run: () => exit({ kind: 'new', to, carry: { party } }),
            },
            {
              id: 'preview',
              label: 'Save & Preview',
              shortcut: 'CTRL_R',
              run: () => exit({ kind: 'preview', to, txnId: 1 }),
            },
          ]}
        />
      }
    >
      <FieldsBody>
        <TextField
          label="Party"
          helperText={isAdded ? 'A new sale' : 'The sale of the address'}
          value={party}
          onChange={({ target }) => setParty(target.value)}
        />
      </FieldsBody>
    </FormShell>
  );
}
