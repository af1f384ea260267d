import Button from '@mui/material/Button';
import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import Typography from '@mui/material/Typography';
import { ConfirmDialog, type DIALOG_SIZES, Modal } from '@renderer/foundation/forms/dialogs';
import { DialogFormBody } from '@renderer/foundation/forms/forms';
import { GateCard } from '@renderer/foundation/page/gate-card';
import { PageShell } from '@renderer/foundation/page/screens';
import { showToast } from '@renderer/foundation/page/toasts';
import { type FormEvent, type ReactNode, useState } from 'react';
import { LONG_NAME, Row, Specimen } from './specimen';

const SIZES: (keyof typeof DIALOG_SIZES)[] = ['form-s', 'form-m', 'wide', 'full'];

/** Dialogs open from their buttons. */
export function DialogsGroup() {
  return (
    <PageShell>
      <Specimen title="Forms in a dialog">
        <Row>
          {SIZES.map((size) => (
            <Opener key={size} label={size}>
              {(open, close) => (
                <Modal
                  open={open}
                  onClose={close}
                  size={size}
                  title={size === 'wide' ? LONG_NAME : 'Add Bank Account'}
                  footerStart={size === 'wide' && <Button>Use a template</Button>}
                  secondaryAction={{ label: 'Save & New', onClick: close }}
                  primaryAction={{
                    label: 'Save',
                    onClick: () => {
                      showToast.success('The account was saved.');
                      close();
                    },
                    shortcut: 'CTRL_S',
                  }}
                >
                  <DialogFormBody>
                    <TextField label="Account name" autoFocus />
                    <TextField select label="Kind" defaultValue="current">
                      <MenuItem value="current">Current</MenuItem>
                      <MenuItem value="savings">Savings</MenuItem>
                    </TextField>
                    <TextField label="Notes" multiline minRows={3} />
                  </DialogFormBody>
                </Modal>
              )}
            </Opener>
          ))}
        </Row>
      </Specimen>
      <Specimen title="Questions">
        <Row>
          <Opener label="Confirm">
            {(open, close) => (
              <ConfirmDialog
                open={open}
                title="Unsaved Changes"
                message="Your changes will be lost if you leave this page."
                onConfirm={close}
                onCancel={close}
              />
            )}
          </Opener>
          <Opener label="Delete">
            {(open, close) => (
              <ConfirmDialog
                open={open}
                severity="error"
                title="Confirm Delete"
                confirmLabel="Delete"
                message={`Are you sure you want to delete "${LONG_NAME}"? This action cannot be undone.`}
                onConfirm={close}
                onCancel={close}
              />
            )}
          </Opener>
          <Opener label="Busy">
            {(open, close) => <ConfirmDialog open={open} busy message="Working…" onConfirm={close} onCancel={close} />}
          </Opener>
          <Opener label="Only text">
            {(open, close) => (
              <Modal
                open={open}
                onClose={close}
                title="About this company"
                actions={<Button onClick={close}>Done</Button>}
              >
                <Typography variant="body1">Each company is its own data file.</Typography>
              </Modal>
            )}
          </Opener>
        </Row>
      </Specimen>
      <Specimen title="A gate over the whole window">
        <Opener label="Lock">
          {(open, close) =>
            open && (
              <GateCard
                fixed
                maxWidth={380}
                rootProps={{
                  component: 'form',
                  onSubmit: (event: FormEvent) => {
                    event.preventDefault();
                    close();
                  },
                }}
              >
                <DialogFormBody>
                  <Typography variant="detailTitle" component="h1">
                    Ali & Sons
                  </Typography>
                  <TextField label="Passcode" type="password" autoFocus />
                  <Button type="submit" variant="contained">
                    Unlock
                  </Button>
                </DialogFormBody>
              </GateCard>
            )
          }
        </Opener>
      </Specimen>
    </PageShell>
  );
}

interface OpenerProps {
  label: string;
  children: (open: boolean, close: () => void) => ReactNode;
}

function Opener({ label, children }: OpenerProps) {
  const [open, setOpen] = useState(false);
  return (
    <>
      <Button variant="outlined" onClick={() => setOpen(true)}>
        {label}
      </Button>
      {children(open, () => setOpen(false))}
    </>
  );
}
