import type { NotConfiguredReply } from '../answers';

type SyncReply = NotConfiguredReply & { syncedItemsCount: number };

export interface SyncOperations {
  SYNC_GET_STATUS(): {
    isSyncEnabled: boolean;
    lastSyncTime: string;
    pendingChanges: number;
    connectedDevicesCount: number;
  };
  SYNC_START(): SyncReply;
  SYNC_FORCE_FULL(): SyncReply;
  /** Unlike the others this one has its reason in `code`. */
  SYNC_TRIGGER(): { success: false; code: 'NOT_CONFIGURED'; message: string };
}
