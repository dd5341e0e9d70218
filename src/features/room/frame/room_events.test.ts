import { expect, test, vi } from 'vitest';
import { RecommendResponse, recommendAction } from '#/api/recommend_action';
import type { Route } from '#/base/navigation';
import { globalFloatMsgQueue } from '#/control/message/banner_queue';
import { Dadavav } from '#/model/dadavav';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { RoomPageState } from './room_page_state';

test('the first room of a day warns of fraud, but chat rooms and calls never do', () => {
  vi.spyOn(recommendAction, 'doGetRecommendList').mockResolvedValue(new RecommendResponse());
  const user = new UserInfo({ id: 7 });
  Dadavav.instance.currentLogonUser = user;
  const bannersAfter = (roomType: string) => {
    const roomInfo = new RoomInfo({ roomId: roomType, roomType });
    new RoomPageState({ roomInfo, roomUser: { user, role: 'audience' } }, {} as Route).settled();
    return globalFloatMsgQueue.map(({ type }) => type);
  };
  expect(bannersAfter('ROOMCHAT')).toEqual([]);
  expect(bannersAfter('ROOM_COMPANY')).toEqual([]);
  expect(bannersAfter('ROOMPLAY')).toEqual(['preventFraud']);
  expect(bannersAfter('LIVE')).toEqual(['preventFraud']);
});
