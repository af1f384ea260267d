import type { IpcGuardRefusal } from './answers';
import type { CatalogueName } from './catalogue';
import type { KeyStroke, Notices } from './messages';
import type { RemoteOperation } from './operations';
import type { TitleBarTheme } from './operations/shell';

type Shorthands = {
  getAllFirms: RemoteOperation<'FIRM_GET_ALL'>;
  readSelectQueryData: RemoteOperation<'READ_SELECT_QUERY_DATA'>;
  createItemUnit: RemoteOperation<'ITEMS_CREATE_UNIT'>;
  getPrinters: RemoteOperation<'PRINTING_GET_PRINTERS'>;
  triggerSync: RemoteOperation<'SYNC_TRIGGER'>;
  getNextRefNumber: RemoteOperation<'GET_NEXT_REF_NUMBER'>;
};

/** Takes a listener and answers the way to end its subscription. */
type Subscription<Name extends keyof Notices> = (listener: (...args: Notices[Name]) => void) => () => void;

type Refusable<Value> = Promise<Value | IpcGuardRefusal>;

/** The page's view of the core, as `window.borvik`. */
export interface BridgeApi {
  app: {
    changeURL(page: string): void;
    reload(): void;
    /** Answers a function that tells whether something asked from now on still waits for its answer. */
    watchAnswers(): () => boolean;
    /** Presses keys once more that the page has held back. */
    pressKeys(strokes: KeyStroke[]): void;
    /** While there is some, the core sends the action "leave" before it quits or restarts, and waits for `grantLeave`. */
    reportUnsavedWork(exists: boolean): void;
    grantLeave(): void;
    /** Writes into the log why a screen could not be drawn. */
    reportFailedScreen(error: string): void;
    openWindowOnNotificationClicked(): void;
    enableDisableAutoLaunch(value: string): void;
    checkForUpdates(): void;
    buildAppMenu(kind?: string): Refusable<void>;
    popupAppMenu(x: number, y: number): Refusable<void>;
    setTitleBarTheme(theme: TitleBarTheme): Refusable<void>;
    openCalculator(): Refusable<void>;
    onMenuAction: Subscription<'menuAction'>;
    onIpcError: Subscription<'ipcError'>;
    onChangeURL: Subscription<'changeURL'>;
    onSettingsChanged: Subscription<'SETTINGS_CHANGED'>;
    onOpenPaymentReminderWindow: Subscription<'openPaymentReminderWindow'>;
    onShowUpdateCompanyName: Subscription<'ShowUpdateComapnyName'>;
    onLaunchEventsOnScreenFocus: Subscription<'launchEventsOnScreenFocus'>;
  };
  db: { [Name in CatalogueName]: RemoteOperation<Name> } & Shorthands;
  localStorage: {
    getValue(key: string): Refusable<string | null>;
    setValue(key: string, value: unknown): Refusable<void>;
    removeValue(key: string): Refusable<void>;
    getAll(): Refusable<Record<string, string>>;
  };
  notifications: { send(message: string): Refusable<void> };
  items: {
    getList: RemoteOperation<'ITEMS_GET_LIST'>;
    save: RemoteOperation<'ITEMS_SAVE'>;
    update: RemoteOperation<'ITEMS_UPDATE'>;
    delete: RemoteOperation<'ITEMS_DELETE'>;
  };
  parties: {
    getList: RemoteOperation<'parties:getList'>;
    getById: RemoteOperation<'parties:getById'>;
    save: RemoteOperation<'parties:save'>;
    update: RemoteOperation<'parties:update'>;
    delete: RemoteOperation<'parties:delete'>;
  };
  partyGroups: {
    list: RemoteOperation<'parties:getGroups'>;
    create: RemoteOperation<'parties:createGroup'>;
    update: RemoteOperation<'parties:updateGroup'>;
    delete: RemoteOperation<'parties:deleteGroup'>;
  };
  sales: { getList: RemoteOperation<'GET_SALE_REPORT_TRANSACTIONS'> };
  payments: { getById: RemoteOperation<'payments:getById'> };
  reports: { getSaleReport: RemoteOperation<'GET_SALE_REPORT_TRANSACTIONS'> };
  backup: { create: RemoteOperation<'CREATE_DUMP_DB_FILE'> };
  printing: { getPrinters: RemoteOperation<'PRINTING_GET_PRINTERS'> };
  cashBank: { getCashInHand: RemoteOperation<'GET_CASH_IN_HAND_AMOUNT'> };
}

/** The second road, `window.channelBridge`, for screens that name their request at run time. */
export interface ChannelBridge {
  invoke(channel: string, ...args: unknown[]): Promise<unknown>;
}
