import { beforeEach, expect, test, vi } from 'vitest';
import { md5Hex } from '#/base/crypto';
import type { Json } from '#/base/record';
import { settings } from '#/config/settings';
import {
  AuctionFollowModel,
  AuctionGiftInfoParamModel,
  AuctionSendGiftParam,
  AuctionSendGiftResponse,
} from './auction';
import { Dadavav } from './dadavav';
import { GiftModel } from './gift';
import { RoomInfo } from './room';
import { UserInfo } from './user';

beforeEach(() => {
  vi.spyOn(Dadavav.instance, 'getServerTimestampInSeconds').mockReturnValue(1700);
  vi.spyOn(Dadavav.instance, 'currentLogonUser', 'get').mockReturnValue(new UserInfo({ session: 'S' }));
});

test('A gift for a room tells the server of its room, receivers and time, and proves them', () => {
  const room = new RoomInfo({ roomId: '5', creator: new UserInfo({ id: 4 }) });
  const giftModel = new GiftModel({ id: 9 });
  const param = new AuctionSendGiftParam('ktv', 1, 2, room, [12, 34], { giftModel, giftNum: 3, category: 'c' });
  expect(param.query).toEqual({ game: 'ktv' });
  expect(Object.entries(param.toJson())).toEqual([
    ['broadcast_id', ''],
    ['anchor_id', 4],
    ['room_id', '5'],
    ['category', 'c'],
    ['gift_id', 9],
    ['gift_expire', 0],
    ['gift_num', 3],
    ['scene_type', 0],
    ['gift_source', 1],
    ['session', 'S'],
    ['to_user_ids', '12,34'],
    ['gift_type', 2],
    ['time_check', 1700],
    ['md5_str', md5Hex(`S12,3441700${settings.http.giftSalt}`)],
  ]);
});

test('What is not there is not sent', () => {
  const param = new AuctionSendGiftParam(undefined, 0, 0, undefined, [], { giftNum: 0, category: '', giftList: [] });
  expect(param.query).toEqual({});
  expect(Object.keys(param.toJson()).join(' ')).toBe(
    'scene_type gift_source session to_user_ids gift_type time_check md5_str',
  );
  expect(param.md5Str).toBe(md5Hex(`S01700${settings.http.giftSalt}`));
});

const list = [{ touid: 12, stat: 0 }, { touid: 34 }];
test.each<[string, unknown, number[] | undefined]>([
  ['some', { stat: 0, list }, [34, 56]],
  ['all', { stat: 1, list }, [12, 34, 56]],
  ['unknown', {}, undefined],
  ['unknown', undefined, undefined],
])('A gift reached %s of its receivers: %j', (_who, data, reached) => {
  const receivers = [12, 34, 56].map((id) => new UserInfo({ id }));
  const answer = AuctionSendGiftResponse.fromData({ errorCode: 0, data });
  expect(answer.sendGiftSuccessUser(receivers)?.map(({ id }) => id)).toEqual(reached);
  expect(answer.sendGiftSuccessUser([])).toBeUndefined();
});

test('A draw brings its gifts, a refused gift only the answer', () => {
  const data = { treasure: [{ id: 9 }, { id: 8 }] };
  const drawn = AuctionSendGiftResponse.fromData({ errorCode: 0, data });
  expect(drawn.treasure).toMatchObject([{ id: 9, price: 1 }, { id: 8 }]);
  const refused = AuctionSendGiftResponse.fromData({ errorCode: 303, data });
  expect(refused).toMatchObject({ response: { errorCode: 303 }, stat: undefined, treasure: undefined });
});

test.each([
  [-5, '0天', false],
  [59, '0天', false],
  [60, '1分', true],
  [3600, '1小时 ', true],
  [86_400, '1天 ', true],
  [90_061, '1天 1小时 1分', true],
  [2 * 86_400 + 300, '2天 5分', true],
])('%i seconds are left: %j', (expire, time, isShown) => {
  expect(AuctionFollowModel.fromJson({ expire })).toMatchObject({ lastDayTime: time, isShowLastTime: isShown });
});

test('Only an auction is asked for its gift as one', () => {
  const param = new AuctionGiftInfoParamModel({ liveId: undefined, recordId: '7', playRoomType: 'auction' });
  expect(param.toJson()).toEqual({ live_id: '', record_id: '7' });
  expect([param.query, new AuctionGiftInfoParamModel({ playRoomType: 'ktv' }).query]).toEqual([
    { game: 'auction' },
    {},
  ]);
});

test('A relation is with a man unless told otherwise, and has a key order of its own', () => {
  const relation: Json = AuctionFollowModel.fromJson({}).toJson();
  expect(relation).toMatchObject({ gender: 2, liveinfo: null, face_info: null });
  expect(Object.keys(relation).join(' ')).toBe(
    'id uid expire nick portrait state diamond online_status gender goods age liveinfo face_info relation_tag',
  );
});
