import { expect, test, vi } from 'vitest';
import { registry } from '#/base/controller';
import { md5Hex } from '#/base/crypto';
import { emiter } from '#/base/events';
import { nav, openApp } from '#/base/navigation';
import { pushBare } from '#/base/test_pages';
import { permissionUtil } from '#/components/permission_util';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { decodeCustomMessageContent } from '#/control/message/contents';
import { RandomCustomMessage } from '#/control/message/custom_message';
import { Inbox } from '#/control/message/inbox';
import { UnlockWay } from '#/control/message/reply_cache';
import { setRcUser } from '#/control/sdk/sdk_adapter';
import { PendingSendVoiceMsgEntity } from '#/db/entities';
import { DbUtil } from '#/db/morva_database';
import { CompanyCall } from '#/features/calls/call';
import * as conditions from '#/features/calls/call_conditions';
import '#/features/calls/enter_call_room'; // what loads only now would take none of the story's time
import { IncomingCall } from '#/features/calls/incoming_call';
import { OutgoingCall } from '#/features/calls/outgoing_call';
import { type ChatAbout, ChatController } from '#/features/chat/chat_controller';
import { ChatPictures } from '#/features/chat/chat_pictures';
import { Deliveries } from '#/features/chat/deliveries';
import { ChatGiftPanel } from '#/features/chat/gifts/chat_gift_panel';
import * as limits from '#/features/chat/limited_media';
import { sendPrivateLikeMessage } from '#/features/chat/send';
import { pathOf } from '#/features/chat/voice/kept_voices';
import { VoiceMsgUploadManager } from '#/features/chat/voice/voice_msg_upload_manager';
import { acceptInvitation } from '#/features/clubs/membership';
import { greet } from '#/features/greetings/greet';
import { thisLogin } from '#/features/login/this_login';
import { MatchController } from '#/features/match/match_controller';
import { MatchJoinPoolManager } from '#/features/match/match_join_pool_manager';
import { receivePrivateCtrlMsg } from '#/features/notices/receive_private';
import * as jump from '#/features/room/jump_to_room';
import { RoomAgent } from '#/features/room/room_agent';
import { RoomController } from '#/features/room/room_controller';
import { taskPops } from '#/features/tasks/sign_in';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import { RoomGiftWallGiftType } from '#/model/gift_wall';
import { Group } from '#/model/group';
import { CompanyUser } from '#/model/listed_users';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { imClient, SocketImClient } from '#/platform/im/im_client';
import { SentStatus } from '#/platform/im/types';
import * as pictures from '#/platform/media/pictures';
import { files } from '#/platform/storage/files';
import { streamEngine } from '#/platform/stream/engine';
import type { Player } from '#/platform/stream/player';
import { RoomSession } from '#/platform/stream/room_session';
import * as toasts from '#/utils/toast/toast_util';
import { connectBy } from './test_network';
import { as, services, world } from './test_services';
import type { Club } from './world/clubs';
import { certify, type Person } from './world/person';
import { roomRecord } from './world/records';
import { streamOf } from './world/rooms';

/**
 * Stories of two people, told with and without a lost connection: his or hers, short or long, before, during and after each
 * step. Whoever isn't told that something is done does it again, as people do. In the end all is as if nothing had happened.
 */
interface Story {
  /** True once he has been told that it is done. */
  act(): Promise<unknown>;
  /** What it has come to for him, for her and for the server. `TOLD`: it is over, and he has read why. */
  outcome(): unknown;
}

const TOLD = 'told';
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);
const wait = (seconds: number) => new Promise((done) => setTimeout(done, seconds * 1000));
vi.mock('#/features/calls/call_util'); // it rings

let networks: ReturnType<typeof connectBy>;
let runs = 0;
/** What has reached her phone. */
let heard: string[];

