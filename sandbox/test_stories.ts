import { expect, test, vi } from 'vitest';
import { registry } from '#/base/controller';
import { nav, openApp } from '#/base/navigation';
import { pushBare } from '#/base/test_pages';
import { decodeCustomMessageContent } from '#/control/message/contents';
import { RandomCustomMessage } from '#/control/message/custom_message';
import { Inbox } from '#/control/message/inbox';
import { setRcUser } from '#/control/sdk/sdk_adapter';
import { sendPrivateFollowMessage, sendPrivateLikeMessage } from '#/features/chat/send';
import { thisLogin } from '#/features/login/this_login';
import { receivePrivateCtrlMsg } from '#/features/notices/receive_private';
import { RoomAgent } from '#/features/room/room_agent';
import { RoomController } from '#/features/room/room_controller';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { imClient, SocketImClient } from '#/platform/im/im_client';
import { streamEngine } from '#/platform/stream/engine';
import { RoomSession } from '#/platform/stream/room_session';
import * as toasts from '#/utils/toast/toast_util';
import { withoutDevices } from './test_devices';
import { connectBy, wait } from './test_network';
import { as, services, world } from './test_services';
import { certify, type Person } from './world/person';
import { roomRecord } from './world/records';
import { type Room, type RoomKind, streamOf } from './world/rooms';

/**
 * Something that two people do, run three times: without trouble, with one lost answer, and with a connection that
 * breaks for a moment. The user repeats it until the app says that it is done. In the end the outcome must be the same.
 */
export interface Story {
  /** True once the app says that it is done. */
  act(): Promise<unknown>;
  /** The outcome for the user, for the other person and for the server. */
  outcome(): unknown;
  /** The path of the request whose answer is lost. Without it, the first one. */
  loses?: string;
}

export type Stories = Record<string, (me: Person, other: Person) => Story | Promise<Story>>;

export { wait };

const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

const PAGES = ['/index', '/live_one_call_page', '/company_room', '/company_room_stop', '/register_sex_select'];

/** Tells whether a toast has shown one of these words since now. */
export function reading() {
  const { calls } = vi.mocked(toasts.showToastWidget).mock;
  const before = calls.length;
  return (...words: string[]) => calls.slice(before).some(([said]) => words.some((one) => String(said).includes(one)));
}

/** Brings the user into a room of the owner, who can be the user. `prepare` runs before. */
export async function enter(me: Person, owner: Person, kind: RoomKind, prepare: (place: Room) => unknown = () => {}) {
  const place = world.rooms.open(owner.id, kind, {});
  await prepare(place);
  withoutDevices();
  await streamEngine.setUser(`${me.id}`, me.nick);
  void pushBare('/company_room');
  const info = RoomInfo.fromJson(roomRecord(world, place, me));
  info.creator = new UserInfo({ id: owner.id });
  const role = me === owner ? 'host' : 'audience';
  const room = new RoomController(info, role, { jumpSource: 'live_room', entry: {} });
  thisLogin().atClose(() => room.end());
  await RoomAgent.registerRoomController(room);
  await room.stage.startPlayAllOnLiveUserStreams(room.getInitOnLiveUsers());
  await wait(1);
  return { place, room };
}

/** Publishes a stream of another person in a room, from another phone. */
export async function appear(place: Room, { id, nick }: Person, pos: number, streamId = streamOf(place, id)) {
  const phone = new RoomSession('ws://other/stream', {
    ...{ emit() {}, onSignal() {}, onStreams() {}, onRemoved() {}, onThrownOut() {} },
  });
  await phone.enter({ roomId: place.id, userId: `${id}`, userName: nick, role: pos ? 2 : 1 });
  const seat = { pos, publish_start_at: Date.now() };
  phone.publish({ streamId, title: '', extraInfo: JSON.stringify(seat) });
  thisLogin().atClose(() => phone.leave());
}

