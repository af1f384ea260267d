import { sortByName } from '@main/data-loader/rules/order';
import { DataLoader } from '../loaders/data-loader';
import type { PartyGroupObject } from '../loaders/sync-loaders';
import { Cached, inIdOrder } from './cached';

let loader: DataLoader | undefined;

function getDataLoader(): DataLoader {
  loader ??= new DataLoader();
  return loader;
}

const groups = new Cached('partyGroupCacheRefreshNeeded', () => getDataLoader().loadAllPartyGroups());

export class PartyGroupCache {
  constructor() {
    groups.heedFlag();
  }

  get partyGroupMap(): Map<number, PartyGroupObject> {
    return groups.value;
  }

  reloadPartyGroup(): void {
    groups.markStale();
  }

  refreshPartyGroup(group?: PartyGroupObject | null): void {
    if (group) this.partyGroupMap.set(group.groupId, group);
  }

  getPartyGroupId(groupName: string): string | 0 {
    const found = inIdOrder(this.partyGroupMap).find(
      (group) => group.groupName.toLowerCase() === groupName.toLowerCase(),
    );
    return found ? String(found.groupId) : 0;
  }

  getPartyGroupObjectById(groupId: number | string): PartyGroupObject | false {
    return this.partyGroupMap.get(Number(groupId)) ?? false;
  }

  getNameGroupList(): PartyGroupObject[] {
    return sortByName(inIdOrder(this.partyGroupMap), (group) => group.groupName);
  }
}