async function chatWith(about: ChatAbout) {
  const chat = new ChatController(about).begin();
  thisLogin().atClose(() => chat.end());
  await chat.messages.opening;
  await wait(2);
  const rows = () => chat.messages.rows.filter(({ type }) => type !== 'tips');
  const outcome = () => [heard, rows().map(({ type, rcMsg }) => `${type} ${rcMsg?.sentStatus}`)];
  const say = (words: string) => {
    chat.composer.setText(''); // what didn't go out is there again
    return chat.composer.say(words);
  };
  return { chat, rows, outcome, say };
}
const withHer = ({ id }: Person) => chatWith({ kind: 'full', user: new UserInfo({ id }) });

function clubOf(...people: Person[]) {
  const gid = 90_000 + runs;
  const members = new Map(people.map(({ id }) => [id, 1] as const));
  world.clubs.push({ ...(world.clubs[0] as Club), gid, members });
  return new Group({ gid });
}

/** The two see each other. */
async function talk(me: Person, other: Person): Promise<Story> {
  const isHost = me.gender === 1;
  const [she, he] = isHost ? [me, other] : [other, me];
  const { id } = world.calls.call(he, she);
  world.calls.answer(she.id, id);
  const place = world.calls.start(she, he, id);
  world.calls.join(he, place.liveId);
  const streams = { [she.id]: `${roomRecord(world, place, she).host_streamId}`, [he.id]: streamOf(place, he.id) };
  const [mine = '', theirs = ''] = [streams[me.id], streams[other.id]];

  const phone = new RoomSession('ws://other/stream', {
    ...{ emit() {}, onSignal() {}, onStreams() {}, onRemoved() {}, onThrownOut() {} },
  });
  await phone.enter({ roomId: place.id, userId: `${other.id}`, userName: other.nick, role: isHost ? 2 : 1 });
  const seat = { pos: isHost ? 1 : 0, publish_start_at: Date.now() };
  phone.publish({ streamId: theirs, title: '', extraInfo: JSON.stringify(seat) });

  const { publisher, player } = streamEngine as unknown as { player: Player } & Pick<typeof streamEngine, 'publisher'>;
  for (const step of ['enableCamera', 'enableMic', 'startPreview'] as const)
    vi.spyOn(publisher, step).mockResolvedValue(true);
  for (const step of ['prepare', 'start', 'stop', 'stopAll', 'hurry', 'take'] as const)
    vi.spyOn(player, step).mockReturnValue(undefined as never);
  await streamEngine.setUser(`${me.id}`, me.nick);
  void pushBare('/company_room');
  const info = Object.assign(RoomInfo.fromJson(roomRecord(world, place, me)), {
    creator: new UserInfo({ id: she.id }),
  });
  const room = new RoomController(info, isHost ? 'host' : 'guest', { jumpSource: 'live_room', entry: {} });
  if (room.call) room.call.companyUser = new CompanyUser({ id: he.id });
  room.publishing.agree();
  await RoomAgent.registerRoomController(room, '', true);
  await room.stage.startPlayAllOnLiveUserStreams(room.getInitOnLiveUsers());
  await room.publishing.startSelfPublish(mine, isHost ? 0 : 1, room.role, isHost);

  // No picture runs here that could stand still.
  thisLogin().every(1000, () => {
    if (!networks.own.isUp || !networks.other.isUp) room.streamAgent.playing.onPictureLost(theirs);
  });
  const offered = vi.fn();
  emiter.on('call_broke_off', offered);
  thisLogin().atClose(() => {
    emiter.off('call_broke_off', offered);
    room.end();
    phone.leave();
  });
  return {
    act: () => wait(10).then(() => true),
    outcome: () => (offered.mock.calls.length ? TOLD : [room.isRegistered, room.call?.isPeerThere]),
  };
}

