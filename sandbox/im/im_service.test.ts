/*
 * Runs real clients against a real server on localhost and checks what reaches each app's listener
 * and what the local database holds. `beforeEach` starts a fresh world, and `afterEach`
 * disconnects the apps, closes the server and empties the tables of `im.db`, which the apps of a
 * test share. A restart is played by closing the server and calling `start` with what the world
 * remembers. The events that an `App` records end in numbers: `sent` has a status and a code,
 * `status` the state of the connection.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { WebSocket } from 'ws';
import { emiter } from '#/base/events';
import { QvRoomCtrlMessage } from '#/control/message/contents';
import { RoomMessageCtrlType } from '#/control/message/ctrl_types';
import { ImageMessage, TextMessage } from '#/platform/im/contents';
import { SocketImClient } from '#/platform/im/im_client';
import type { ConversationType, ImMessage } from '#/platform/im/types';
import { Code } from '#/platform/im/wire';
import { openDatabase } from '#/platform/storage/database';
import { files } from '#/platform/storage/files';
import { disk } from '#/platform/storage/sqlite.node';
import { Server } from '../server';
import { entryRoomOf } from '../world/clubs';
import { World } from '../world/world';
import { attachMessages } from './im_service';

let server: Server;
let world: World;
let port = 0;
/**
 * The `App` constructor adds to this list, so `afterEach` also finds apps that a test made and
 * never logged in.
 */
const apps: App[] = [];

beforeEach(async () => {
  vi.stubGlobal('WebSocket', WebSocket);
  // Port 0 lets the system choose a free one. `start` stores the port it got, so a restart within
  // a test listens at the address that the clients already use.
  port = 0;
  await start();
});

afterEach(async () => {
  // The clients go before the server does, because one that only loses its connection tries to get
  // back. `splice(0)` also empties the list for the next test.
  for (const { client } of apps.splice(0)) await client.disconnect(false);
  await server.close();
  const db = await openDatabase('im.db');
  // Tests reuse the same user ids and the same database, so rows left here would turn up in the
  // next test's histories and unread counts.
  for (const table of ['message', 'conversation', 'account']) await db.execute(`DELETE FROM ${table}`);
});

/** Starts the server, or restarts it with the logins and waiting messages in `memory`. */
async function start(memory?: ReturnType<World['remember']>) {
  server = new Server();
  world = new World();
  if (memory) world.recall(memory);
  attachMessages(server, world);
  port = await server.listen({ port });
}

/** One person's app, and what reached it. */
class App {
  readonly client = new SocketImClient(`ws://localhost:${port}/im`);
  readonly messages: ImMessage[] = [];
  /**
   * For each message its digest, how many are still to come in the same batch, whether more follow
   * after that batch, and whether it was missed while offline.
   */
  readonly received: [text: string, left: number, more: boolean, offline: boolean][] = [];
  readonly events: string[] = [];

  constructor(
    readonly id: number,
    readonly token = world.issueToken(id),
  ) {
    apps.push(this);
    this.client.setListener({
      onMessageReceived: (message, left, more, offline) => {
        this.messages.push(message);
        this.received.push([message.content?.conversationDigest() ?? '', left, more, offline]);
      },
      onMessageSent: (_id, status, code) => this.events.push(`sent ${status} ${code}`),
      onChatRoomJoined: (room, status) => this.events.push(`joined ${room} ${status}`),
      onConnectionStatus: (status) => this.events.push(`status ${status}`),
      onReadReceipt: ({ tId }) => this.events.push(`read by ${tId}`),
    });
  }

  async in() {
    // Zero is success, so a test that calls `in` fails right here if the login is refused.
    expect(await this.client.connect(this.token)).toBe(0);
    return this;
  }

  say(word: string, type: ConversationType, target: string | number) {
    return this.client.send(type, String(target), new TextMessage(word));
  }

  get words() {
    return this.received.map(([word]) => word);
  }
}

/**
 * Retries the check every 10 ms for up to 8 seconds, since frames, database writes and reconnects
 * finish at times that a test can't await directly.
 */
