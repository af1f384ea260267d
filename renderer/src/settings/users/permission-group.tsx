import ExpandLess from '@mui/icons-material/ExpandLess';
import ExpandMore from '@mui/icons-material/ExpandMore';
import Checkbox from '@mui/material/Checkbox';
import Stack from '@mui/material/Stack';
import TableCell from '@mui/material/TableCell';
import TableRow from '@mui/material/TableRow';
import Typography from '@mui/material/Typography';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import {
  columnState,
  isGranted,
  isRestricted,
  PERMISSION_COLUMNS,
  type PermissionColumn,
  type PermissionRow,
  readableResourceName,
  setColumn,
  toggleCell,
} from './permission-grid';

interface PermissionGroupProps {
  category: string;
  lines: readonly PermissionRow[];
  /** Called with the lines that have changed. */
  onChange: (changed: readonly PermissionRow[]) => void;
}

/** The resources of one category, under a row that ticks them all. */
export function PermissionGroup({ category, lines, onChange }: PermissionGroupProps) {
  const { t } = useTranslation('settings');
  const [isOpen, setOpen] = useState(false);
  const group = t(`roles.categories.${category}`, { defaultValue: category.replaceAll('_', ' ') });
  const nameOf = (column: PermissionColumn) => t(`roles.columns.${column}`);
  return (
    <>
      <TableRow sx={{ bgcolor: 'action.hover' }}>
        <TableCell>
          <Stack direction="row" sx={{ alignItems: 'center', gap: 1 }}>
            <ActionIcon
              label={t(isOpen ? 'roles.hide' : 'roles.show', { group })}
              icon={isOpen ? <ExpandLess /> : <ExpandMore />}
              onClick={() => setOpen(!isOpen)}
            />
            <b>{group}</b>
            <Typography variant="caption" color="textSecondary">
              {lines.length}
            </Typography>
          </Stack>
        </TableCell>
        {PERMISSION_COLUMNS.map((column) => (
          <TickCell
            key={column}
            name={t('roles.allOf', { column: nameOf(column), group })}
            checked={columnState(lines, column) === 'all'}
            indeterminate={columnState(lines, column) === 'some'}
            onChange={() => onChange(setColumn(lines, column))}
          />
        ))}
      </TableRow>
      {isOpen &&
        lines.map((line) => {
          const resource = readableResourceName(line.resourceName);
          return (
            <TableRow key={line.permissionResourceId} hover>
              <TableCell sx={{ '&&': { paddingInlineStart: 7 } }}>{resource}</TableCell>
              {PERMISSION_COLUMNS.map((column) => (
                <TickCell
                  key={column}
                  name={t('roles.cell', { column: nameOf(column), resource })}
                  checked={isGranted(line, column)}
                  indeterminate={isRestricted(line, column)}
                  onChange={() => onChange([toggleCell(line, column)])}
                />
              ))}
            </TableRow>
          );
        })}
    </>
  );
}

function TickCell({ name, ...box }: { name: string; checked: boolean; indeterminate: boolean; onChange: () => void }) {
  return (
    <TableCell align="center">
      <Checkbox {...box} slotProps={{ input: { 'aria-label': name } }} />
    </TableCell>
  );
}
