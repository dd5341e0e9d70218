import { vi } from 'vitest';
import { registry } from '#/base/controller';
import { md5Hex } from '#/base/crypto';
import { pushBare } from '#/base/test_pages';
import { UnlockWay } from '#/control/message/reply_cache';
import { PendingSendVoiceMsgEntity } from '#/db/entities';
import { DbUtil } from '#/db/morva_database';
import { CompanyCall } from '#/features/calls/call';
import * as conditions from '#/features/calls/call_conditions';
import { IncomingCall } from '#/features/calls/incoming_call';
import { OutgoingCall } from '#/features/calls/outgoing_call';
import { type ChatAbout, ChatController } from '#/features/chat/chat_controller';
import { ChatPictures } from '#/features/chat/chat_pictures';
import { Deliveries } from '#/features/chat/deliveries';
import { ChatGiftPanel } from '#/features/chat/gifts/chat_gift_panel';
import * as limits from '#/features/chat/limited_media';
import { pathOf } from '#/features/chat/voice/kept_voices';
import { VoiceMsgUploadManager } from '#/features/chat/voice/voice_msg_upload_manager';
import { greet } from '#/features/greetings/greet';
import { thisLogin } from '#/features/login/this_login';
import * as jump from '#/features/room/jump_to_room';
import { RoomAgent } from '#/features/room/room_agent';
import { RoomController } from '#/features/room/room_controller';
import { RoomGiftWallGiftType } from '#/model/gift_wall';
import { Group } from '#/model/group';
import { CompanyUser } from '#/model/listed_users';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { imClient } from '#/platform/im/im_client';
import { SentStatus } from '#/platform/im/types';
import * as pictures from '#/platform/media/pictures';
import { files } from '#/platform/storage/files';
import { streamEngine } from '#/platform/stream/engine';
import { OK } from '#/platform/stream/types';
import { withoutDevices } from './test_devices';
import { world } from './test_services';
import { appear, heard, networks, reading, runs, type Stories, type Story, tellEach, wait } from './test_stories';
import type { Call } from './world/calls';
import type { Club } from './world/clubs';
import type { Person } from './world/person';
import { roomRecord } from './world/records';
import { streamOf } from './world/rooms';

vi.mock('#/features/calls/ringing'); // it rings

async function chatWith(about: ChatAbout) {
  const chat = new ChatController(about).begin();
  thisLogin().atClose(() => chat.end());
  await chat.messages.opening;
  await wait(2);
  const rows = () => chat.messages.rows.filter(({ type }) => type !== 'tips');
  const outcome = () => [heard, rows().map(({ type, rcMsg }) => `${type} ${rcMsg?.sentStatus}`)];
  const say = (words: string) => {
    chat.composer.setText(''); // a text that wasn't sent is there again
    return chat.composer.say(words);
  };
  return { chat, rows, outcome, say };
}
const withHer = ({ id }: Person) => chatWith({ kind: 'full', user: new UserInfo({ id }) });

async function oneInGallery() {
  const picture = { path: '/cache/a.jpg', width: 4, height: 3, kind: 'picture', duration: 0 } as const;
  await files.write(picture.path, 'a picture');
  vi.spyOn(limits, 'neededFor').mockReturnValue(UnlockWay.none);
  vi.spyOn(pictures, 'compress').mockResolvedValue(picture);
  vi.spyOn(pictures, 'pickFromGallery').mockResolvedValue([picture]);
}

function clubOf(...people: Person[]) {
  const gid = 90_000 + runs;
  const members = new Map(people.map(({ id }) => [id, 1] as const));
  world.clubs.push({ ...(world.clubs[0] as Club), gid, members });
  return new Group({ gid });
}

/** Puts the two into a call. */
async function talk(me: Person, other: Person): Promise<Story> {
  const isHost = me.gender === 1;
  const [she, he] = isHost ? [me, other] : [other, me];
  const { id } = world.calls.call(he, she);
  world.calls.answer(she.id, id);
  const place = world.calls.start(she, he, id);
  world.calls.join(he, place.liveId);
  const streams = { [she.id]: `${roomRecord(world, place, she).host_streamId}`, [he.id]: streamOf(place, he.id) };
  const [mine = '', theirs = ''] = [streams[me.id], streams[other.id]];

  await appear(place, other, isHost ? 1 : 0, theirs);

  withoutDevices();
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
    const { playing } = room.streamAgent;
    if (networks.own.isUp && networks.other.isUp) playing.onZegoPlayStateUpdate(OK, theirs);
    else playing.onPictureLost(theirs);
  });
  thisLogin().atClose(() => room.end());
  return {
    act: () => wait(10).then(() => true),
    outcome: () => [room.isRegistered, room.call?.isPeerThere],
  };
}

/** The other user has lost the call, and calls again. */
async function goOn(me: Person, other: Person): Promise<Story> {
  const { outcome } = await talk(me, other);
  const hasRead = reading();
  let again: Call | undefined;
  thisLogin().every(1000, () => {
    if (again?.state === 'answered' && !again.room && other.gender === 1) world.calls.start(other, me, again.id);
  });
  return {
    async act() {
      again ??= world.calls.call(other, me);
      await wait(1);
      return hasRead('正在恢复');
    },
    outcome,
  };
}

const stories: Stories = {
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
    await oneInGallery();
    return {
      async act() {
        const [left] = rows();
        if (left) chat.part(Deliveries)?.send(left);
        else await chat.part(ChatPictures)?.choose();
        const status = () => rows()[0]?.rcMsg?.sentStatus;
        do await wait(0.1);
        while (status() === SentStatus.Sending); // while it is being sent, a tap does nothing
        return status() === SentStatus.Sent;
      },
      outcome,
    };
  },
  async 'a picture whose chat closes meanwhile'(_me, other) {
    await oneInGallery();
    return {
      async act() {
        const { chat, rows } = await withHer(other);
        const [left] = rows();
        if (!left) void chat.part(ChatPictures)?.choose();
        else if (left.rcMsg?.sentStatus === SentStatus.Failed) chat.part(Deliveries)?.send(left);
        await wait(0.4);
        chat.end();
        return left?.rcMsg?.sentStatus === SentStatus.Sent;
      },
      outcome: () => heard,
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
  'a man who is called again': goOn,
  'a woman who is called again': goOn,
};

tellEach(stories);
