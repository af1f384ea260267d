/*
 * Shows the parts that screens are built from: page headers, status texts, balance chips, empty
 * states, a centred card and a gated module, and then a whole detail page in its frame. Both
 * groups draw on the same sample actions. The buttons here do nothing when clicked; the selected
 * tab of the detail page is the only state.
 */
import Add from '@mui/icons-material/Add';
import Call from '@mui/icons-material/Call';
import Download from '@mui/icons-material/Download';
import Inventory from '@mui/icons-material/Inventory2Outlined';
import Print from '@mui/icons-material/Print';
import Settings from '@mui/icons-material/Settings';
import WhatsApp from '@mui/icons-material/WhatsApp';
import Button from '@mui/material/Button';
import Tab from '@mui/material/Tab';
import Tabs from '@mui/material/Tabs';
import { EmptyState } from '@renderer/foundation/page/empty-state';
import { type PageAction, PageHeader, type PageHeaderProps } from '@renderer/foundation/page/page-header';
import {
  BalanceChip,
  CenteredCard,
  DetailScreen,
  PageShell,
  Panel,
  StatusText,
} from '@renderer/foundation/page/screens';
import { FeatureGate } from '@renderer/foundation/settings/feature-gate';
import { useState } from 'react';
import { Frame, LONG_NAME, Row, Specimen } from './specimen';

/**
 * The first two entries are marked secondary and the last two carry no kind. Each pair has one
 * enabled and one disabled action, so both looks appear for either kind. The order counts: the
 * detail page takes the entries from index 2 on, which are 'columns' and 'import', so an action
 * put in front would change what it shows.
 */
const ACTIONS: PageAction[] = [
  { id: 'export', label: 'Export to Excel', icon: <Download />, kind: 'secondary', onClick: () => {} },
  { id: 'print', label: 'Print', icon: <Print />, kind: 'secondary', onClick: () => {}, disabled: true },
  { id: 'columns', label: 'Choose columns', icon: <Settings />, onClick: () => {} },
  { id: 'import', label: 'Import parties', icon: <Add />, onClick: () => {}, disabled: true },
];

/**
 * Fills in the header's parts for the specimens. The second header spreads it and then overrides
 * the title and the back target with the overlong name; the overrides must come after the spread
 * to win. That back target also has no href, unlike the one here, which leads to the path of the
 * screens group.
 */
const FULL_HEADER: PageHeaderProps = {
  title: 'Sale Invoices',
  backTo: { label: 'Dashboard', href: '/screens' },
  count: 12480,
  info: 'Every invoice of this company, newest first.',
  onRefresh: () => {},
  actions: ACTIONS,
  primaryAction: (
    <Button variant="contained" startIcon={<Add />}>
      New Sale
    </Button>
  ),
};

/** Page headers and the shells that screens are put together from. */
export function ScreensGroup() {
  // The three headers go from full, through overlong and refreshing, to one with nothing but a
  // title, so a change to the header can be checked at both extremes. The chips do the same for
  // tone: success, error and none given.
  return (
    <PageShell maxWidth={1440}>
      <Specimen title="Page header on a page">
        <Panel padding="sm">
          <PageHeader {...FULL_HEADER} />
          <PageHeader {...FULL_HEADER} title={LONG_NAME} backTo={{ label: LONG_NAME }} refreshing />
          <PageHeader title="Only a title" />
        </Panel>
      </Specimen>
      <Specimen title="Figures and statuses">
        <Row>
          <StatusText status="paid" label="Paid" />
          <StatusText status="OVERDUE" label="Overdue" />
          <StatusText status="INACTIVE" label="Inactive" />
          <StatusText status="PENDING" label="Pending" />
          <BalanceChip label="To Receive: Rs. 1,250.00" tone="success" title="Rs. 1,250.00" />
          <BalanceChip label="To Pay: Rs. 90.00" tone="error" />
          <BalanceChip label="Balance: 0.00" />
        </Row>
      </Specimen>
      <Specimen title="Nothing to show">
        <Row>
          <Panel padding="none">
            <EmptyState
              icon={<Inventory />}
              title="No items yet"
              description="Items you sell or buy are listed here, with their stock and prices."
              action={
                <Button variant="contained" startIcon={<Add />}>
                  Add Item
                </Button>
              }
            />
          </Panel>
          <Panel padding="none">
            <EmptyState compact title="Nothing in This Month" description="Choose another period." />
          </Panel>
          <CenteredCard>A card with its text in the middle</CenteredCard>
        </Row>
      </Specimen>
      <Specimen title="A module that is turned off">
        <Panel>
          <FeatureGate feature="other_income_enabled" name="Other income">
            <span />
          </FeatureGate>
        </Panel>
      </Specimen>
    </PageShell>
  );
}

/** A detail page in the application frame. */
export function DetailGroup() {
  // The index of the selected tab, counted from 0 in the order of the Tab elements, since they set
  // no value of their own. It moves the marker and nothing else: the content below is the same
  // empty state for both tabs.
  const [tab, setTab] = useState(0);
  return (
    <Frame>
      <DetailScreen
        header={{
          title: LONG_NAME,
          backTo: { label: 'Parties', href: '/screens' },
          headline: <BalanceChip label="To Receive: Rs. 1,250.00" tone="success" />,
          actions: ACTIONS.slice(2),
        }}
        contacts={[
          { id: 'call', label: 'Call', icon: <Call />, onClick: () => {} },
          { id: 'whatsapp', label: 'WhatsApp', icon: <WhatsApp />, onClick: () => {}, disabled: true },
        ]}
        tabs={
          <Tabs value={tab} onChange={(_event, next) => setTab(next)} aria-label="Party">
            <Tab label="Transactions" />
            <Tab label="Open items" />
          </Tabs>
        }
      >
        <EmptyState title="No transactions yet" />
      </DetailScreen>
    </Frame>
  );
}
