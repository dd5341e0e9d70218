import { ownStore } from '#/platform/own';
import type { Sqlite } from './sqlite';
import { connection } from './sqlite_connection';

export async function openSqlite(name: string): Promise<Sqlite> {
  await ownStore();
  const { openDatabaseAsync } = await import('expo-sqlite');
  return connection(await openDatabaseAsync(name));
}

/** The browser's engine can't rename its files: here the broken one goes. */
export async function setAside(name: string) {
  const { deleteDatabaseAsync } = await import('expo-sqlite');
  await deleteDatabaseAsync(name);
}
