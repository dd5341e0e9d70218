import { expect, test } from 'vitest';
import type { Json } from '#/base/record';
import { Gender } from './gender';
import {
  GlobalFloatMsgBecameLovers,
  GlobalFloatMsgHotPushCard,
  GlobalFloatMsgSendGift,
  GlobalFloatMsgUserActivityResult,
  MarqueeToastShowModel,
} from './global_float_msg';
import {
  LiveRoomMsgLottery,
  LiveRoomMsgRecharge,
  LiveRoomMsgSendRedPackets,
  LiveRoomMsgUserActivityResult,
  LiveRoomRichMsg,
  PacketReceiverModel,
} from './live_room_msg';
import { PromptMsgCreateLive, PromptUserRelationship } from './prompt_msg';
import { UserInfo } from './user';
import { UserBase } from './user_base';

test('A row among the messages holds what its extra tells and who sent it', () => {
  const fromUser = new UserInfo({ id: 7 });
  const row = LiveRoomMsgLottery.fromJson({ gift: '{"id":5}', type: 1 }, { fromUser, time: 9 });
  expect(row).toMatchObject({ type: 'lotteryMsg', fromUser, time: 9, gift: { id: 5 }, prizeType: 1, giftCount: 1 });
  expect(LiveRoomMsgUserActivityResult.fromJson({ jump_uri: 'u' }).jumpUri).toBe('u');
  expect(LiveRoomMsgRecharge.fromJson({ recharge_value: 30 })).toMatchObject({ firstRecharge: 0, rechargeValue: 30 });
  expect(LiveRoomRichMsg.fromJson({ data: [{ insert: 'hi' }] })).toMatchObject({
    data: [{ insert: 'hi' }],
    showAvatar: true,
  });
});

test('A red packet holds the shares of those who got one', () => {
  const packet = LiveRoomMsgSendRedPackets.fromJson({});
  expect(packet).toMatchObject({ sendDiamondCount: 1, receivers: [] });
  packet.receivers = [PacketReceiverModel.fromJson({ lucky: 1 }, { userInfo: new UserInfo({ id: 7 }) })];
  expect(packet.receivers[0]).toMatchObject({ userInfo: { id: 7 }, receiveCount: 0, lucky: 1 });
});

test('A prompt takes an unknown relationship for none', () => {
  const relationships = [3, 9, -1, null].map((relationship) => PromptMsgCreateLive.fromJson({ relationship }));
  const { couple, undefined: none } = PromptUserRelationship;
  expect(relationships.map(({ relationship }) => relationship)).toEqual([couple, none, none, none]);
  expect(relationships[0]).toMatchObject({ type: 'createLivePromptMsg', promptTitle: '' });
});

test('A banner reads its users from the keys of one message', () => {
  const extra = {
    sender_id: 7,
    sender_name: '阿远',
    sender_gender: 2,
    recipient_id: 8,
    recipient_gender: 5,
    gift: '{"id":5}',
  };
  const sent = GlobalFloatMsgSendGift.fromJson({ ...extra, scene_value: '{"room_id":"5"}', scene_type: 0 });
  expect(sent).toMatchObject({
    type: 'sendGiftMsg',
    isPlaying: false,
    user: { uid: 7, nick: '阿远', gender: Gender.male, age: 999 },
    recipient: { uid: 8, nick: undefined, gender: Gender.unknown },
    gift: { id: 5 },
    sceneMap: { room_id: '5' },
  });
  expect(sent.user).toBeInstanceOf(UserBase);
  expect(GlobalFloatMsgSendGift.fromJson({ ...extra, gift: '' }).gift).toBeUndefined();
  expect(GlobalFloatMsgHotPushCard.fromJson({ user_id: 7 })).toMatchObject({ user: { uid: 7 }, sceneMap: undefined });
  const lovers = GlobalFloatMsgBecameLovers.fromJson({ female_user_id: 1, male_user_id: 2 });
  expect([lovers.user.gender, lovers.partner.gender]).toEqual([Gender.female, Gender.male]);
  expect(() => GlobalFloatMsgSendGift.fromJson({ sender_id: '7' })).toThrow(
    'expected an integer, found string at sender_id',
  );
});

test.each<[Json, unknown]>([
  [{}, undefined],
  [
    { bg_colors: [1, 2, 3], bg_stops: ['0', 0.5, 1] },
    { colors: [1, 2, 3], stops: [0, 0.5, 1], begin: 2, end: 8 },
  ],
  [
    { bg_colors: [1, null, 2, 3], bg_stops: [0, 0.2, 1], bg_begin: 4 },
    { colors: [1, 2, 3], stops: [0, 0.2, 1], begin: 4, end: 8 },
  ],
  [{ bg_colors: [1, 2, 3], bg_stops: [0, 1] }, undefined],
  [{ bg_colors: [1, null], bg_stops: [0, 1] }, undefined],
])('A result with %j has the background %j', (extra, background) => {
  expect(GlobalFloatMsgUserActivityResult.fromJson(extra).background).toEqual(background);
});

test('A result tells of nobody where it names no user', () => {
  const result = GlobalFloatMsgUserActivityResult.fromJson({ active_user_name: '阿远' });
  expect(result).toMatchObject({ user: { uid: 0, nick: '阿远' }, targetUser: { uid: 0, nick: '' }, iconWidth: 30 });
  expect(() => GlobalFloatMsgUserActivityResult.fromJson({ bg_stops: ['x'] })).toThrow(/at bg_stops\[0\]$/);
});

test.each([
  [{}, undefined],
  [{ onoff: null, show_white_list: ['index'] }, undefined],
  [{ onoff: 1, show_white_list: [] }, undefined],
  [{ onoff: 0, show_white_list: ['index'] }, [false, false, false]],
  [{ onoff: 1, show_white_list: ['index'] }, [false, true, false]],
])('The setting %j hides banners on "index", "chat" and "": %j', (json, hidden) => {
  const setting = MarqueeToastShowModel.fromMap(json);
  expect(setting && ['index', 'chat', ''].map((page) => setting.hidesBannersOn(page))).toEqual(hidden);
});