const stories: Record<string, (me: Person, other: Person) => Story | Promise<Story>> = {
  async 'a text'(_me, other) {
    const { say, outcome } = await withHer(other);
    return { act: () => say('你好'), outcome };
  },
  async 'a text to a club'(me, other) {
    const { say, outcome } = await chatWith({ kind: 'club', group: clubOf(me, other) });
    return { act: () => say('大家好'), outcome };
  },
  async 'a picture'(_me, other) {
    const { chat, rows, outcome } = await withHer(other);
    const picture = { path: '/cache/a.jpg', width: 4, height: 3, kind: 'picture', duration: 0 } as const;
    await files.write(picture.path, 'a picture');
    vi.spyOn(limits, 'lackFor').mockReturnValue(UnlockWay.none);
    vi.spyOn(pictures, 'compress').mockResolvedValue(picture);
    vi.spyOn(pictures, 'pickFromGallery').mockResolvedValue([picture]);
    return {
      async act() {
        const [left] = rows();
        if (left) chat.part(Deliveries)?.send(left);
        else await chat.part(ChatPictures)?.choose();
        await wait(3);
        return rows()[0]?.rcMsg?.sentStatus === SentStatus.Sent;
      },
      outcome,
    };
  },
  async 'a voice'(me, other) {
    const { outcome } = await withHer(other);
    const { pendingSendVoiceMsgDao: waiting } = await DbUtil.database;
    const localPath = pathOf('a.m4a');
    await files.write(localPath, 'a voice');
    const about = { conType: 1, userId: me.id, targetId: other.id, localPath, duration: 2400, md5: md5Hex('a voice') };
    const recorded = new PendingSendVoiceMsgEntity({ ...about, uploadFailedTimes: 0 });
    recorded.id = await waiting.insertPendingToSendVoiceMsg(recorded);
    return { act: () => VoiceMsgUploadManager.startUploadVoiceMsgAudio(recorded), outcome };
  },
  async 'her text'(me, other) {
    const { outcome } = await withHer(other);
    const act = async () => {
      world.messages.sendPrivate(other.id, me.id, 'RC:TxtMsg', { content: '在吗' });
      return true;
    };
    return { act, outcome };
  },
  'a greeting': (_me, other) => ({ act: () => greet(other.id, { words: '你好呀' }), outcome: () => heard }),

  'an invitation to a club'(me, other) {
    const club = clubOf(other);
    const outcome = () => [club.joinFlag, world.clubs.at(-1)?.members.has(me.id)];
    return { act: () => acceptInvitation(club, other.id), outcome };
  },
  async 'a gift in a chat'(me, other) {
    const panel = new ChatGiftPanel(new UserInfo({ id: other.id })).begin();
    thisLogin().atClose(() => panel.end());
    panel.open(RoomGiftWallGiftType.normal);
    await wait(3);
    const rose = panel.gifts.find(({ name }) => name === '玫瑰');
    const sent = vi.spyOn(imClient, 'send');
    return {
      async act() {
        const before = sent.mock.calls.length;
        if (rose) await panel.tapGift(rose);
        return sent.mock.calls.length > before;
      },
      outcome: () => [heard.sort(), world.money.of(me.id, 'diamond').num],
    };
  },
  async 'the reward of the day'(me) {
    await taskPops.getSignTask();
    return {
      async act() {
        await taskPops.signIn.run();
        return !taskPops.canSignIn;
      },
      outcome: () => world.backpacks.of(me.id).length,
    };
  },
  async 'a match'(me) {
    DorvZTConfigManager.instance.showMatch = true;
    const matches = registry.put(new MatchController());
    await matches.getMatchCount();
    await MatchJoinPoolManager.joinPool();
    return {
      async act() {
        await matches.startMatch({ isUser: true });
        while (matches.isMatching) await wait(1);
        return matches.matchList.length > 0;
      },
      outcome: () => [world.matches.of(me.id).length, matches.matchList.length],
    };
  },
  'his call'(me, other) {
    const enter = vi.spyOn(jump, 'jumpToRoom').mockReset().mockResolvedValue(true);
    thisLogin().every(3000, () => {
      const { id } = world.calls.ringing(other.id) ?? {};
      if (!id || !world.messages.isHere(other.id)) return;
      world.calls.answer(other.id, id);
      world.calls.start(other, me, id);
    });
    return {
      async act() {
        if (!CompanyCall.current) registry.put(new OutgoingCall(new UserInfo({ id: other.id, gender: 1 })));
        while (CompanyCall.current) await wait(1);
        return enter.mock.calls.length > 0;
      },
      outcome: () => [enter.mock.calls.length, world.calls.liveOf(other.id)],
    };
  },
  'her call'(me, other) {
    const enter = vi.spyOn(jump, 'jumpToRoom').mockReset().mockResolvedValue(true);
    vi.spyOn(conditions, 'handleCallConditions').mockResolvedValue(true);
    thisLogin().every(1000, () => {
      const call = world.calls.liveOf(other.id);
      if (call?.state === 'answered' && !call.room) world.calls.start(other, me, call.id);
    });
    return {
      async act() {
        if (!world.calls.liveOf(other.id)) world.calls.call(other, me);
        await wait(3);
        const { current } = CompanyCall;
        if (current instanceof IncomingCall) await current.answering.run();
        while (CompanyCall.current?.isAnswered) await wait(1);
        return enter.mock.calls.length > 0;
      },
      outcome: () => [enter.mock.calls.length, world.calls.liveOf(other.id)],
    };
  },
  'a man in a call': talk,
  'a woman in a call': talk,
};