const until = (check: () => void) => vi.waitFor(check, { timeout: 8000, interval: 10 });
const [anna, ben] = [100021, 100022];

test('messages to an offline user arrive in order after the login, and can then be read offline', async () => {
  const from = await new App(anna).in();
  const to = new App(ben);
  for (const word of ['一', '二', '三']) await from.say(word, 1, ben);
  // Ben logs in only after the server has confirmed all three, so they are sure to be waiting for
  // him and not to arrive live.
  await until(() => expect(from.events.filter((event) => event === 'sent 30 0')).toHaveLength(3));
  await to.in();
  await until(() => expect(to.words).toHaveLength(3));
  await from.say('四', 1, ben);
  await until(() =>
    expect(to.received).toEqual([
      ['一', 2, false, true],
      ['二', 1, false, true],
      ['三', 0, false, true],
      ['四', 0, false, false],
    ]),
  );

  await server.close();
  const { client } = new App(ben, to.token);
  // With the server closed this login can't succeed, so it isn't awaited. The reads below have to
  // work from the database alone.
  void client.connect(to.token);
  const [conversation] = await client.getConversations([1, 3, 6], 10, 0);
  expect(conversation).toMatchObject({ conversationType: 1, targetId: `${anna}`, unreadMessageCount: 4 });
  expect(conversation?.latestMessageContent?.conversationDigest()).toBe('四');
  // -1 starts at the newest message, so this page holds the fourth, third and second. The id of
  // its last entry then starts the older page, which has just the first one left.
  const newest = await client.getHistory(1, `${anna}`, -1, 3);
  const older = await client.getHistory(1, `${anna}`, newest[2]?.messageId ?? 0, 3);
  expect([...newest, ...older].map(({ content }) => content?.conversationDigest())).toEqual(['四', '三', '二', '一']);
});

test.each([
  ['RC:TxtMsg', 1, 1],
  ['RC:ImgMsg', 1, 1],
  ['RC:HQVCMsg', 1, 1],
  ['QV:VoiceMsg', 1, 1],
  ['QV:LikeMsg', 1, 1],
  ['QV:FollowMsg', 1, 1],
  ['QV:ArticleMsg', 1, 1],
  ['QV:PrivateCtrlMsgPC', 1, 1],
  ['QV:GroupCtrlMsgPC', 1, 1],
  ['QV:PrivateCtrlMsgP', 1, 0],
  ['QV:GroupCtrlMsgPersisted', 1, 0],
  ['QV:PrivateCtrlMsg', 0, 0],
  ['QV:GroupCtrlMsg', 0, 0],
  ['QV:SystemCtrlMsg', 0, 0],
])('%s waits for its receiver; kept in the history: %i, counted as unread: %i', async (objectName, kept, unread) => {
  // Ben has no connection yet, so every kind has to wait for him, even those that are kept nowhere
  // afterwards.
  world.messages.sendPrivate(anna, ben, objectName, {});
  const { client, messages, received } = await new App(ben).in();
  await until(() => expect(received).toEqual([[expect.any(String), 0, false, true]]));
  expect(messages[0]).toMatchObject({ objectName, originContentMap: { user: { id: `${anna}` } } });
  // The message can be looked up by its id even where the history doesn't list it, as with
  // `QV:PrivateCtrlMsg`.
  expect(await client.getMessage(messages[0]?.messageId ?? 0)).toMatchObject({ objectName });
  expect(await client.getHistory(1, `${anna}`, -1, 10)).toHaveLength(kept);
  // Kinds that don't count may leave no conversation at all, which is taken as 0 unread.
  expect((await client.getConversation(1, `${anna}`))?.unreadMessageCount ?? 0).toBe(unread);
});

