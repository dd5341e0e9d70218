import { File, Paths } from 'expo-file-system';
import { defaultDatabaseDirectory, openDatabaseAsync } from 'expo-sqlite';
import { Platform } from 'react-native';
import { pathOf, uriOf } from './file_uri';
import { connection } from './sqlite_connection';

export type SqlValue = string | number | null | Uint8Array;

export interface SqlResult {
  /** How many rows the statement changed. */
  changes: number;
  /** Id of the row inserted last. */
  lastId: number;
}

/** One connection to a file. `database.ts` keeps its calls in order. */
export interface Sqlite {
  run(sql: string, args: SqlValue[]): Promise<SqlResult>;
  all(sql: string, args: SqlValue[]): Promise<unknown[]>;
  close(): Promise<void>;
}

/** Android has a folder of its own for databases, where earlier versions of the app left theirs. */
const folder: string =
  Platform.OS === 'android' ? pathOf(Paths.join(Paths.document, '../databases')) : defaultDatabaseDirectory;

export async function openSqlite(name: string): Promise<Sqlite> {
  const file = await openDatabaseAsync(name, {}, folder);
  // Writes wait for the disk once in place of several times. What is wrong with the file shows with its first use.
  await file.execAsync('PRAGMA journal_mode = WAL').catch(() => {});
  return connection(file);
}

/** Moves a closed file that can't be read out of the way, with what SQLite keeps beside it. */
export async function setAside(name: string) {
  for (const part of [name, `${name}-journal`, `${name}-wal`, `${name}-shm`]) {
    const file = new File(uriOf(`${folder}/${part}`));
    if (file.exists) await file.move(new File(Paths.document, `broken_${part}`), { overwrite: true });
  }
}
