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
  const open = () => openDatabaseAsync(name, {}, folder);
  const file = await open();
  try {
    await file.execAsync('PRAGMA journal_mode = WAL'); // writes wait for the disk once in place of several times
    return connection(file);
  } catch {
    // On a full disk there is no room for the files by which connections share a database: then it is opened for this
    // one alone. Any other fault shows with its use.
    await file.closeAsync().catch(() => {});
    const own = await open();
    await own.execAsync('PRAGMA locking_mode = EXCLUSIVE').catch(() => {});
    return connection(own);
  }
}

/** Moves a closed file that can't be read out of the way, with what SQLite keeps beside it. */
export async function setAside(name: string) {
  for (const part of [name, `${name}-journal`, `${name}-wal`, `${name}-shm`]) {
    const file = new File(uriOf(`${folder}/${part}`));
    if (file.exists) await file.move(new File(Paths.document, `broken_${part}`), { overwrite: true });
  }
}