test('refusals carry the codes that the app has words for', async () => {
  const club = world.clubs[0];
  const [, member = 0] = club?.members.keys() ?? [];
  const gid = club?.gid ?? 0;
  const app = await new App(member).in();
  const room = await new App(ben).in();
  room.client.joinChatRoom('880001', 0);
  await until(() => expect(room.events).toContain('joined 880001 0'));
  // Resolves with the pair of status and code: 30 and 0 for a message that went out, 20 and the
  // reason for a refused one. The result goes to `onResult` instead of the listener, which is why
  // no `sent` events are expected at the end.
  const codeOf = (type: ConversationType, target: string | number) =>
    new Promise((done) => {
      const onResult = (_id: number, status: number, code: number) => done([status, code]);
      void app.client.send(type, String(target), new TextMessage('在吗'), { onResult });
    });

  expect(await codeOf(1, ben)).toEqual([30, 0]);
  world.blocks.set(ben, member);
  expect(await codeOf(1, ben)).toEqual([20, 405]);
  expect(await codeOf(3, gid)).toEqual([30, 0]);
  world.messages.silence(3, String(gid), member, 60_000);
  expect(await codeOf(3, gid)).toEqual([20, 22408]);
  club?.members.delete(member);
  expect(await codeOf(3, gid)).toEqual([20, 22406]);
  // The member hasn't joined the room yet, though Ben has. After joining, the same message goes
  // through.
  expect(await codeOf(4, '880001')).toEqual([20, 23406]);
  app.client.joinChatRoom('880001', 0);
  expect(await codeOf(4, '880001')).toEqual([30, 0]);
  world.messages.silence(4, '880001', member, 60_000);
  expect(await codeOf(4, '880001')).toEqual([20, 23408]);
  // Twenty messages at once go over the limit on the rate, and at least one must be refused for
  // it. This comes last, as the limit could also hit the other cases, and goes to Anna because Ben
  // has blocked the member.
  const codes = await Promise.all(Array.from({ length: 20 }, () => codeOf(1, anna)));
  expect(codes).toContainEqual([20, 20604]);
  expect(app.events.filter((event) => event.startsWith('sent'))).toEqual([]);
});

test('what is sent while the connection is away goes out once it is back, once and in order', async () => {
  const [from, to] = [await new App(anna).in(), await new App(ben).in()];
  for (const word of ['一', '二', '三']) {
    await from.say(word, 1, ben);
    // `say` resolves without waiting for the server's answer, so the cut may come before or after
    // the message got through. The exact list below would show a lost message as well as a doubled
    // one.
    world.messages.cut();
  }
  await until(() => expect(to.words).toEqual(['一', '二', '三']));
  await server.close();
  await from.say('四', 1, ben);
  // The new world takes over the logins, so the old tokens still count, and the kept port lets
  // both clients find the server by themselves.
  await start(world.remember());
  await from.say('五', 1, ben);
  await until(() => expect(to.words).toEqual(['一', '二', '三', '四', '五']));
  // Exactly five successes for five messages: one that had to be sent again may not be reported
  // twice.
  await until(() => expect(from.events.filter((event) => event === 'sent 30 0')).toHaveLength(5));
  expect((await from.client.getHistory(1, `${ben}`, -1, 10)).map(({ sentStatus }) => sentStatus)).toEqual(
    Array(5).fill(30),
  );
});

test('a message that no history keeps has the same id when it is sent again', async () => {
  const [from, to] = [await new App(anna).in(), await new App(ben).in()];
  // A text message under the name of a kind that isn't kept in the history, so the id can't be
  // found again by way of a history entry.
  const content = Object.assign(new TextMessage('来我的房间'), { getObjectName: () => 'QV:PrivateCtrlMsg' });
  const send = (again?: number) =>
    new Promise<ImMessage | null>((done) => {
      // `sending` can be used inside its own callback because the result comes later. Resolving
      // with this promise hands the stored message to the caller once the outcome is known.
      const sending = from.client.send(1, `${ben}`, content, { again, onResult: () => done(sending) });
    });
  // The block makes the first attempt fail. Once it is lifted, the second attempt names the first
  // one's `messageId`, and Ben must get a single message with the id of the refused one.
  world.blocks.set(ben, anna);
  const refused = await send();
  world.blocks.set(ben, anna, false);
  await send(refused?.messageId);
  await until(() => expect(to.messages.map(({ messageUId }) => messageUId)).toEqual([refused?.messageUId]));
});

