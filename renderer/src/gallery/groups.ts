/*
 * Lists the gallery's groups as data. The tabs and the routes in main.tsx are both made from this
 * one list, so an entry here is enough to add a group.
 */
import type { ComponentType } from 'react';
import { ControlsGroup } from './controls';
import { DialogsGroup } from './dialogs';
import { FormTabsGroup } from './form-tabs';
import { FormsGroup } from './forms';
import { GridsGroup } from './grids';
import { InputsGroup } from './inputs';
import { ListGroup } from './list';
import { LookGroup } from './look';
import { NoticesGroup } from './notices';
import { DetailGroup, ScreensGroup } from './screens';

interface Group {
  /**
   * Serves as path segment, tab value and React key, so it must be unique: 'list' is reached at
   * /list.
   */
  id: string;
  title: string;
  /**
   * Rendered without props, so a group has to bring its own data.
   */
  Content: ComponentType;
}

/**
 * The order is that of the tabs. The first entry is also the fallback for an unknown path, so the
 * list must not be empty.
 */
export const groups: readonly Group[] = [
  { id: 'look', title: 'Look', Content: LookGroup },
  { id: 'controls', title: 'Controls', Content: ControlsGroup },
  { id: 'screens', title: 'Screens', Content: ScreensGroup },
  { id: 'list', title: 'List', Content: ListGroup },
  { id: 'grids', title: 'Grids', Content: GridsGroup },
  { id: 'detail', title: 'Detail', Content: DetailGroup },
  { id: 'forms', title: 'Forms', Content: FormsGroup },
  { id: 'tabs', title: 'Form tabs', Content: FormTabsGroup },
  { id: 'dialogs', title: 'Dialogs', Content: DialogsGroup },
  { id: 'notices', title: 'Notices', Content: NoticesGroup },
  { id: 'inputs', title: 'Inputs', Content: InputsGroup },
];