export let networks: ReturnType<typeof connectBy>;
export let runs = 0;
/** The messages that have reached the other person's phone. */
export let heard: string[];

type Mishap = 'a lost answer' | 'a broken connection';

/** Runs a story. Returns the outcome, the time it took and the toasts. */
async function tell(stories: Stories, name: string, mishap?: Mishap) {
  vi.useFakeTimers();
  const toast: string[] = [];
  vi.spyOn(toasts, 'showToastWidget').mockImplementation((words) => void toast.push(String(words)));
  openApp(Object.fromEntries(PAGES.map((page) => [page, { view: () => null }])), '/index');
  withoutDevices();
  Inbox.slots.onPrivateCtrlMsgReceived = receivePrivateCtrlMsg;
  RandomCustomMessage.slots = { sendPrivateFollowMessage, sendPrivateLikeMessage };
  networks = connectBy(services.server);

  const isWoman = name.startsWith('a woman');
  const me = as(world.settle(`我${++runs}`, isWoman ? 1 : 2));
  const other = world.settle(`你${runs}`, isWoman ? 2 : 1);
  certify(me);
  world.money.earn(me.id, 'diamond', 1000, '充值');
  payAdapter.clear();
  void setRcUser(Object.assign(Dadavav.instance.currentLogonUser as UserInfo, { rcToken: world.issueToken(me.id) }));
  void payAdapter.getMyBalance(); // as the home page does
  heard = [];
  const phone = new SocketImClient('ws://other/im');
  phone.setListener({
    onMessageReceived({ objectName, content, originContentMap }) {
      const words = (content ?? decodeCustomMessageContent(objectName, originContentMap))?.conversationDigest();
      if (words) heard.push(words);
    },
  });
  void phone.connect(world.issueToken(other.id));
  await pass(2);
  let story: Story | undefined;
  void Promise.resolve(stories[name]?.(me, other)).then((one) => {
    story = one;
  });
  await pass(5);

  const since = Date.now();
  let time = 0;
  let isOver = false;
  let isToLose = mishap === 'a lost answer';
  networks.own.trouble = async (path, ask) => {
    const answer = await ask();
    if (!isToLose || (story?.loses ?? path) !== path) return answer;
    isToLose = false;
    throw new TypeError('fetch failed');
  };
  const insist = async () => {
    while (!isOver && !(await story?.act())) await wait(5);
    time = Math.max(1, Date.now() - since);
  };
  void insist();
  await pass(0.025); // the requests are on their way
  if (mishap === 'a broken connection') void networks.own.cut(3);
  await pass(180);
  const result = { outcome: time ? story?.outcome() : 'not done yet', time, toast };

  isOver = true;
  void RoomAgent.leaveAllRoom();
  for (const route of nav.stack.slice(1)) nav.remove(route);
  await pass(10);
  registry.clear();
  await Promise.all([imClient, phone].map((client) => client.disconnect(false)));
  return result;
}

/** By the machine's clock, not the test's. */
const later = setTimeout;

/** Runs a story without trouble, repeatedly until all modules are loaded: loading takes no time of the test's clock. */
async function tellWell(stories: Stories, name: string) {
  let kept = await tell(stories, name);
  for (let times = 0; !times || (!kept.time && times < 4); times++) {
    await vi.dynamicImportSettled();
    if (times) await new Promise((done) => later(done, 200));
    kept = await tell(stories, name);
  }
  expect(kept.time).toBeGreaterThan(0);
  expect(kept.time).toBeLessThan(60_000);
  return kept;
}

export const tellEach = (stories: Stories) =>
  test.each(Object.keys(stories))('a lost answer or connection changes nothing in the end: %s', async (name) => {
    const { outcome } = await tellWell(stories, name);
    for (const mishap of ['a lost answer', 'a broken connection'] as const) {
      const other = await tell(stories, name, mishap);
      expect(other.outcome, `${mishap}: ${other.toast}`).toEqual(outcome);
    }
  });