test('a message that did not go out is there after a restart, and sent again it keeps its place', async () => {
  const from = await new App(anna).in();
  await server.close();
  await from.say('等我', 1, ben);

  // A second client with the same token and database stands for the restarted app.
  const restarted = new App(anna, from.token);
  void restarted.client.connect(from.token);
  const [unsent] = await restarted.client.getHistory(1, `${ben}`, -1, 10);
  expect(unsent).toMatchObject({ sentStatus: 20, content: { content: '等我' } });
  // The first client still holds the unsent message and would send it by itself on reconnecting,
  // so it has to be gone before the server is back.
  await from.client.disconnect(false);
  await start(world.remember());
  // Of kinds that the app decodes itself, only the id tells that it is the same.
  const options = { again: unsent?.messageId };
  await restarted.client.send(1, `${ben}`, new TextMessage('等我'), options);
  await until(() => expect(restarted.events).toContain('sent 30 0'));
  const history = await restarted.client.getHistory(1, `${ben}`, -1, 10);
  // Matching against a list of one also checks the length: sending again has to update the old
  // entry and not add another.
  expect(history).toMatchObject([{ messageId: unsent?.messageId, sentStatus: 30 }]);
});

/** What a phone receives whose own clock is an hour ahead. */
class Behind extends WebSocket {
  /**
   * Takes an hour off every `time` number in incoming messages and passes other events on
   * unchanged. With 7200000 in the frame, the client reads 3600000. `HOUR` is declared further
   * down, which works because it is read only when a message arrives.
   */
  override emit(event: string, said?: unknown, ...rest: unknown[]) {
    const earlier = () => String(said).replace(/"time":(\d+)/g, (_, time) => `"time":${time - HOUR}`);
    return super.emit(event, event === 'message' ? Buffer.from(earlier()) : said, ...rest);
  }
}
const HOUR = 3_600_000;

test('messages written before the login have the server’s time, so that chats stay in order', async () => {
  vi.stubGlobal('WebSocket', Behind);
  const { client, token } = await new App(anna).in();
  // This first login is what tells the phone how far its clock is from the server's.
  await client.disconnect(false);
  const restarted = new App(anna, token);
  const connecting = restarted.client.connect(token);
  const said = await restarted.say('在吗', 1, ben);
  // Written before the second login is awaited, the message must already be dated about an hour
  // before the local clock. Ten seconds are allowed for the time the test takes.
  expect(Date.now() - (said?.sentTime ?? 0)).toBeGreaterThan(HOUR - 10_000);
  await connecting;
});

test('a chat room sends its last fifty messages, then those of others, also after a break', async () => {
  for (let i = 0; i < 60; i++) world.messages.sendRoom('880001', ben, 'RC:TxtMsg', { content: `${i}` });
  const [first, second] = [await new App(anna).in(), await new App(ben).in()];
  first.client.joinChatRoom('880001', 50);
  second.client.joinChatRoom('880001', -1);
  await until(() => expect(first.received).toHaveLength(50));
  // Of 60 messages numbered 0 to 59 the last 50 begin with 10, and 49 are left after it. They
  // aren't marked as offline, unlike private messages that waited.
  expect(first.received[0]).toEqual(['10', 49, false, false]);
  expect(first.received[49]).toEqual(['59', 0, false, false]);

  await until(() => expect(second.events).toContain('joined 880001 0'));
  await second.say('大家好', 4, '880001');
  await until(() => expect(first.received[50]).toEqual(['大家好', 0, false, false]));
  world.messages.cut();
  // The first `status 0` came from the login, so the second one shows that the client is back
  // after the cut.
  await until(() => expect(first.events.filter((event) => event === 'status 0')).toHaveLength(2));
  await second.say('还在吗', 4, '880001');
  // Index 51 follows the fifty old messages and one live one. If the client fetched the old ones
  // again after the break, they would stand here instead.
  await until(() => expect(first.words[51]).toBe('还在吗'));
  // Joined with -1, the second app gets no old messages, and its own aren't sent back to it.
  expect(second.words).toEqual([]);

  first.client.quitChatRoom('880001');
  await second.say('有人吗', 4, '880001');
  // The third confirmation proves that the server has dealt with the message, so the unchanged
  // count of 52 (50 + 1 + 1) isn't just a matter of having looked too early.
  await until(() => expect(second.events.filter((event) => event === 'sent 30 0')).toHaveLength(3));
  expect(first.received).toHaveLength(52);
});

