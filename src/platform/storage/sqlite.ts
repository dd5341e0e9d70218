import { ownStore } from '#/platform/own';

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

export async function openSqlite(name: string): Promise<Sqlite> {
  await ownStore();
  const { openDatabaseAsync } = await import('expo-sqlite');
  const file = await openDatabaseAsync(name);
  return {
    async run(sql, args) {
      const { changes, lastInsertRowId } = await file.runAsync(sql, args);
      return { changes, lastId: lastInsertRowId };
    },
    all: (sql, args) => file.getAllAsync(sql, args),
    close: () => file.closeAsync(),
  };
}
