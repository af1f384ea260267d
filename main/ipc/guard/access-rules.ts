import type { ResourceName } from '@shared/permissions/resources';
import type { PermissionAction } from '@shared/permissions/rights';
import type { ResourceResolver } from './request-resources';

export type Right = readonly [resource: ResourceName, action: PermissionAction];

export interface ResourceRule {
  access: 'resource';
  /** What the right must be held on: fixed, or worked out from the arguments. */
  resource: ResourceName | ResourceResolver;
  /** "save" is "modify" for a record that exists, and "add" for a new one. */
  action: PermissionAction | 'save';
  /** The fields of the first argument that can name the record which a save changes. */
  idFields?: readonly string[];
  /** Another action on the same, for which the right is sufficient too. */
  or?: PermissionAction;
  /** A second right that is required as well. */
  also?: Right;
}

export type ChannelRule =
  /** Anyone, any signed-in user, the primary administrator. */
  { access: 'public' | 'session' | 'admin' } | ResourceRule;

export const PUBLIC: ChannelRule = { access: 'public' };
export const SESSION: ChannelRule = { access: 'session' };
export const ADMIN: ChannelRule = { access: 'admin' };

const needs =
  (action: PermissionAction) =>
  (resource: ResourceRule['resource'], rights?: Pick<ResourceRule, 'or' | 'also'>): ResourceRule => ({
    access: 'resource',
    resource,
    action,
    ...rights,
  });

export const view = needs('view');
export const add = needs('add');
export const modify = needs('modify');
export const remove = needs('delete');
export const share = needs('share');

export const saveOrEdit = (resource: ResourceRule['resource'], ...idFields: string[]): ResourceRule => ({
  access: 'resource',
  resource,
  action: 'save',
  idFields,
});