test('what a user wrote before leaving a chat room offline is still sent, but nothing written later', async () => {
  const [from, to] = [await new App(anna).in(), await new App(ben).in()];
  for (const { client } of [from, to]) client.joinChatRoom('880001', -1);
  await until(() =>
    expect([...from.events, ...to.events].filter((event) => event === 'joined 880001 0')).toHaveLength(2),
  );
  world.messages.cut(anna);
  await until(() => expect(from.events).toContain('status 1'));
  await from.say('再见', 4, '880001');
  // The quit has to stay behind the message already waiting. If it overtook it, the farewell would
  // be refused with 23406, as the next message is.
  from.client.quitChatRoom('880001');
  await until(() => expect(to.words).toEqual(['再见']));
  await from.say('还在吗', 4, '880001');
  await until(() => expect(from.events).toContain('sent 20 23406'));
});

test('the server takes no harm from malformed frames', async () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const socket = new WebSocket(`ws://localhost:${port}/im`);
  await new Promise((opened) => socket.on('open', opened));
  for (const frame of ['{', 'null', '7', '{"call": "login", "token": {}}', '{"call": "send"}']) socket.send(frame);
  // Five frames but three errors: the first isn't JSON, and `in` throws on `null` and 7. The other
  // two are well-formed objects that get an ordinary refusal as their answer. The login that
  // follows shows that the server still works.
  await until(() => expect(error).toHaveBeenCalledTimes(3));
  await new App(anna).in();
  socket.close();
});

test('a malformed message costs only itself', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { client, received } = await new App(ben).in();
  // Empty, not JSON, JSON that isn't an object, and objects with fields of the wrong type. Each is
  // dropped with one warning and without raising the unread count, which ends at 1 for the one
  // good message.
  const broken = ['', '{', '[]x', 'null', '7', '{"content": 7}', '{"content": "!", "user": "anna"}'];
  for (const content of broken) world.messages.say(1, `${ben}`, anna, 'RC:TxtMsg', content);
  world.messages.sendPrivate(anna, ben, 'RC:TxtMsg', { content: '好的' });
  await until(() => expect(received).toEqual([['好的', 0, false, false]]));
  expect((await client.getConversation(1, `${anna}`))?.unreadMessageCount).toBe(1);
  expect(warn).toHaveBeenCalledTimes(broken.length);
});

test('a picture is uploaded on its way, and goes out again after a failure', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const [from, to] = [await new App(anna).in(), await new App(ben).in()];
  await files.write('/cache/photo.jpg', new Uint8Array([255, 216, 255]));
  const picture = Object.assign(new ImageMessage(), { localPath: 'file:///cache/photo.jpg' });
  await server.close();
  const unsent = await from.client.send(1, `${ben}`, picture);
  // With the server closed, the upload itself fails, and the message is marked as unsent with a
  // code of its own.
  await until(() => expect(from.events).toContain('sent 20 30002'));
  await start(world.remember());
  // Sending the same picture object again takes up the stored message, so its id stays.
  expect((await from.client.send(1, `${ben}`, picture))?.messageId).toBe(unsent?.messageId);
  await until(() => expect(to.words).toEqual(['[图片]']));
  const { imageUri, localPath } = (to.messages[0]?.content ?? {}) as ImageMessage;
  expect([...new Uint8Array(await (await fetch(imageUri ?? '')).arrayBuffer())]).toEqual([255, 216, 255]);
  // The path means something only on the sender's phone, so it isn't sent along. The sender's own
  // copy keeps it next to the new address.
  expect(localPath).toBeUndefined();
  const [sent] = await from.client.getHistory(1, `${ben}`, -1, 10);
  expect(sent?.content).toMatchObject({ imageUri, localPath: 'file:///cache/photo.jpg' });
});

