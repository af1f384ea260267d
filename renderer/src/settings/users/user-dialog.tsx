/*
 * Adds a user or edits one, depending on whether a user is handed in. The row becomes form values,
 * in which the role is text and the active flag a boolean, and saveUser turns these back into the
 * core's numbers. A save runs in a fixed order: the request, then onSaved, then either closing or
 * a blank form for the next user. An error in the request stops that order, so the dialog stays
 * open with what was typed.
 */
import FormControlLabel from '@mui/material/FormControlLabel';
import Switch from '@mui/material/Switch';
import TextField from '@mui/material/TextField';
import { borvik } from '@renderer/bridge';
import { atMost } from '@renderer/foundation/forms/at-most';
import { PasscodeField } from '@renderer/foundation/forms/passcode-field';
import { useForm } from '@renderer/foundation/forms/use-form';
import { accepted } from '@renderer/foundation/requests/failures';
import type { Role, UserRow } from '@shared/ipc/operations/users';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { useTranslation } from 'react-i18next';
import { choiceItems } from '../rows/choice-row';
import { FormDialog } from '../rows/form-dialog';
import { roleChoices } from './roles';

const MAX_LENGTH = 64;
const PASSCODE_MIN_LENGTH = 4;

/**
 * The stored passcode is never shown, so the field starts blank for an existing user too. A new
 * user starts as active, and a missing role becomes blank text, which the validation refuses.
 */
const valuesOf = (user?: UserRow) => ({
  userName: user?.user_name ?? '',
  passcode: '',
  userPhoneOrEmail: user?.user_phone_or_emaill ?? '',
  role: String(user?.user_role_id ?? ''),
  isActive: user ? user.user_is_active === 1 : true,
});

/** Raises with the core's reason, or with none. */
async function saveUser(user: UserRow | undefined, { role, isActive, ...typed }: ReturnType<typeof valuesOf>) {
  // The select holds text: '3' becomes 3, while blank text becomes 0 and then null. The active
  // flag goes out as 1 or 0.
  const fields = { ...typed, userRoleId: Number(role) || null, userIsActive: Number(isActive) };
  if (user) {
    const { data } = accepted(await borvik.db.URP_USER_UPDATE({ ...fields, userId: user.user_id }));
    // An update answers with a status code and a creation with the number 1, so each has its own
    // test of success.
    if (data !== ErrorCode.ERROR_URP_USER_UPDATE_SUCCESS) throw new Error(data);
  } else if (accepted(await borvik.db.URP_USER_SAVE(fields)).data !== 1) throw new Error();
}

interface UserDialogProps {
  /** Absent for a new one. */
  user?: UserRow;
  roles: readonly Role[];
  onSaved: () => void;
  onClose: () => void;
}

export function UserDialog({ user, roles, onSaved, onClose }: UserDialogProps) {
  const { t } = useTranslation('settings');
  const form = useForm({
    initial: valuesOf(user),
    validate: ({ userName, passcode, role }) => {
      if (!userName.trim()) return t('users.nameNeeded');
      // An existing user may leave the passcode blank. Once something is typed the minimum holds
      // for him as well: 3 characters are refused, 4 pass.
      const keepsPasscode = user && passcode === '';
      if (!keepsPasscode && passcode.length < PASSCODE_MIN_LENGTH) return t('users.passcodeShort');
      return role ? null : t('users.roleNeeded');
    },
  });
  const save = (andNew: boolean) =>
    form.save(t('users.saveFailed'), async (values) => {
      await saveUser(user, values);
      onSaved();
      if (!andNew) return onClose();
      // Called without a user, valuesOf gives the defaults of a new one, so nothing of the user
      // just saved is carried over.
      form.reset(valuesOf());
    });

  return (
    <FormDialog
      title={t(user ? 'users.editTitle' : 'users.addTitle')}
      form={form}
      saveLabel={t('users.save')}
      onSave={() => save(false)}
      onSaveAndNew={user ? undefined : () => save(true)}
      onClose={onClose}
    >
      <TextField
        {...form.field('userName')}
        inputRef={form.firstField}
        autoFocus
        label={t('users.name')}
        {...atMost(MAX_LENGTH)}
      />
      <PasscodeField
        label={t(user ? 'users.newPasscode' : 'users.passcode')}
        maxLength={MAX_LENGTH}
        value={form.values.passcode}
        onChange={(passcode) => form.change({ passcode })}
      />
      <TextField {...form.field('userPhoneOrEmail')} label={t('users.contact')} />
      <TextField {...form.field('role')} select label={t('users.role')}>
        {choiceItems(roleChoices(roles))}
      </TextField>
      {user && (
        <FormControlLabel
          label={t('users.active')}
          checked={form.values.isActive}
          onChange={(_event, isActive) => form.change({ isActive })}
          control={<Switch />}
        />
      )}
    </FormDialog>
  );
}
