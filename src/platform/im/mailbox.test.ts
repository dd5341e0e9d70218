import { afterEach, expect, test } from 'vitest';
import { type Database, openDatabase } from '#/platform/storage/database';
import { files } from '#/platform/storage/sqlite.node';
import { openTables } from '#/platform/storage/tables';
import { Mailbox, type MessageRow } from './mailbox';
import { schema } from './schema';

const [BEN, CLARA, DORA] = ['100022', '100024', '100026'];
let last = 0;

afterEach(async () => {
  await (await openDatabase('im.db')).close();
  files.delete('im.db');
});

const sent = (targetId: string, sentStatus: number): MessageRow => ({
  messageId: ++last,
  conversationType: 1,
  targetId,
  messageUId: `100021-${last}`,
  messageDirection: 1,
  senderUserId: '100021',
  sentTime: last,
  sentStatus,
  objectName: 'RC:TxtMsg',
  content: '{"content":"在吗"}',
});

test('a receipt takes as long in a long chat as in a short one', async () => {
  const mailbox = await Mailbox.ofUser('100021', 'token');
  const isRead = 50;
  await mailbox.receive(
    Array.from({ length: 20_000 }, () => sent(BEN, isRead)),
    1,
  );
  await mailbox.receive([sent(CLARA, isRead), sent(BEN, 30), sent(CLARA, 30)], 2);

  const shortest = async (reader: string) => {
    const times: number[] = [];
    for (let run = 0; run < 20; run++) {
      const start = performance.now();
      await mailbox.markRead(reader, last);
      times.push(performance.now() - start);
    }
    return Math.min(...times);
  };
  const [long, short] = [await shortest(BEN), await shortest(CLARA)];
  expect(long / short).toBeLessThan(8);
  for (const reader of [BEN, CLARA])
    expect(await mailbox.history(1, reader, -1, 1)).toMatchObject([{ sentStatus: isRead }]);
});

const PINNED = 'ALTER TABLE conversation ADD COLUMN isPinned INTEGER NOT NULL DEFAULT 0';
/** As a later version of the app may have it. */
const later = {
  ...schema,
  steps: [
    ...schema.steps,
    [PINNED, 'CREATE INDEX pinned ON conversation (isPinned)'],
    'CREATE INDEX said ON message (content)',
  ],
};

test.each<[string, before?: (file: Database) => unknown]>([
  ['from today'],
  ['from before there were versions', ({ execute }) => execute('PRAGMA user_version = 0')],
  ['of a version after the next', ({ execute }) => execute('PRAGMA user_version = 99')],
])('the next version of the app, and this one after it, find the messages of a file %s', async (_what, before) => {
  const received = Array.from({ length: 1000 }, (_, i) => ({
    ...sent(DORA, 50),
    content: `{"content":"no. ${i}."}`,
  }));
  await (await Mailbox.ofUser('100021', 'token')).receive(received, 7);
  const file = await openDatabase('im.db');
  await before?.(file);
  await file.close();

  await (await openTables('im.db', later)).close();
  const mailbox = await Mailbox.ofToken('token');
  expect(mailbox?.position).toBe(7);
  const found = await mailbox?.history(1, DORA, -1, 2000);
  expect(found).toHaveLength(1000);
  expect([found?.[0], found?.at(-1)]).toEqual([received[999], received[0]].map((row) => ({ ...row, localPath: null })));
  expect(await mailbox?.conversations([1], 1)).toMatchObject([{ targetId: DORA }]);
  files.delete('im.db');
});
