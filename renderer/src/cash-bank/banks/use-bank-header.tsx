import ArrowDropDown from '@mui/icons-material/ArrowDropDown';
import EditOutlined from '@mui/icons-material/EditOutlined';
import ShareOutlined from '@mui/icons-material/ShareOutlined';
import Tune from '@mui/icons-material/Tune';
import Button from '@mui/material/Button';
import Menu from '@mui/material/Menu';
import MenuItem from '@mui/material/MenuItem';
import { listReturnHref } from '@renderer/foundation/page/list-memory';
import type { PageActions } from '@renderer/foundation/page/page-header';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useUrpAccess } from '@renderer/foundation/rights/access';
import { useDialog } from '@renderer/foundation/state/use-dialog';
import type { BankAccountRecord } from '@shared/ipc/operations/cash-bank';
import { useNavigate } from 'react-router';
import { BANK_ACCOUNTS_ROUTE, editBankAccountRoute } from '../addresses';
import { BankEntry, type BankEntryType, transferMode } from '../bank-entries/bank-entry';
import { useCashTexts } from '../cash-texts';
import { BalanceHeadline } from '../kit/list-parts';
import { useBankAccess } from '../rights';
import { bankDetailsText, shareBankDetails } from './bank-details';

const SHARE_CHECK = { share: { resource: 'MESSAGES', action: 'share' } } as const;
const NEW_ENTRIES = [BankEntry.WITHDRAWAL, BankEntry.DEPOSIT, BankEntry.TRANSFER, BankEntry.INCREASE];

interface OpenMenu {
  anchor: HTMLElement;
  entries: { label: string; onClick: () => void }[];
}

/** The header of a bank account's page, and the menu that its buttons open. */
export function useBankHeader(
  account: BankAccountRecord | null | undefined,
  { onEntry, onAdjustment }: { onEntry: (type: BankEntryType) => void; onAdjustment: () => void },
) {
  const t = useCashTexts();
  const navigate = useNavigate();
  const { allowed } = useBankAccess();
  const { share } = useUrpAccess(SHARE_CHECK).allowed;
  const { run } = useAction();
  const menu = useDialog<OpenMenu>();
  const disabled = !account;

  const newEntries = NEW_ENTRIES.map((type) => ({
    label: t(`bankAccounts.detail.${transferMode(type)}`),
    onClick: () => onEntry(type),
  }));
  const shareEntries = (['whatsApp', 'email'] as const).map((way) => ({
    label: t(`bankAccounts.share.${way}`),
    onClick: () => run(t('bankAccounts.share.failed'), () => shareBankDetails(account!, way)),
  }));
  const actions: PageActions = [
    allowed.add && {
      id: 'adjust',
      kind: 'secondary',
      label: t('bankAccounts.adjustment'),
      icon: <Tune />,
      disabled,
      onClick: onAdjustment,
    },
    allowed.modify && {
      id: 'edit',
      kind: 'secondary',
      label: t('bankAccounts.detail.edit'),
      icon: <EditOutlined />,
      disabled,
      onClick: () => navigate(editBankAccountRoute(account!.id)),
    },
    share && {
      id: 'share',
      label: t('bankAccounts.share.title'),
      icon: <ShareOutlined />,
      disabled,
      onClick: (anchor) => menu.show({ anchor, entries: shareEntries }),
    },
  ];

  return {
    header: {
      title: account?.accountName || t('bankAccounts.detail.title'),
      backTo: { label: t('bankAccounts.title'), href: listReturnHref(BANK_ACCOUNTS_ROUTE) },
      info: account ? bankDetailsText(account) : undefined,
      headline: <BalanceHeadline title={t('bankAccounts.detail.balance')} balance={account?.currentBalance} />,
      actions,
      primaryAction: allowed.add && (
        <Button
          variant="contained"
          endIcon={<ArrowDropDown />}
          aria-haspopup="menu"
          disabled={disabled}
          onClick={({ currentTarget: anchor }) => menu.show({ anchor, entries: newEntries })}
        >
          {t('bankAccounts.detail.move')}
        </Button>
      ),
    },
    menu: (
      <Menu open={menu.open} anchorEl={menu.subject?.anchor} onClose={menu.close}>
        {menu.subject?.entries.map(({ label, onClick }) => (
          <MenuItem
            key={label}
            onClick={() => {
              menu.close();
              onClick();
            }}
          >
            {label}
          </MenuItem>
        ))}
      </Menu>
    ),
  };
}
