import Add from '@mui/icons-material/Add';
import Delete from '@mui/icons-material/Delete';
import Notifications from '@mui/icons-material/Notifications';
import Alert from '@mui/material/Alert';
import AlertTitle from '@mui/material/AlertTitle';
import Autocomplete from '@mui/material/Autocomplete';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import ButtonGroup from '@mui/material/ButtonGroup';
import Checkbox from '@mui/material/Checkbox';
import Chip from '@mui/material/Chip';
import FormControlLabel from '@mui/material/FormControlLabel';
import InputAdornment from '@mui/material/InputAdornment';
import MenuItem from '@mui/material/MenuItem';
import Paper from '@mui/material/Paper';
import Radio from '@mui/material/Radio';
import Stack from '@mui/material/Stack';
import Switch from '@mui/material/Switch';
import { ThemeProvider } from '@mui/material/styles';
import Tab from '@mui/material/Tab';
import Table from '@mui/material/Table';
import TableBody from '@mui/material/TableBody';
import TableCell from '@mui/material/TableCell';
import TableHead from '@mui/material/TableHead';
import TableRow from '@mui/material/TableRow';
import Tabs from '@mui/material/Tabs';
import TextField from '@mui/material/TextField';
import { AdapterDayjs } from '@mui/x-date-pickers/AdapterDayjs';
import { DesktopDatePicker } from '@mui/x-date-pickers/DesktopDatePicker';
import { LocalizationProvider } from '@mui/x-date-pickers/LocalizationProvider';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { PageShell } from '@renderer/foundation/page/screens';
import { mediumFields } from '@renderer/theme/default-sizes';
import { ALERT_DENSE_CLASS } from '@renderer/theme/tokens';
import dayjs from 'dayjs';
import { useState } from 'react';
import { LONG_NAME, Row, Specimen } from './specimen';

const VARIANTS = ['contained', 'outlined', 'text', 'destructive'] as const;
const SEVERITIES = ['success', 'info', 'warning', 'error'] as const;
const UNITS = ['Bags', 'Bottles', 'Boxes', 'Cartons', 'Dozens', 'Kilograms', 'Metres', 'Pieces'];

/** The toolkit's controls in our theme. */
export function ControlsGroup() {
  return (
    <PageShell maxWidth={1200}>
      <Specimen title="Buttons">
        <Stack sx={{ gap: 2 }}>
          {VARIANTS.map((variant) => (
            <Row key={variant}>
              <Button variant={variant}>Save</Button>
              <Button variant={variant} size="small" startIcon={<Add />}>
                New sale
              </Button>
              <Button variant={variant} disabled>
                Disabled
              </Button>
              <Button variant={variant} loading>
                Saving
              </Button>
            </Row>
          ))}
          <Row>
            <ButtonGroup variant="outlined">
              <Button>Save & New</Button>
              <Button>Print</Button>
            </ButtonGroup>
            <ActionIcon label="Delete" icon={<Delete />} />
            <ActionIcon label="Delete (not allowed)" icon={<Delete />} disabled />
            <ActionIcon label="Reminders" icon={<Notifications />} badge={12} />
            <ActionIcon label="News" icon={<Notifications />} badge />
          </Row>
        </Stack>
      </Specimen>
      <Specimen title="Small fields, 32 pixels">
        <Fields />
      </Specimen>
      <Specimen title="Medium fields, 36 pixels">
        <ThemeProvider theme={mediumFields}>
          <Fields />
        </ThemeProvider>
      </Specimen>
      <Specimen title="Choices">
        <Row>
          <FormControlLabel control={<Checkbox defaultChecked />} label="Track stock" />
          <FormControlLabel control={<Checkbox />} label="Favourite" />
          <FormControlLabel control={<Checkbox />} label="Disabled" disabled />
          <FormControlLabel control={<Radio checked size="small" />} label="Cash" />
          <FormControlLabel control={<Switch defaultChecked />} label="Reminders" />
          <Chip label="Paid" color="success" />
          <Chip label="Overdue" color="error" variant="outlined" />
          <Chip label="Draft" onDelete={() => {}} />
          <Chip label="12,480" />
        </Row>
      </Specimen>
      <Specimen title="Tabs">
        <TabRow />
      </Specimen>
      <Specimen title="Alerts">
        <Stack sx={{ gap: 1 }}>
          {SEVERITIES.map((severity) => (
            <Alert key={severity} severity={severity}>
              The invoice was saved, and its stock was taken from the main store.
            </Alert>
          ))}
          <Alert severity="warning" className={ALERT_DENSE_CLASS}>
            One line, in a form: this party is over its credit limit.
          </Alert>
          <Alert severity="error" variant="filled" onClose={() => {}}>
            <AlertTitle>Printer not found</AlertTitle>
            Choose another printer in the settings.
          </Alert>
        </Stack>
      </Specimen>
      <Specimen title="Table">
        <Paper sx={{ overflow: 'auto' }}>
          <Table>
            <TableHead>
              <TableRow>
                <TableCell>Item</TableCell>
                <TableCell>Unit</TableCell>
                <TableCell align="right">Amount</TableCell>
              </TableRow>
            </TableHead>
            <TableBody>
              {UNITS.slice(0, 3).map((unit, index) => (
                <TableRow key={unit} hover>
                  <TableCell>Basmati rice</TableCell>
                  <TableCell>{unit}</TableCell>
                  <TableCell align="right">{(1234.5 * (index + 1)).toFixed(2)}</TableCell>
                </TableRow>
              ))}
            </TableBody>
          </Table>
        </Paper>
      </Specimen>
    </PageShell>
  );
}

