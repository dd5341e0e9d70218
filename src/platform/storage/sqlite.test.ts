import { expect, test, vi } from 'vitest';
import { openSqlite } from './sqlite.ts';

/** A file in WAL mode that was closed, on a full disk: as SQLite 3.40 answers there. */
class Connection {
  canRead: boolean | undefined;
  async execAsync(sql: string) {
    this.canRead ??= sql.startsWith('PRAGMA locking_mode = EXCLUSIVE');
    if (!this.canRead) throw new Error('Error code 10: disk I/O error');
  }
  async prepareAsync() {
    await this.execAsync('');
    return { executeAsync: async () => ({ getAllAsync: async () => ['在吗'] }), finalizeAsync: async () => {} };
  }
  async closeAsync() {}
}
vi.mock('expo-file-system', () => ({ File: {}, Paths: { document: { uri: 'file:///' }, join: () => 'file:///' } }));
vi.mock('expo-sqlite', () => ({ defaultDatabaseDirectory: '/', openDatabaseAsync: async () => new Connection() }));

test('an app started on a full phone can read its database', async () => {
  expect(await (await openSqlite('im.db')).all('SELECT content FROM message', [])).toEqual(['在吗']);
});
