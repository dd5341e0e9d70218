import { StepQueue } from '#/base/observable';
import { ownStore } from '#/platform/own';
import type { Sqlite } from './sqlite';
import { connection } from './sqlite_connection';

/** The browser's engine starts with the first file, and fails for others that are asked for meanwhile. */
const openings = new StepQueue();

export async function openSqlite(name: string): Promise<Sqlite> {
  await ownStore();
  const { openDatabaseAsync } = await import('expo-sqlite');
  const file = await openings.add(() => openDatabaseAsync(name));
  // A private window asks the browser for every single page of a file: new files have few large ones.
  await file.execAsync('PRAGMA page_size = 16384').catch(() => {});
  return connection(file);
}

/** It can't rename its files: here the broken one goes. */
export async function setAside(name: string) {
  const { deleteDatabaseAsync } = await import('expo-sqlite');
  await deleteDatabaseAsync(name);
}
