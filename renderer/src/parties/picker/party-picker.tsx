import Add from '@mui/icons-material/Add';
import Button from '@mui/material/Button';
import type { TextFieldProps } from '@mui/material/TextField';
import Typography from '@mui/material/Typography';
import { PickerField } from '@renderer/foundation/forms/picker/picker-field';
import { PickerList } from '@renderer/foundation/forms/picker/picker-list';
import { type Picker, usePicker } from '@renderer/foundation/forms/picker/use-picker';
import { type ReactNode, useId, useLayoutEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { unsignedAmount } from '../balance';
import { PartyFormDialog } from '../form/party-form-dialog';
import { PARTY_NAME_MAX } from '../form/party-form-model';
import { usePartyAccess } from '../party-access';
import {
  exactParty,
  isPartyUnclear,
  type PartyOption,
  pickedPartyBalance,
  samePartyOption,
  toPartyOption,
} from '../party-options';
import { balanceColor, PartyPickerRow } from './party-picker-row';
import { firstMeant, partyOnLeave, partyPickerRows } from './picker-popup';

const NOTE_SX = { mt: 0.25, minHeight: '1lh', overflowWrap: 'anywhere' } as const;

type FieldProps = Pick<
  TextFieldProps,
  'label' | 'placeholder' | 'required' | 'size' | 'autoFocus' | 'disabled' | 'error'
>;

interface PartyPickerProps extends FieldProps {
  parties: readonly PartyOption[];
  /** The list is being read, so a name that is not in it need not be new. */
  loading: boolean;
  value: PartyOption | null;
  onChange: (party: PartyOption | null) => void;
  onPartyAdded?: (party: PartyOption) => void;
  /** Why the save was refused. */
  problem?: string;
  /** The save takes listed parties only. */
  listedOnly?: boolean;
  /** Further lines under the field. */
  children?: ReactNode;
}

/** Chooses a listed party, or takes the name of one that the save will create. */
export function PartyPicker({
  parties,
  loading,
  value,
  onChange,
  onPartyAdded,
  problem,
  listedOnly,
  children,
  ...field
}: PartyPickerProps) {
  const { t } = useTranslation('parties');
  const { ready, allowed } = usePartyAccess();
  // Right after the sign-in the user's rights are still on their way; a new name stays until they are known.
  const waits = loading || !ready;
  const mayAdd = allowed.addParty || !ready;
  const clear = () => value && onChange(null);

  const picker: Picker<PartyOption> = usePicker({
    valueText: value?.name ?? '',
    rowsFor: (typed) => partyPickerRows(parties, typed, mayAdd, value),
    startRow(typed, rows) {
      if (!typed && value) return rows.findIndex((row) => samePartyOption(row, value));
      return typed.trim() ? firstMeant(rows, typed) : -1;
    },
    isBegun: (typed) => isPartyUnclear(parties, typed),
    onChoose(row) {
      if (row.isNew && (!waits || row.addRow)) picker.openDialog(row.name);
      else if (!value || !samePartyOption(row, value)) onChange(row);
    },
    onLeave() {
      if (picker.isTyped && !picker.typed) clear();
      const party = partyOnLeave(parties, picker.typed, {
        typedSinceOpen: picker.isTyped,
        value,
        keyboardHighlight: picker.reached,
      });
      if (party) onChange(party);
    },
  });

  // A name that was typed before the list and the rights arrived is looked up again.
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each arrival
  useLayoutEffect(() => {
    const listed = !waits && value?.isNew && exactParty(parties, value.name);
    if (listed) onChange(listed);
  }, [waits]);

  const takeSaved = (saved: object) => {
    const party = toPartyOption(saved);
    if (party.id <= 0) return;
    picker.takeSaved();
    onPartyAdded?.(party);
    onChange(party);
  };

  const header = (allowed.addParty || allowed.partyBalance) && (
    <>
      {allowed.addParty && (
        <Button size="small" tabIndex={-1} startIcon={<Add />} onClick={() => picker.openDialog(picker.typed)}>
          {t('picker.addParty')}
        </Button>
      )}
      {allowed.partyBalance && <span style={{ marginInlineStart: 'auto' }}>{t('picker.balanceHeader')}</span>}
    </>
  );
  const noteId = useId();
  const isNew = value?.isNew === true && !waits && !picker.isTyped;
  const isRefused = isNew && (listedOnly || !allowed.addParty);
  const mayAddTyped = allowed.addParty && !listedOnly;
  const balance = allowed.partyBalance && pickedPartyBalance(parties, value);

  return (
    <div>
      <PickerField
        noteId={noteId}
        {...field}
        error={isRefused || problem !== undefined || field.error}
        picker={picker}
        maxLength={PARTY_NAME_MAX}
        onClear={value ? clear : undefined}
      />
      {picker.open && (
        <PickerList
          picker={picker}
          minWidth={360}
          rowHeight={42}
          header={header}
          renderRow={(party) => <PartyPickerRow party={party} showBalance={allowed.partyBalance} />}
          noRows={t('picker.noMatch')}
          note={
            picker.isAsked
              ? t(mayAddTyped ? 'picker.whoOrNew' : 'picker.who', { name: picker.typed.trim() })
              : undefined
          }
        />
      )}
      {/* The line is there while it is empty too, or the form would move under the click that leaves the field. */}
      <Typography
        id={noteId}
        variant="caption"
        component="div"
        color={isRefused || problem ? 'error' : 'info'}
        sx={[NOTE_SX, balance ? { fontWeight: 'fontWeightBold', color: balanceColor(balance) } : {}]}
      >
        {balance && t('picker.bal', { amount: unsignedAmount(balance.amount) })}
        {problem}
        {isNew && t(isRefused ? 'picker.notListed' : 'picker.newHint', { name: value.name })}
      </Typography>
      {children}
      <PartyFormDialog
        open={picker.dialogName !== null}
        initialName={picker.dialogName ?? ''}
        onClose={() => {
          // A name that was given up is nobody's.
          picker.reset();
          picker.closeDialog();
        }}
        onSaved={takeSaved}
      />
    </div>
  );
}
