import Settings from '@mui/icons-material/Settings';
import Alert from '@mui/material/Alert';
import Button from '@mui/material/Button';
import FormControlLabel from '@mui/material/FormControlLabel';
import MenuItem from '@mui/material/MenuItem';
import Switch from '@mui/material/Switch';
import TextField from '@mui/material/TextField';
import { FormActionBar, type SplitAction } from '@renderer/foundation/forms/form-action-bar';
import { FIELD_FULL_ROW, FieldsBody, FormShell, SummaryFigure } from '@renderer/foundation/forms/forms';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { PageShell } from '@renderer/foundation/page/screens';
import { showToast } from '@renderer/foundation/page/toasts';
import { ALERT_DENSE_CLASS } from '@renderer/theme/tokens';
import { useState } from 'react';
import { Specimen, Stage } from './specimen';

const variant = (id: string, label: string, shortcut: string): SplitAction => ({
  id,
  label,
  shortcut,
  run: () => showToast.success(label),
});

const SPLIT = [
  variant('new', 'Save & New', 'CTRL_N'),
  variant('preview', 'Save & Preview', 'CTRL_R'),
  variant('print', 'Save & Print', 'CTRL_P'),
];

/** Full-page forms. */
export function FormsGroup() {
  return (
    <PageShell maxWidth={1440}>
      <Specimen title="A form of fields">
        <Stage height={460}>
          <PartyForm />
        </Stage>
      </Specimen>
      <Specimen title="A bill that cannot be saved yet">
        <Stage height={280}>
          <FormShell
            body="bill"
            bar={{
              title: 'Sale',
              onClose: () => {},
              switches: <FormControlLabel control={<Switch size="small" />} label="Cash sale" />,
              end: <ActionIcon label="Settings" icon={<Settings />} />,
            }}
            actionBar={
              <FormActionBar
                start={<Button size="small">Add note</Button>}
                summary={
                  <>
                    <SummaryFigure label="Items">3</SummaryFigure>
                    <SummaryFigure label="Total" emphasis>
                      Rs. 12,480.00
                    </SummaryFigure>
                  </>
                }
                onCancel={() => {}}
                onSave={() => {}}
                saveDisabled
                disabledReason="Choose a party first."
                split={SPLIT.slice(0, 1)}
              />
            }
          >
            {null}
          </FormShell>
        </Stage>
      </Specimen>
    </PageShell>
  );
}

function PartyForm() {
  const [saving, setSaving] = useState(false);
  return (
    <FormShell
      bar={{ title: 'New Party', onBack: () => {} }}
      banner={
        <Alert severity="info" className={ALERT_DENSE_CLASS} sx={{ borderRadius: 0 }}>
          Filled from the estimate.
        </Alert>
      }
      actionBar={
        <FormActionBar
          onDelete={() => {}}
          onCancel={() => setSaving(false)}
          onSave={() => setSaving(true)}
          saving={saving}
          split={SPLIT}
          splitRememberKey="borvik_gallery_split"
          splitDefault="preview"
        />
      }
    >
      <FieldsBody>
        <TextField label="Party name" required />
        <TextField label="Phone" />
        <TextField select label="Group" defaultValue="general">
          <MenuItem value="general">General</MenuItem>
          <MenuItem value="retail">Retail</MenuItem>
        </TextField>
        <TextField label="Opening balance" helperText="What the party owes you today" />
        <TextField label="Billing address" multiline minRows={3} sx={FIELD_FULL_ROW} />
      </FieldsBody>
    </FormShell>
  );
}
