/** Users, roles and permissions. */
export const roleTable = `create table urp_role (
  role_id INTEGER primary key autoincrement,
  role_name varchar(64) unique default null
)`;

export const resourcesTable = `create table urp_resources (
  resource_id integer primary key,
  resource_name varchar(256) not null unique,
  resource_category varchar(256) default null
)`;

export const usersTable = `create table urp_users (
  user_id INTEGER primary key autoincrement,
  user_name VARCHAR(64) not null,
  user_role_id INTEGER default null,
  user_passcode VARCHAR(64) default null,
  user_phone_or_emaill VARCHAR(256) default null,
  user_is_active INTEGER default 1,
  user_is_deleted INTEGER default 0,
  user_sync_enabled INTEGER default 0,
  user_sync_started INTEGER default 0
)`;

export const permissionsTable = `create table urp_permissions (
  permission_id INTEGER primary key autoincrement,
  permission_role_id INTEGER not null,
  permission_resource_id INTEGER not null,
  permission_view INTEGER default 0,
  permission_add INTEGER default 0,
  permission_modify INTEGER default 0,
  permission_delete INTEGER default 0,
  permission_share INTEGER default 0
)`;

export const activityTable = `create table urp_activity (
  activity_id INTEGER primary key autoincrement,
  activity_actor INTEGER not null references urp_users(user_id),
  activity_resource INTEGER default null,
  activity_operation VARCHAR (128) not null,
  activity_time datetime default current_timestamp,
  activity_creation_time bigint default 0,
  activity_resource_id INTEGER default null,
  activity_record_name VARCHAR (256) default null
)`;
