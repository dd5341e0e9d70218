import { expect, test, vi } from 'vitest';
import { connectivity } from '#/platform/device/connectivity';
import { TextMessage } from '#/platform/im/contents';
import { SocketImClient } from '#/platform/im/im_client';
import { Mailbox } from '#/platform/im/mailbox';
import { ConnectionStatus, SentStatus } from '#/platform/im/types';
import { connectBy, type TestNetwork, wait } from '../test_network';
import { services, world } from '../test_services';

const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

test.each<[string, (network: TestNetwork) => unknown, breaks: number]>([
  ['takes eleven seconds to answer', (network) => (network.delay = () => 5500), 0],
  ['goes from one network to another each time', (network) => void network.cut(0.5, 'silent'), 3],
  ['dies each time without a word', (network) => void setTimeout(() => network.cut(8, 'silent'), 100), 3],
])('messages are sent and received over a line that %s', async (_, trouble, breaks) => {
  vi.useFakeTimers();
  const { own } = connectBy(services.server);
  const [me, other] = [world.settle('我', 2), world.settle('你', 1)];
  const phone = new SocketImClient('ws://own/im');
  const heard: unknown[] = [];
  const sent: number[] = [];
  const states: number[] = [];
  phone.setListener({
    onMessageReceived: ({ content }) => void heard.push(content?.conversationDigest()),
    onMessageSent: (_id, status) => void sent.push(status),
    onConnectionStatus: (status) => void states.push(status),
  });
  void phone.connect(world.issueToken(me.id));
  while (states.at(-1) !== ConnectionStatus.Connected) await pass(0.1);
  states.length = 0;
  for (const word of ['一', '二', '三']) {
    trouble(own);
    await phone.send(1, `${other.id}`, new TextMessage(word));
    world.messages.sendPrivate(other.id, me.id, 'RC:TxtMsg', { content: word });
    await pass(20);
  }
  expect(heard).toEqual(['一', '二', '三']);
  expect(sent).toEqual(Array(3).fill(SentStatus.Sent));
  expect(states.filter((state) => state === ConnectionStatus.Connecting)).toHaveLength(breaks);
  await phone.disconnect(false);
});

test('messages sent over a dead line arrive in order, and none counts as failed', async () => {
  vi.useFakeTimers();
  const { own } = connectBy(services.server);
  vi.spyOn(connectivity, 'onChange').mockReturnValue(() => {}); // the phone notices nothing
  const [me, other] = [world.settle('我', 2), world.settle('你', 1)];
  const [phone, theirs] = [new SocketImClient('ws://own/im'), new SocketImClient('ws://other/im')];
  const heard: unknown[] = [];
  const sent: number[] = [];
  theirs.setListener({ onMessageReceived: ({ content }) => void heard.push(content?.conversationDigest()) });
  phone.setListener({ onMessageSent: (_id, status) => void sent.push(status) });
  void theirs.connect(world.issueToken(other.id));
  void phone.connect(world.issueToken(me.id));
  await pass(1);
  void own.cut(4, 'silent');
  for (const [word, pause] of [
    ['一', 0.1],
    ['二', 3],
    ['三', 20],
  ] as const) {
    await phone.send(1, `${other.id}`, new TextMessage(word));
    await pass(pause);
  }
  expect([heard, sent]).toEqual([['一', '二', '三'], Array(3).fill(SentStatus.Sent)]);
  await Promise.all([phone, theirs].map((one) => one.disconnect(false)));
});

test('a message written while the login waits for the service goes out afterwards', async () => {
  vi.useFakeTimers();
  const { own } = connectBy(services.server);
  const [me, other] = [world.settle('我', 2), world.settle('你', 1)];
  const phone = new SocketImClient('ws://own/im');
  void own.cut(5);
  void phone.connect(world.issueToken(me.id), `${me.id}`);
  await pass(2);
  await phone.send(1, `${other.id}`, new TextMessage('你好'));
  await pass(20);
  expect(world.letters.has(me.id, other.id)).toBe(true);
  await phone.disconnect(false);
});

test('a read receipt counts even if the line broke before the sent message was confirmed', async () => {
  vi.useFakeTimers();
  const { own } = connectBy(services.server);
  const [me, other] = [world.settle('我', 2), world.settle('你', 1)];
  const [phone, theirs] = [new SocketImClient('ws://own/im'), new SocketImClient('ws://other/im')];
  theirs.setListener({ onMessageReceived: ({ sentTime }) => void theirs.sendReadReceipt(`${me.id}`, sentTime) });
  void theirs.connect(world.issueToken(other.id));
  void phone.connect(world.issueToken(me.id));
  await pass(1);
  const sent = await phone.send(1, `${other.id}`, new TextMessage('晚安'));
  await pass(0.07);
  void own.cut(2);
  await pass(10);
  void phone.connect(world.issueToken(me.id)); // as after a restart
  await pass(1);
  expect((await phone.getMessage(sent?.messageId ?? 0))?.sentStatus).toBe(SentStatus.Read);
  await Promise.all([phone, theirs].map((one) => one.disconnect(false)));
});

test('a read receipt counts even if it comes before the sender’s phone has stored the message', async () => {
  vi.useFakeTimers();
  connectBy(services.server);
  const [me, other] = [world.settle('我', 2), world.settle('你', 1)];
  const [phone, theirs] = [new SocketImClient('ws://own/im'), new SocketImClient('ws://other/im')];
  theirs.setListener({ onMessageReceived: ({ sentTime }) => void theirs.sendReadReceipt(`${me.id}`, sentTime) });
  const { message } = Mailbox.prototype;
  const stored = vi.spyOn(Mailbox.prototype, 'message').mockImplementation(async function (this: Mailbox, id) {
    const row = await message.call(this, id);
    return wait(1).then(() => row);
  });
  const read: unknown[] = [];
  phone.setListener({ onMessageSent: async (id) => void read.push((await phone.getMessage(id))?.sentStatus) });
  void theirs.connect(world.issueToken(other.id));
  void phone.connect(world.issueToken(me.id));
  await pass(1);
  await phone.send(1, `${other.id}`, new TextMessage('晚安'));
  await pass(3);
  expect(read).toEqual([SentStatus.Read]);
  stored.mockRestore();
  await Promise.all([phone, theirs].map((one) => one.disconnect(false)));
});

test('a chat room that cannot be joined yet is joined a little later', async () => {
  vi.useFakeTimers();
  connectBy(services.server);
  const me = world.settle('我', 2);
  const phone = new SocketImClient('ws://own/im');
  const answers: number[] = [];
  phone.setListener({
    onChatRoomJoined(room, status) {
      answers.push(status);
      if (status && answers.length < 7) phone.joinChatRoom(room, 0);
    },
  });
  void phone.connect(world.issueToken(me.id));
  await pass(1);
  world.faults.order({ at: 'im/join', code: 23424, times: Infinity });
  phone.joinChatRoom(world.rooms.open(world.settle('你', 1).id, 'LIVE', {}).id, 0);
  await pass(10);
  world.faults.clear();
  await pass(5);
  expect(answers.at(-1)).toBe(0);
  await phone.disconnect(false);
});
