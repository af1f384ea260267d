import type { BridgeApi, ChannelBridge } from '@shared/ipc/bridge-api';
import { BridgeIPC, type CatalogueName, IPCActions, WindowIPC } from '@shared/ipc/catalogue';
import type { Notices } from '@shared/ipc/messages';
import { request, subscribe, tell, watchAnswers } from './channel';

/** A function that passes on as many arguments as the request takes, and drops the rest. */
const asks =
  (name: string, arity: number) =>
  (...args: unknown[]) =>
    request(name, ...args.slice(0, arity));

const hears =
  <Name extends keyof Notices>(name: Name) =>
  (listener: (...args: Notices[Name]) => void) =>
    subscribe(name, listener);

const everyOperation = Object.fromEntries(
  Object.values(IPCActions).map((name) => [name, (...args: unknown[]) => request(name, ...args)]),
) as Pick<BridgeApi['db'], CatalogueName>;

const borvik = {
  app: {
    changeURL: (page) => tell(WindowIPC.CHANGE_URL, page),
    reload: () => tell(WindowIPC.RELOAD),
    watchAnswers,
    pressKeys: (strokes) => tell(WindowIPC.PRESS_KEYS, strokes),
    reportUnsavedWork: (exists) => tell(WindowIPC.UNSAVED_WORK, exists),
    grantLeave: () => tell(WindowIPC.LEAVE_GRANTED),
    reportFailedScreen: (error) => tell(WindowIPC.SCREEN_FAILED, error),
    openWindowOnNotificationClicked: () => tell(WindowIPC.OPEN_WINDOW_ON_NOTIFICATION_CLICKED),
    enableDisableAutoLaunch: (value) => tell(WindowIPC.ENABLE_DISABLE_AUTO_LAUNCH, value),
    checkForUpdates: () => tell(WindowIPC.CHECK_FOR_UPDATES),
    buildAppMenu: asks(BridgeIPC.BUILD_APP_MENU, 1),
    popupAppMenu: asks(BridgeIPC.POPUP_APP_MENU, 2),
    setTitleBarTheme: asks(BridgeIPC.SET_TITLE_BAR_THEME, 1),
    openCalculator: asks(BridgeIPC.OPEN_CALCULATOR, 0),
    onMenuAction: hears('menuAction'),
    onIpcError: hears('ipcError'),
    onChangeURL: hears('changeURL'),
    onSettingsChanged: hears('SETTINGS_CHANGED'),
    onOpenPaymentReminderWindow: hears('openPaymentReminderWindow'),
    onShowUpdateCompanyName: hears('ShowUpdateComapnyName'),
    onLaunchEventsOnScreenFocus: hears('launchEventsOnScreenFocus'),
  },
  db: {
    ...everyOperation,
    getAllFirms: asks('FIRM_GET_ALL', 0),
    readSelectQueryData: asks('READ_SELECT_QUERY_DATA', 1),
    createItemUnit: asks('ITEMS_CREATE_UNIT', 1),
    getPrinters: asks('PRINTING_GET_PRINTERS', 0),
    triggerSync: asks('SYNC_TRIGGER', 0),
    getNextRefNumber: asks('GET_NEXT_REF_NUMBER', 2),
  },
  localStorage: {
    getValue: asks(BridgeIPC.GET_LOCAL_STORAGE_VALUE, 1),
    setValue: asks(BridgeIPC.SET_LOCAL_STORAGE_VALUE, 2),
    removeValue: asks(BridgeIPC.REMOVE_LOCAL_STORAGE_VALUE, 1),
    getAll: asks(BridgeIPC.GET_ALL_LOCAL_STORAGE_VALUES, 0),
  },
  notifications: { send: asks(BridgeIPC.SEND_NOTIFICATION, 1) },
  items: {
    getList: asks('ITEMS_GET_LIST', 0),
    save: asks('ITEMS_SAVE', 1),
    update: asks('ITEMS_UPDATE', 1),
    delete: asks('ITEMS_DELETE', 1),
  },
  parties: {
    getList: asks('parties:getList', 0),
    getById: asks('parties:getById', 1),
    save: asks('parties:save', 1),
    update: asks('parties:update', 2),
    delete: asks('parties:delete', 1),
  },
  partyGroups: {
    list: asks('parties:getGroups', 0),
    create: asks('parties:createGroup', 1),
    update: asks('parties:updateGroup', 2),
    delete: asks('parties:deleteGroup', 1),
  },
  sales: { getList: asks('GET_SALE_REPORT_TRANSACTIONS', 1) },
  payments: { getById: asks('payments:getById', 1) },
  reports: { getSaleReport: asks('GET_SALE_REPORT_TRANSACTIONS', 1) },
  backup: { create: asks('CREATE_DUMP_DB_FILE', 0) },
  printing: { getPrinters: asks('PRINTING_GET_PRINTERS', 0) },
  cashBank: { getCashInHand: asks('GET_CASH_IN_HAND_AMOUNT', 0) },
} as BridgeApi;

const NAMED_CHANNEL = /^(parties|payments|reports|sales|purchases|settings|dashboard|backup|cashBank):[A-Za-z]+$/;

const isAllowed = (channel: string): boolean => Object.hasOwn(IPCActions, channel) || NAMED_CHANNEL.test(channel);

const channelBridge: ChannelBridge = {
  async invoke(channel, ...args) {
    if (!isAllowed(channel)) throw new Error(`Channel not allowed: ${channel}`);
    return request(channel, ...args);
  },
};

for (const group of Object.values(borvik)) Object.freeze(group);
Object.defineProperties(window, {
  borvik: { value: Object.freeze(borvik), enumerable: true },
  channelBridge: { value: Object.freeze(channelBridge), enumerable: true },
});
