import { expect, test } from 'vitest';
import { Mailbox, type MessageRow } from './mailbox';

const [BEN, CLARA] = ['100022', '100024'];
let last = 0;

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
