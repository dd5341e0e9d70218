import { render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { testRoom } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { UserInfo } from '#/model/user';
import { renewalViews } from './renewal_views';

test.each([
  [20, '90s 后将下麦，续费后不限时20钻续费 >'],
  [0, '90s 后将下麦'],
])('more time on the mic is sold at a price that the server has told: %i', (cost, words) => {
  const me = new UserInfo({ id: 7 });
  Dadavav.instance.currentLogonUser = me;
  const room = testRoom({ roomId: '1', owner: 1 });
  vi.spyOn(room.cardRenewal, 'guest', 'get').mockReturnValue(new LiveRoomOnLiveUser(undefined, me, room.roomInfo, 's'));
  room.cardRenewal.remaining = 90;
  DorvZTConfigManager.instance.renewCost = cost;
  const { cardRenewal: Strip } = renewalViews;
  expect(render(<Strip room={room} />).container.textContent).toBe(words);
  Dadavav.instance.currentLogonUser = undefined;
});
