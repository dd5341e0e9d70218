import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { dirname } from 'node:path';
import { bytes, error } from '../engine.mjs';
import { provideExpo } from '../native.mjs';
import { folders } from './files.mjs';
import { disk } from './memory.mjs';

/** expo-sqlite, after SQLiteModule.kt: each call as there, on a real SQLite, which writes its files when the app ends. */
const { Database } = await createRequire(`${process.cwd()}/package.json`)('sql.js')();
const databases = new Map();
process.on('exit', () => {
  for (const [path, file] of databases) {
    if (file.isWithin) file.run('ROLLBACK');
    writeFileSync(path, file.export());
  }
});

function tried(work) {
  try {
    return work();
  } catch ({ message }) {
    throw error(`Error code : ${message}`, 'ERR_INTERNAL_SQLITE_ERROR');
  }
}

const answered = (value) => (value instanceof Uint8Array ? bytes(value) : value);

/** On a full disk a transaction fails when it is committed, and a change outside of one at once. */
function store(file, sql) {
  if (disk.isFull && (sql === 'COMMIT' || (!file.isWithin && /^(INSERT|UPDATE|DELETE|CREATE)/.test(sql)))) {
    if (file.isWithin) file.run('ROLLBACK');
    file.isWithin = false;
    throw error('Error code 13: database or disk is full', 'ERR_INTERNAL_SQLITE_ERROR');
  }
  if (/^(BEGIN|COMMIT|ROLLBACK)$/.test(sql)) file.isWithin = sql === 'BEGIN';
}

class NativeDatabase {
  begin(path) {
    this.path = path;
    mkdirSync(dirname(path), { recursive: true });
    this.file = databases.get(path) ?? new Database(existsSync(path) ? readFileSync(path) : undefined);
    databases.set(path, this.file);
  }
  async execAsync(sql) {
    if (!/journal_mode/.test(sql)) tried(() => this.file.run(sql)); // memory has no journal of that kind
  }
  async prepareAsync(statement, sql) {
    tried(() => Object.assign(statement, { file: this.file, prepared: this.file.prepare(sql) }));
  }
}

class NativeStatement {
  /** Gives the first row at once; `getAllAsync` gives those after it. */
  async runAsync(_database, texts, blobs, isList) {
    const given = {
      ...texts,
      ...Object.fromEntries(Object.entries(blobs).map(([key, value]) => [key, Buffer.from(value)])),
    };
    store(this.file, this.prepared.getSQL().trim());
    return tried(() => {
      this.prepared.reset();
      this.prepared.bind(isList ? Object.assign([], given) : given);
      const firstRowValues = this.prepared.step() ? this.prepared.get().map(answered) : [];
      const [{ values }] = this.file.exec('SELECT last_insert_rowid()');
      return { lastInsertRowId: values[0][0], changes: this.file.getRowsModified(), firstRowValues };
    });
  }
  async getAllAsync() {
    const rows = [];
    while (tried(() => this.prepared.step())) rows.push(this.prepared.get().map(answered));
    return rows;
  }
  async getColumnNamesAsync() {
    return this.prepared.getColumnNames();
  }
  async finalizeAsync() {
    this.prepared.free();
  }
}

provideExpo('ExpoSQLite', {
  constants: { defaultDatabaseDirectory: `${folders.documents}/SQLite`, bundledExtensions: {} },
  classes: { NativeDatabase, NativeStatement },
});
