/** How SQLite and the system say that a file or a folder may not be written. */
export const WRITE_PROTECTED = /EROFS|EACCES|EPERM|permission denied|readonly database/i;
