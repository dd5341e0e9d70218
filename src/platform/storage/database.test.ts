import { afterEach, expect, test, vi } from 'vitest';
import { openDatabase } from './database';
import { files } from './files';
import { disk } from './sqlite.node';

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

test('on a full phone changes can be read at once, and are stored when there is room again', async () => {
  const notes = await open();
  await notes.execute('CREATE TABLE notes (text TEXT)');
  const add = (text: string) => notes.transaction(({ execute }) => execute('INSERT INTO notes VALUES (?)', [text]));
  disk.isFull = true;
  await add('one');
  await notes.execute("INSERT INTO notes VALUES ('two')");
  await expect(notes.transaction(({ execute }) => execute('INSERT INTO nowhere VALUES (1)'))).rejects.toThrow(
    'nowhere',
  );
  expect(await notes.query('SELECT text FROM notes')).toEqual([{ text: 'one' }, { text: 'two' }]);
  expect(notes.isFull).toBe(true);

  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 60_000 });
  vi.spyOn(files, 'write').mockRejectedValueOnce(new Error('full'));
  await add('three');
  expect(await notes.query('SELECT text FROM notes')).toHaveLength(3);

  disk.isFull = false;
  vi.setSystemTime(Date.now() + 60_000);
  await add('four');
  vi.useRealTimers();
  await notes.close();
  expect(await (await open()).query('SELECT text FROM notes')).toHaveLength(4);
});
