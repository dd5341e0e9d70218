import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { giftAction } from '#/api/gift_action';
import type { Json } from '#/base/record';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { RoomMessageCtrl } from '#/control/message/messages';
import { FacialAnimationAssetManager } from '#/control/resources/animation_assets';
import { react } from '#/features/room/reactions';
import { RoomAgent } from '#/features/room/room_agent';
import type { RoomController } from '#/features/room/room_controller';
import { enteredRoom, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { FacialAnimationModel } from '#/model/facial_animation';
import type { LiveRoomMsgFacialAnimation } from '#/model/live_room_msg';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { UserInfo } from '#/model/user';
import type { ImMessage } from '#/platform/im/types';

const [me, woman] = [new UserInfo({ id: 7, nick: '我' }), new UserInfo({ id: 5, nick: '她' })];
const kiss = new FacialAnimationModel({ id: 2, icon: 'kiss', animation: 'http://a/kiss.svga' });
const rose = new FacialAnimationModel({ id: 5, icon: 'rose', animation: 'http://a/rose.svga' });
const die = new FacialAnimationModel({
  id: 1,
  typ: 1,
  icon: 'die',
  animation: 'http://a/die.svga',
  picUrl: ['1', '2', '3'],
});

let room: RoomController;
let rows: unknown[];

beforeEach(async () => {
  vi.useFakeTimers();
  Dadavav.instance.currentLogonUser = me;
  testServices();
  vi.spyOn(giftAction, 'doGetEmojiList').mockResolvedValue([kiss, rose, die]);
  vi.spyOn(FacialAnimationAssetManager, 'getFacialAnimationBuffer').mockResolvedValue(new Uint8Array(1));
  room = await enteredRoom();
  rows = [];
  vi.spyOn(room.messageAgent, 'dispatchReceivedLiveRoomMsg').mockImplementation((row) => {
    if (row?.type === 'sendFacialAnimation') rows.push((row as LiveRoomMsgFacialAnimation).picture);
  });
  sit(woman, 1);
});
afterEach(() => {
  RoomAgent.unregisterRoomController(room);
  room.end();
  vi.useRealTimers();
});

const settle = (ms = 0) => vi.advanceTimersByTimeAsync(ms);
const sit = (publisher: UserInfo, pos: number) =>
  room.onLiveUsersController.handleUserJoinLive(
    new LiveRoomOnLiveUser(JSON.stringify({ pos }), publisher, room.roomInfo, `stream of ${publisher.id}`),
  );
async function hear(item: FacialAnimationModel, more: Json = {}) {
  const extra = { user_id: woman.id, animation_index: 1, animation_item: item.toJson(), ...more };
  const { roomId = '' } = room.roomInfo;
  const about = { targetId: roomId } as ImMessage;
  await react(room, new RoomMessageCtrl(about, woman, Kind.sendFacialAnimation, roomId, JSON.stringify(extra)));
  await settle();
}
const playing = (seat: number) => room.stickers.isPlayFacialAnimation(seat).showAnimationModel;
const finish = (seat: number) => {
  const play = playing(seat);
  if (play) room.stickers.playFacialAnimationFinish(play);
};

test('stickers of one seat play one after the other, each with a row among the messages at its end', async () => {
  await hear(kiss);
  await hear(rose);
  expect(playing(1)?.animationItem.icon).toBe('kiss');
  const first = playing(1);
  finish(1);
  if (first) room.stickers.playFacialAnimationFinish(first); // told twice
  await settle();
  expect(playing(1)?.animationItem.icon).toBe('rose');
  expect(rows).toEqual(['kiss']);
  await settle(20_000); // its end is never told
  expect([playing(1), rows]).toEqual([undefined, ['kiss', 'rose']]);
});

test('the result of a die is shown for three seconds, then the next sticker plays', async () => {
  await hear(die, { animation_result: { dice_result: 3 } });
  await hear(kiss);
  finish(1);
  expect([playing(1)?.resultPicture, rows]).toEqual(['3', ['3']]);
  await settle(2900);
  expect(playing(1)?.resultPicture).toBe('3');
  await settle(200);
  expect(playing(1)?.animationItem.icon).toBe('kiss');
});

test('the stickers of a user who leaves the mic are dropped', async () => {
  await hear(kiss);
  const seat = room.checkUserOnLive(woman.id);
  if (seat) room.onLiveUsersController.handleUserOffLive(seat);
  sit(new UserInfo({ id: 6 }), 1);
  expect(playing(1)).toBeUndefined();
  await hear(rose); // from a user without a seat
  expect(playing(1)).toBeUndefined();
});

test('the user shows one sticker at a time, and the server throws dice', async () => {
  const throwIt = vi.spyOn(giftAction, 'doGetPlayDiceResult').mockResolvedValue();
  const send = vi.spyOn(room.sending, 'sendFacialAnimationCtrlMsg').mockResolvedValue({} as ImMessage);
  await room.stickers.playFacialAnimation(kiss);
  expect(send).not.toHaveBeenCalled(); // the user isn't on the mic
  sit(me, 2);
  await room.stickers.playFacialAnimation(die);
  expect([throwIt.mock.calls[0]?.slice(0, 2), playing(2)]).toEqual([[1, 2], undefined]);
  await room.stickers.playFacialAnimation(kiss);
  await room.stickers.playFacialAnimation(rose);
  expect(send.mock.calls).toEqual([[2, kiss]]);
  expect(playing(2)?.animationItem).toBe(kiss);
});