test('a picture on its way isn’t sent in the name of the next user of the phone', async () => {
  const [phone, to] = [await new App(anna).in(), await new App(ben).in()];
  await files.write('/cache/photo.jpg', new Uint8Array([255, 216, 255]));
  const { fetch } = globalThis;
  let arrive = () => {};
  const slow = new Promise<void>((done) => {
    arrive = done;
  });
  // Holds uploads back until `arrive` is called, so that the change of user falls in the middle of
  // one. The real `fetch` is taken out beforehand, as the stub would otherwise call itself.
  vi.stubGlobal('fetch', (...request: Parameters<typeof fetch>) => slow.then(() => fetch(...request)));
  await phone.client.send(1, `${ben}`, Object.assign(new ImageMessage(), { localPath: 'file:///cache/photo.jpg' }));
  await phone.client.disconnect(false);
  expect(await phone.client.connect(world.issueToken(100023))).toBe(0);
  // The upload finishes while another user is logged in on the same client. The message must fail
  // then, and show as unsent when Anna is back.
  arrive();
  await until(() => expect(phone.events.at(-1)).toMatch('sent 20'));
  expect(to.words).toEqual([]);
  await phone.client.connect(phone.token);
  expect(await phone.client.getHistory(1, `${ben}`, -1, 10)).toMatchObject([{ sentStatus: 20 }]);
});

test('one device at a time: the older one is told, and does not reconnect', async () => {
  const older = await new App(anna).in();
  const newer = await new App(anna).in();
  await until(() => expect(older.events.at(-1)).toBe('status 2'));
  await newer.say('在新手机上', 1, ben);
  await until(() => expect(newer.events.at(-1)).toBe('sent 30 0'));
  // Asked again after the newer device has sent something: had the older one reconnected, it would
  // have thrown the newer one out.
  expect(await older.client.getConnectionStatus()).toBe(2);

  const stranger = new App(anna, 'nobody’s');
  expect(await stranger.client.connect('nobody’s')).toBe(31004);
  expect([0, 1, 13]).not.toContain(await stranger.client.getConnectionStatus());
});

// Pairs of login code and final status. Where the status is 0, the client tried again by itself
// and got in, as the fault holds for one login. With the others it gives up and stays out.
test.each([
  [31002, 4],
  [31004, 4],
  [31005, 4],
  [31007, 4],
  [31008, 4],
  [31009, 5],
  [31011, 5],
  [31010, 2],
  [31023, 2],
  [30001, 0],
  [31006, 0],
  [34001, 0],
])('a login refused with %i ends with the status %i', async (code, status) => {
  const { client, token, events } = await new App(anna).in();
  world.faults.order({ at: 'im/login', code });
  world.messages.cut();
  // The first login has already left two events that end in `status 0`. Without the check of the
  // length, the rows that expect 0 would pass before anything happened.
  await until(() => expect([events.length > 2, events.at(-1)]).toEqual([true, `status ${status}`]));
  await client.disconnect(false);
  world.faults.order({ at: 'im/login', code });
  // A login that the app asks for itself reports the code directly, even one after which a
  // reconnect would quietly try again.
  expect(await client.connect(token)).toBe(code);
});

test('a login that nobody answers is a time-out, and the next attempt follows', async () => {
  world.faults.order({ at: 'im/login', delay: 1000 });
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const { client, token, events } = new App(anna);
  const code = client.connect(token);
  // The order leaves the list when the server takes it, so an empty list means that the login has
  // arrived and is being held back. Only then is the clock moved on.
  await until(() => expect(world.faults.list()).toEqual([]));
  vi.advanceTimersByTime(10_000);
  expect(await code).toBe(30010);
  expect(events).toEqual(['status 1', 'status 14']);
  // `vi.waitFor` moves faked timers forward with each check, which lets the client's pause before
  // the next attempt run out.
  await until(() => expect(events.at(-1)).toBe('status 0'));
});

