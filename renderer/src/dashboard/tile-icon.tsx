import Wallet from '@mui/icons-material/AccountBalanceWalletOutlined';
import Order from '@mui/icons-material/AssignmentOutlined';
import Stock from '@mui/icons-material/Inventory2Outlined';
import Truck from '@mui/icons-material/LocalShippingOutlined';
import Outgoing from '@mui/icons-material/NorthEast';
import Cheque from '@mui/icons-material/PaymentsOutlined';
import Receipt from '@mui/icons-material/ReceiptLongOutlined';
import Cart from '@mui/icons-material/ShoppingCartOutlined';
import Incoming from '@mui/icons-material/SouthWest';
import { alpha } from '@mui/material/styles';
import { EASE_OUT } from '@renderer/theme/motion';
import { radiusSx } from '@renderer/theme/tokens';
import type { TileKey } from './figures/tiles';

/** Sales and purchases have the colours of their bars in the chart. */
const ICONS = {
  sales: [Receipt, 'chart1'],
  purchases: [Cart, 'chart2'],
  toReceive: [Incoming, 'positive'],
  toPay: [Outgoing, 'negative'],
  cashInHand: [Wallet, 'infoTone'],
  stockValue: [Stock, 'infoTone'],
  saleOrders: [Order, 'chart1'],
  purchaseOrders: [Order, 'chart2'],
  deliveryChallans: [Truck, 'chart1'],
  openCheques: [Cheque, 'infoTone'],
} as const;

export function TileIcon({ of }: { of: TileKey }) {
  const [Icon, token] = ICONS[of];
  return (
    <Icon
      className="kpi-icon"
      sx={({ palette }) => ({
        fontSize: 28,
        p: '5px',
        boxSizing: 'border-box',
        borderRadius: radiusSx.surface,
        color: palette.tokens[token],
        bgcolor: alpha(palette.tokens[token], 0.12),
        transition: `transform 220ms ${EASE_OUT}`,
      })}
    />
  );
}
