import AccountBalanceOutlined from '@mui/icons-material/AccountBalanceOutlined';
import AssessmentOutlined from '@mui/icons-material/AssessmentOutlined';
import AttachMoneyOutlined from '@mui/icons-material/AttachMoneyOutlined';
import BackupOutlined from '@mui/icons-material/BackupOutlined';
import BuildOutlined from '@mui/icons-material/BuildOutlined';
import HomeOutlined from '@mui/icons-material/HomeOutlined';
import Inventory2Outlined from '@mui/icons-material/Inventory2Outlined';
import PaymentsOutlined from '@mui/icons-material/PaymentsOutlined';
import PeopleOutlined from '@mui/icons-material/PeopleOutlined';
import ReceiptLongOutlined from '@mui/icons-material/ReceiptLongOutlined';
import SettingsOutlined from '@mui/icons-material/SettingsOutlined';
import ShoppingCartOutlined from '@mui/icons-material/ShoppingCartOutlined';

export const NAV_ICONS = {
  home: HomeOutlined,
  parties: PeopleOutlined,
  items: Inventory2Outlined,
  sale: ReceiptLongOutlined,
  purchase: ShoppingCartOutlined,
  expenses: PaymentsOutlined,
  otherIncome: AttachMoneyOutlined,
  cashBank: AccountBalanceOutlined,
  reports: AssessmentOutlined,
  backup: BackupOutlined,
  utilities: BuildOutlined,
  settings: SettingsOutlined,
};

export type NavIconName = keyof typeof NAV_ICONS;