test('on a full phone messages show at once, and come again after a restart', async () => {
  const app = await new App(ben).in();
  await app.client.joinChatRoom('hall', 0);
  const say = (content: string) => world.messages.sendPrivate(anna, ben, 'RC:TxtMsg', { content });
  disk.isFull = true;
  for (const word of ['一', '二']) {
    say(word);
    await until(() => expect(app.words).toContain(word));
  }
  world.messages.sendRoom('hall', anna, 'RC:TxtMsg', { content: '三' });
  await until(() => expect(app.words).toEqual(['一', '二', '三']));
  expect(await app.client.getHistory(1, `${anna}`, -1, 10)).toHaveLength(2);
  // Nothing follows the joining: a failure to store a message must not cost the connection.
  expect(app.events).toEqual(['status 1', 'status 0', 'joined hall 0']);

  await app.client.disconnect(false);
  await (await openDatabase('im.db')).close();
  disk.isFull = false;
  const next = await new App(ben, app.token).in();
  // Both private messages come again, marked as missed, because the server keeps what a device
  // couldn't store. The room's message isn't among them.
  await until(() =>
    expect(next.received).toEqual([
      ['一', 1, false, true],
      ['二', 0, false, true],
    ]),
  );
  expect(await next.client.getHistory(1, `${anna}`, -1, 10)).toHaveLength(2);
});

test('a full disk is reported, slows logins down, and loses no message', async () => {
  const app = await new App(ben).in();
  const db = await openDatabase('im.db');
  const [{ page_count: size } = { page_count: 0 }] = await db.query<{ page_count: number }>('PRAGMA page_count');
  // Allows the database no more pages than it has now, so a message that needs new ones can't be
  // written.
  await db.query(`PRAGMA max_page_count = ${size}`);
  const onFull = vi.fn();
  emiter.on('storage.full', onFull);
  // Leaves out the first login, so this counts the reconnects.
  const logins = () => app.events.filter((event) => event === 'status 0').length - 1;

  // 40,000 characters are too many for the space left in the existing pages.
  const long = '晚安'.repeat(20_000);
  world.messages.sendPrivate(anna, ben, 'RC:TxtMsg', { content: long });
  await new Promise((later) => setTimeout(later, 2000));
  expect(onFull).toHaveBeenCalled();
  // In two seconds there must be several new attempts, but at most five: a client without growing
  // pauses would log in far more often.
  expect(logins()).toBeGreaterThan(1);
  expect(logins()).toBeLessThan(6);

  await db.query('PRAGMA max_page_count = 1000000');
  await until(async () => expect(await app.client.getHistory(1, `${anna}`, -1, 10)).toHaveLength(1));
  // The message was delivered with several logins and must still be shown just once.
  expect(app.words).toEqual([long]);
  emiter.off('storage.full', onFull);
});

test('a user whose phone can store nothing more can read the chats and answer', async () => {
  const app = await new App(ben).in();
  await app.say('在吗', 1, anna);
  await app.client.setNotificationStatus(1, `${anna}`, true);
  await until(() => expect(app.events).toContain('sent 30 0'));
  await app.client.disconnect(false);
  const db = await openDatabase('im.db');
  // SQLite now refuses every write on this connection while reads go on. It has to be switched
  // back at the end, because `afterEach` deletes rows.
  await db.query('PRAGMA query_only = 1');
  const { client, events } = await new App(ben, app.token).in();
  expect(await client.getConversations([1], 10, 0)).toHaveLength(1);
  await client.send(1, `${anna}`, new TextMessage('晚安'));
  await until(() => expect(events).toContain('sent 30 0'));
  await db.query('PRAGMA query_only = 0');
});

