import { randomInt } from 'node:crypto';
import initSqlJs, { type SqlJsStatic } from 'sql.js';
import type { Sqlite } from './sqlite';

/** The files of closed databases: what tests open again, or have prepared. */
export const files = new Map<string, Uint8Array>();

/** Of the phone: SQLite can't store what has changed. */
export const disk = { isFull: false };

/** The databases of tests, held in memory. */
export async function openSqlite(name: string): Promise<Sqlite> {
  const file = databaseOf(await initSqlJs(), files.get(name));
  let isWithin = false;
  return {
    async run(sql, args) {
      if (disk.isFull && (sql === 'COMMIT' || !(isWithin || /^(BEGIN|ROLLBACK|PRAGMA)/.test(sql)))) {
        if (isWithin) file.run('ROLLBACK');
        isWithin = false;
        throw new Error('database or disk is full');
      }
      if (/^(BEGIN|COMMIT|ROLLBACK)$/.test(sql)) isWithin = sql === 'BEGIN';
      file.run(sql, args);
      const changes = file.getRowsModified();
      const lastId = Number(file.exec('SELECT last_insert_rowid()')[0]?.values[0]?.[0]);
      return { changes, lastId };
    },
    async all(sql, args) {
      const statement = file.prepare(sql, args);
      const rows = [];
      try {
        while (statement.step()) rows.push(statement.getAsObject());
      } finally {
        statement.free();
      }
      return rows;
    },
    async close() {
      if (isWithin) file.run('ROLLBACK');
      files.set(name, file.export());
      file.close();
    },
  };
}

/** Under a random name: where a test has random numbers come again, two would share a file. */
function databaseOf({ Database }: SqlJsStatic, content?: Uint8Array) {
  const { random } = Math;
  Math.random = () => randomInt(2 ** 32) / 2 ** 32;
  try {
    return new Database(content);
  } finally {
    Math.random = random;
  }
}

export async function setAside(name: string) {
  files.delete(name);
}