interface Break {
  whose: 'own' | 'other';
  /** In milliseconds from the first tap. */
  at: number;
  seconds: number;
}

/** What a story comes to, and how long it takes. */
async function tell(name: string, cut?: Break) {
  vi.useFakeTimers();
  const toast: string[] = [];
  vi.spyOn(toasts, 'showToastWidget').mockImplementation((words) => void toast.push(String(words)));
  const pages = ['/index', '/live_one_call_page', '/company_room', '/company_room_stop'];
  openApp(Object.fromEntries(pages.map((page) => [page, { view: () => null }])), '/index');
  for (const devices of ['checkPublishPermission', 'checkAudioPublishPermission'] as const)
    vi.spyOn(permissionUtil, devices).mockResolvedValue(true);
  Inbox.slots.onPrivateCtrlMsgReceived = receivePrivateCtrlMsg;
  RandomCustomMessage.slots = { sendPrivateLikeMessage };
  networks = connectBy(services.server);

  const isWoman = name.startsWith('a woman');
  const me = as(world.settle(`我${++runs}`, isWoman ? 1 : 2));
  const other = world.settle(`你${runs}`, isWoman ? 2 : 1);
  certify(me);
  world.money.earn(me.id, 'diamond', 1000, '充值');
  payAdapter.clear();
  taskPops.reset();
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
  const insist = async () => {
    while (!isOver && !(await story?.act())) await wait(5);
    time = Math.max(1, Date.now() - since);
  };
  const breakOff = async () => cut && networks[cut.whose].cut(cut.seconds);
  const breaking = cut && cut.at < 0 ? breakOff() : wait((cut?.at ?? 0) / 1000).then(breakOff);
  void insist();
  await pass(180);
  await breaking;
  const outcome = time ? story?.outcome() : 'he still tries';
  const result = { outcome: outcome === TOLD ? TOLD : JSON.stringify(outcome), time, toast };

  isOver = true;
  void RoomAgent.leaveAllRoom();
  for (const route of nav.stack.slice(1)) nav.remove(route);
  await pass(10);
  registry.clear();
  await Promise.all([imClient, phone].map((client) => client.disconnect(false)));
  return result;
}

/** Before the first step, on the way there, on the way back, and so on until all is done. Long stories take longer steps. */
function momentsOf(time: number): number[] {
  const pace = 50 * Math.ceil(time / 400);
  return Array.from({ length: Math.ceil(time / pace) + 2 }, (_, i) => i * pace - 25);
}

test.each(Object.keys(stories))('a lost connection changes nothing in the end: %s', async (name) => {
  const kept = await tell(name);
  expect(kept.time).toBeLessThan(60_000);
  const changed: string[] = [];
  for (const at of momentsOf(kept.time))
    for (const whose of ['own', 'other'] as const)
      for (const seconds of [1, 15, 60]) {
        const { outcome, toast } = await tell(name, { whose, at, seconds });
        const isRight = outcome === kept.outcome || (outcome === TOLD && seconds > 1);
        if (!isRight)
          changed.push(`${whose}, ${seconds} s from ${at} ms on: ${outcome}, not ${kept.outcome}; ${toast}`);
      }
  expect(changed).toEqual([]);
});
