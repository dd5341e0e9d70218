import { beforeEach, expect, test, vi } from 'vitest';
import { giftAction } from '#/api/gift_action';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import * as cards from '#/features/chat/send_cards';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { GiftModel } from '#/model/gift';
import { UserInfo } from '#/model/user';
import { showGiftFromPage } from './gift_from_page';

const [ME, HER] = [7, 8];

beforeEach(() => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, nick: '陈默' });
  vi.spyOn(UserCacheManager.instance, 'loadUserInfo').mockImplementation(async (id = 0) => new UserInfo({ id }));
  vi.spyOn(giftAction, 'doGetGiftDetailList').mockImplementation(async ([id]) =>
    id === 5 ? [new GiftModel({ id })] : [],
  );
});

test.each([
  ['a live room', 'LIVE', HER, 5, ['room']],
  ['a club', 'CORNER', HER, 5, ['chat']],
  ['a club', 'CORNER', ME, 5, []],
  ['no room', undefined, HER, 5, ['chat']],
  ['a live room', 'LIVE', HER, 6, []],
])('what a page has given in %s (%s) to %i: gift %i', async (_where, roomType, uid, gift_id, told) => {
  const room = roomType && (await enteredRoom({ roomType }));
  vi.spyOn(RoomAgent, 'getLatestJoinRoom').mockReturnValue(room || undefined);
  const heard: string[] = [];
  vi.spyOn(cards, 'sendPrivateGiftCtrlMsg').mockImplementation(async () => void heard.push('chat') as never);
  if (room) {
    vi.spyOn(room.sending, 'sendGiftCtrlMsg').mockImplementation(async () => void heard.push('room') as never);
    vi.spyOn(room.profiles, 'updateRelationshipWithTargetUser').mockResolvedValue();
    vi.spyOn(room.effects, 'onGiftSent').mockReturnValue();
  }
  await showGiftFromPage({ target_user_id: uid, gift_id });
  expect(heard).toEqual(told);
});