function TabRow() {
  const [tab, setTab] = useState(0);
  return (
    <Tabs value={tab} onChange={(_event, next) => setTab(next)} aria-label="Party">
      <Tab label="Transactions" />
      <Tab label="Open items" />
      <Tab label="Statement" disabled />
    </Tabs>
  );
}

function Fields() {
  return (
    <LocalizationProvider dateAdapter={AdapterDayjs}>
      <Box sx={{ display: 'grid', gridTemplateColumns: 'repeat(auto-fill, minmax(200px, 1fr))', gap: 2 }}>
        <TextField label="Party name" />
        <TextField label="Party name" defaultValue={LONG_NAME} required />
        <TextField label="Amount" defaultValue="abc" error helperText="Enter a number." />
        <TextField label="Phone" helperText="With the country code" placeholder="+92 300 1234567" />
        <TextField placeholder="Search…" slotProps={{ htmlInput: { 'aria-label': 'Search' } }} />
        <TextField
          label="Price"
          defaultValue="1,250.00"
          slotProps={{ input: { startAdornment: <InputAdornment position="start">Rs.</InputAdornment> } }}
        />
        <TextField label="Disabled" defaultValue="Not for you" disabled />
        <TextField label="Read only" defaultValue="INV-1024" slotProps={{ input: { readOnly: true } }} />
        <TextField select label="Unit" defaultValue="Boxes">
          {UNITS.map((unit) => (
            <MenuItem key={unit} value={unit}>
              {unit}
            </MenuItem>
          ))}
        </TextField>
        <Autocomplete options={UNITS} renderInput={(params) => <TextField {...params} label="Find a unit" />} />
        <Autocomplete
          options={UNITS}
          defaultValue="Cartons"
          renderInput={(params) => <TextField {...params} label="Find a unit" />}
        />
        <DesktopDatePicker label="Due date" format="DD/MM/YYYY" defaultValue={dayjs('2025-07-01')} />
        <DesktopDatePicker format="DD/MM/YYYY" slotProps={{ textField: { 'aria-label': 'From' } }} />
        <DesktopDatePicker label="Empty date" format="DD/MM/YYYY" />
        <TextField label="Notes" multiline minRows={2} defaultValue="Deliver before noon." />
      </Box>
    </LocalizationProvider>
  );
}
