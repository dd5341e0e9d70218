import { type Database, openDatabase, type SqlValue } from './database';

type Row = Record<string, SqlValue>;
type Tables = [name: string, rows: Row[]][];

/** So many rows are read or stored at once. */
const PART = 100;

/** All rows that a broken file still gives. */
export async function readRows(name: string): Promise<Tables> {
  const file = await openDatabase(name).catch(() => undefined);
  if (!file) return [];
  const found: Tables = [];
  const tables = "SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%'";
  for (const table of await file.query<{ name: string }>(tables).catch(() => []))
    found.push([table.name, await rowsOf(file, table.name)]);
  await file.close().catch(() => {});
  return found;
}

/** From both ends: what lies behind a lost page is reached only from the other one. */
async function rowsOf(file: Database, table: string): Promise<Row[]> {
  const rows = new Map<SqlValue | undefined, Row>();
  for (const [beyond, order] of [
    ['>', 'ASC'],
    ['<', 'DESC'],
  ]) {
    let where = '';
    let count = PART;
    while (count) {
      const query = `SELECT rowid AS place, * FROM "${table}" ${where} ORDER BY rowid ${order} LIMIT ${count}`;
      const part = await file.query<Row>(query).catch(() => undefined);
      if (!part) {
        count = count > 1 ? 1 : 0; // one by one up to the lost page
        continue;
      }
      const last = part.at(-1)?.place;
      if (last === undefined || rows.has(last)) count = 0;
      for (const { place, ...row } of part) rows.set(place, row);
      where = `WHERE rowid ${beyond} ${last}`;
    }
  }
  return [...rows.values()];
}

/** Puts rows into the tables and columns that this database has, too. */
export function storeRows(database: Database, tables: Tables) {
  return database.transaction(async ({ execute, query }) => {
    for (const [table, rows] of tables) {
      const known = await query<{ name: string }>(`PRAGMA table_info("${table}")`);
      const columns = known.map(({ name }) => name).filter((name) => name in (rows[0] ?? {}));
      const places = `(${columns.map(() => '?')})`;
      for (let i = 0; columns.length && i < rows.length; i += PART) {
        const part = rows.slice(i, i + PART);
        await execute(
          `INSERT OR IGNORE INTO "${table}" (${columns}) VALUES ${part.map(() => places)}`,
          part.flatMap((row) => columns.map((column) => row[column] ?? null)),
        );
      }
    }
  });
}
