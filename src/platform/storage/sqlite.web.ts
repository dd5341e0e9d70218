import { StepQueue } from '#/base/observable';
import { ownStore } from '#/platform/own';
import type { Sqlite } from './sqlite';
import { connection } from './sqlite_connection';

/** The browser's engine starts with the first file, and fails for others that are asked for meanwhile. */
const openings = new StepQueue();

export async function openSqlite(name: string): Promise<Sqlite> {
  await ownStore();
  const { openDatabaseAsync } = await import('expo-sqlite');
  return connection(await openings.add(() => openDatabaseAsync(name)));
}

/** It can't rename its files: here the broken one goes. */
export async function setAside(name: string) {
  const { deleteDatabaseAsync } = await import('expo-sqlite');
  await deleteDatabaseAsync(name);
}
