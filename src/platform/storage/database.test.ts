import { afterEach, expect, test } from 'vitest';
import { openDatabase } from './database';

const open = () => openDatabase('notes.db');

afterEach(async () => {
  const notes = await open();
  await notes.execute('DROP TABLE IF EXISTS notes');
  await notes.close();
});

test('two first calls share one opening, and the file outlives its closing', async () => {
  const [notes, same] = await Promise.all([open(), open()]);
  expect(same).toBe(notes);
  await notes.execute('CREATE TABLE notes (id INTEGER PRIMARY KEY, text TEXT)');
  expect(await notes.execute('INSERT INTO notes (text) VALUES (?)', ["'); DROP TABLE notes"])).toEqual({
    changes: 1,
    lastId: 1,
  });
  await notes.close();
  expect(await (await open()).query('SELECT * FROM notes')).toEqual([{ id: 1, text: "'); DROP TABLE notes" }]);
});

test('a transaction happens as a whole or not at all, and others wait for it', async () => {
  const notes = await open();
  await notes.execute('CREATE TABLE notes (text TEXT)');
  const failing = notes.transaction(async (statements) => {
    await statements.execute("INSERT INTO notes VALUES ('half')");
    await statements.execute('INSERT INTO nowhere VALUES (1)');
  });
  const later = notes.execute("INSERT INTO notes VALUES ('later')");
  await expect(failing).rejects.toThrow('nowhere');
  await later;
  expect(await notes.query('SELECT text FROM notes')).toEqual([{ text: 'later' }]);
});