test('the sender learns what was read, also later', async () => {
  const [from, to] = [await new App(anna).in(), await new App(ben).in()];
  const sent = await from.say('晚安', 1, ben);
  await until(() => expect(to.messages).toHaveLength(1));
  await from.client.disconnect(false);
  // The receipt is given while Anna is offline, so it has to wait on the server for her next
  // login. Status 50 then marks her message as read.
  expect(await to.client.sendReadReceipt(`${anna}`, to.messages[0]?.sentTime ?? 0)).toBe(0);
  await from.in();
  await until(() => expect(from.events).toContain(`read by ${ben}`));
  expect((await from.client.getMessage(sent?.messageId ?? 0))?.sentStatus).toBe(50);
});

test('read receipts that could not be sent go out with the next connection', async () => {
  const [from, to] = [await new App(anna).in(), await new App(ben).in()];
  // A fault with a code replaces the call, so the server never handles this receipt. It goes out
  // only after the cut makes Ben's client log in again.
  world.faults.order({ at: 'im/read', code: Code.NoAnswer });
  expect(await to.client.sendReadReceipt(`${anna}`, Date.now())).toBe(Code.NoAnswer);
  expect(from.events).not.toContain(`read by ${ben}`);
  world.messages.cut(ben);
  await until(() => expect(from.events).toContain(`read by ${ben}`));
});

test('the other members are told who enters their club', async () => {
  const [club] = world.clubs;
  if (!club) throw new Error('no club');
  const [sender = 0, reader = 0] = club.members.keys();
  const [first, second] = [await new App(sender).in(), await new App(reader).in()];
  const room = entryRoomOf(club);
  const entry = new QvRoomCtrlMessage({ ctrl: RoomMessageCtrlType.enterCorner, target: room, extra: '{}' });
  await first.client.send(4, room, entry);
  // Entering is written to the club's room, but reaches the other member as a group message of the
  // club, without that member having joined the room. The one who enters gets none.
  await until(() =>
    expect(second.messages.map(({ objectName, targetId }) => [objectName, targetId])).toEqual([
      ['QV:GroupCtrlMsg', `${club.gid}`],
    ]),
  );
  expect(first.messages).toEqual([]);
});

test('a group’s history on the server fills the one on the device', async () => {
  const club = world.clubs[0];
  const [owner = 0] = club?.members.keys() ?? [];
  const gid = String(club?.gid);
  for (const content of ['一', '二', '三']) world.messages.sendGroup(gid, owner, 'RC:TxtMsg', { content });
  const { client } = await new App(owner).in();
  const words = (list: ImMessage[] | null) => list?.map(({ content }) => content?.conversationDigest());
  // The group's messages were sent before this login and aren't on the device. Asking the server
  // for two of them stores these two, which the local history then finds.
  expect(await client.getHistory(3, gid, -1, 30)).toEqual([]);
  expect(words((await client.getRemoteHistory(3, gid, 0, 2)).messages)).toEqual(['三', '二']);
  expect(words(await client.getHistory(3, gid, -1, 30))).toEqual(['三', '二']);
  expect(await client.getRemoteHistory(3, 'no club', 0, 20)).toEqual({ code: 22406, messages: null });
});

test('muted conversations are known on the device and on the next one', async () => {
  const { client } = await new App(anna).in();
  expect(await client.setNotificationStatus(1, `${ben}`, true)).toEqual({ status: 0, code: 0 });
  const db = await openDatabase('im.db');
  // With the local settings gone, the muted conversation can be known only from what the server
  // sends at the login.
  await db.execute('DELETE FROM account'); // a new phone
  const next = await new App(anna).in();
  // Status 0 stands for muted here, the same value that muting returned above.
  expect(await next.client.getNotificationStatus(1, `${ben}`)).toEqual({ status: 0, code: 0 });
  expect((await next.client.getBlockedConversations([1, 3])).list).toMatchObject([{ targetId: `${ben}` }]);
  expect((await next.client.getBlockedConversations([3])).list).toEqual([]);
});
