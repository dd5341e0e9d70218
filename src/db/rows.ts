import type { ClassOf, Json } from '#/base/record';
import type { SqlValue, Statements } from '#/platform/storage/database';

type Row = Record<string, SqlValue>;
type Numbers<C> = { [I in keyof C]: number };

const matching = (columns: readonly string[]) => columns.map((column) => `${column} = ?`).join(' AND ');

/**
 * Reads and writes the rows of a table, whose columns are the keys of a record:
 *
 *   const { insert, find } = rowsOf(sql, 'gift_bundle', GiftBundleEntity, 'id');
 *   await insert(new GiftBundleEntity({ id: 7, name: 'rose' }));
 *   (await find(7))?.name;
 */
export function rowsOf<E extends { toJson(): Json }, K extends readonly string[]>(
  sql: Statements,
  table: string,
  type: ClassOf<E>,
  ...key: K
) {
  /** Finds all rows with the given values in these columns. */
  function allBy<C extends readonly string[]>(...columns: C) {
    const query = `SELECT * FROM ${table} WHERE ${matching(columns)}`;
    return async (...values: Numbers<C>) => {
      const rows = await sql.query(query, values as number[]);
      return rows.map((row) => type.fromJson(row) as E);
    };
  }
  const byKey = allBy(...key);
  const keyOf = (row: Row) => key.map((column) => row[column] ?? null);

  return {
    allBy,
    find: async (...values: Numbers<K>): Promise<E | undefined> => (await byKey(...values))[0],

    /** Each replaces the row with the same key. Returns the last row's id. */
    async insert(...entities: [E, ...E[]]): Promise<number> {
      const rows = entities.map((entity) => entity.toJson() as Row);
      const columns = Object.keys(rows[0] as Row);
      const places = rows.map(() => `(${columns.map(() => '?')})`);
      const statement = `INSERT OR REPLACE INTO ${table} (${columns}) VALUES ${places}`;
      return (await sql.execute(statement, rows.flatMap(Object.values))).lastId;
    },

    /** Changes the row with the same key. Returns the number of rows changed, 0 if there is none. */
    async update(entity: E): Promise<number> {
      const row = entity.toJson() as Row;
      const changes = Object.keys(row).map((column) => `${column} = ?`);
      const statement = `UPDATE ${table} SET ${changes} WHERE ${matching(key)}`;
      return (await sql.execute(statement, [...Object.values(row), ...keyOf(row)])).changes;
    },

    /** Returns the number of rows deleted. */
    async remove(entity: E): Promise<number> {
      const values = keyOf(entity.toJson() as Row);
      return (await sql.execute(`DELETE FROM ${table} WHERE ${matching(key)}`, values)).changes;
    },
  };
}
