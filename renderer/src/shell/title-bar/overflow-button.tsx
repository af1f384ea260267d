import KeyboardOutlined from '@mui/icons-material/KeyboardOutlined';
import LockOutlined from '@mui/icons-material/LockOutlined';
import Logout from '@mui/icons-material/Logout';
import MoreVert from '@mui/icons-material/MoreVert';
import NotificationsNone from '@mui/icons-material/NotificationsNone';
import Refresh from '@mui/icons-material/Refresh';
import ListItemIcon from '@mui/material/ListItemIcon';
import ListItemText from '@mui/material/ListItemText';
import MenuItem from '@mui/material/MenuItem';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { requestLeave } from '@renderer/foundation/page/leave-guards';
import { useUrpSession } from '@renderer/foundation/rights/session';
import { useFeature } from '@renderer/foundation/settings/snapshot';
import { MIRROR_IN_RTL_SX } from '@renderer/theme/tokens';
import { type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { APP_MENU_RELOAD } from '../history';
import { lockApp } from '../lock/lock-event';
import { Kbd } from '../shortcuts/kbd';
import { BarMenu } from './bar-menu';

interface Entry {
  id: string;
  label: string;
  detail?: string;
  icon: ReactNode;
  shortcut?: string;
  run: () => void;
}

/** The shell's own actions. */
export function OverflowButton() {
  const { t } = useTranslation();
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  const entries = useEntries();
  return (
    <>
      <ActionIcon label={t('shell.appMenu')} icon={<MoreVert />} onClick={setAnchor} />
      <BarMenu anchor={anchor} onClose={() => setAnchor(null)}>
        {entries.map(({ id, label, detail, icon, shortcut, run }) => (
          <MenuItem
            key={id}
            onClick={() => {
              setAnchor(null);
              run();
            }}
          >
            <ListItemIcon>{icon}</ListItemIcon>
            <ListItemText primary={label} secondary={detail} slotProps={{ primary: { variant: 'button' } }} />
            {shortcut && <Kbd combo={shortcut} />}
          </MenuItem>
        ))}
      </BarMenu>
    </>
  );
}

function useEntries(): Entry[] {
  const { t } = useTranslation(['common', 'nav']);
  const navigate = useNavigate();
  const { urpEnabled, user, logout, canCall } = useUrpSession();
  const canLock = useFeature('passcode_enabled');
  const hasReminders = useFeature('payment_reminder_enabled') && canCall('PAYMENT_REMINDER_GET_LIST');
  const open = (route: string) => () => requestLeave(() => navigate(route));

  const entries: (Entry | false)[] = [
    canLock && { id: 'lock', label: t('shell.lock'), icon: <LockOutlined />, run: lockApp },
    hasReminders && {
      id: 'reminders',
      label: t('nav:paymentReminders'),
      icon: <NotificationsNone />,
      run: open('/parties/payment-reminder'),
    },
    {
      id: 'shortcuts',
      label: t('shell.shortcuts'),
      icon: <KeyboardOutlined />,
      shortcut: 'F12',
      run: open('/shortcuts'),
    },
    { ...APP_MENU_RELOAD, label: t(APP_MENU_RELOAD.labelKey), icon: <Refresh /> },
    urpEnabled &&
      user !== null && {
        id: 'signOut',
        label: t('shell.signOut'),
        detail: user.userName,
        icon: <Logout sx={MIRROR_IN_RTL_SX} />,
        run: () => requestLeave(() => void logout()),
      },
  ];
  return entries.filter((entry) => entry !== false);
}
