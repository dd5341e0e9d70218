import { describe, expect, test } from 'vitest';
import { type Database, openDatabase } from '#/platform/storage/database';
import { files } from '#/platform/storage/sqlite.node';
import { DbUtil, MorvaDatabase } from './morva_database';
import { schema } from './schema';

/** Every table with its columns in order, their types and places in the key. */
async function schemaOf(database: Database) {
  const tables = await database.query<{ name: string }>(
    "SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%' ORDER BY name",
  );
  const lines = tables.map(async ({ name }) => {
    const columns = await database.query<{ name: string; type: string; pk: number }>(`PRAGMA table_info(${name})`);
    return `${name}: ${columns.map((column) => `${column.name} ${column.type} ${column.pk}`)}`;
  });
  return Promise.all(lines);
}

const version = async (database: Database) => (await database.query('PRAGMA user_version'))[0];

/** Leaves a file as a former version of the app did, with a user and a voice message in it. */
async function leaveFile(name: string, stored: number) {
  const file = await openDatabase(name);
  await file.execute('CREATE TABLE user (id INTEGER PRIMARY KEY, name TEXT)');
  for (const statement of schema.steps.slice(0, stored - 1).flat()) await file.execute(statement);
  await file.execute("INSERT INTO user (id, name) VALUES (1, '小雨')");
  if (stored > 1) await file.execute("INSERT INTO pending_send_voice_msg (local_path) VALUES ('/voice.m4a')");
  await file.execute(`PRAGMA user_version = ${stored}`);
  await file.close();
}

describe('the database opens at version 9', () => {
  test.each([1, 2, 3, 4, 5, 6, 7, 8])('from version %i', async (stored) => {
    const name = `version_${stored}.db`;
    await leaveFile(name, stored);
    const { sql } = await MorvaDatabase.open(name);

    expect(await version(sql)).toEqual({ user_version: 9 });
    const anew = await schemaOf((await MorvaDatabase.open('new.db')).sql);
    const grown = anew.map((table) =>
      table.startsWith('shown_conversation') ? `${table},latest_con_time INTEGER 0` : table,
    );
    expect(await schemaOf(sql)).toEqual(grown);
    expect(await sql.query('SELECT name, hide_info FROM user')).toEqual(
      stored > 5 ? [{ name: '小雨', hide_info: null }] : [],
    );
    expect(await sql.query('SELECT local_path FROM pending_send_voice_msg')).toHaveLength(stored > 1 ? 1 : 0);
  });

  test('from nothing, with all tables', async () => {
    const { sql } = await MorvaDatabase.open('nothing.db');
    expect(await version(sql)).toEqual({ user_version: 9 });
    expect(await schemaOf(sql)).toHaveLength(8);
  });

  test('in place of a broken file', async () => {
    files.set('garbage.db', new Uint8Array(5000).fill(7));
    expect(await version((await MorvaDatabase.open('garbage.db')).sql)).toEqual({ user_version: 9 });
  });
});

test('everyone shares one opening', async () => {
  const [one, other] = await Promise.all([DbUtil.database, DbUtil.database]);
  expect(other).toBe(one);
});
