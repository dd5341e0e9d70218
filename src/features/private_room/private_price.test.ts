import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { ztAction } from '#/api/dorv_zt_action';
import { roomAction } from '#/api/room_action';
import { openApp } from '#/base/navigation';
import * as confirm from '#/components/dialog/confirm_dialog';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { RoomMessageCtrl } from '#/control/message/messages';
import * as addFriend from '#/features/avatar/add_friend_dialog';
import { PrivateVipManager } from '#/features/private_vip/private_vip_manager';
import { showAddFriend } from '#/features/room/add_friend';
import { react } from '#/features/room/reactions';
import type { RoomController } from '#/features/room/room_controller';
import { testRoom } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { UserInfo } from '#/model/user';
import type { ImMessage } from '#/platform/im/types';
import { canPayPrivateMinute } from './private_price';

const [host, she, he] = [Gender.female, Gender.female, Gender.male].map(
  (gender, place) => new UserInfo({ id: place + 1, gender }),
) as [UserInfo, UserInfo, UserInfo];

test.each<[way: string, go: (room: RoomController) => unknown]>([
  ['he asks for it', (room) => room.convertPrivateController.handleConvertPrivateBtnTap()],
  ['she has become his close friend', (room) => showAddFriend(she, room)],
  [
    'she asks for it',
    (room) => {
      const rcMsg = { targetId: '1', senderUserId: String(she.id) } as ImMessage;
      return react(room, new RoomMessageCtrl(rcMsg, she, Kind.newRequestToConvertPrivate, '1', '{}'));
    },
  ],
])('a man with a free minute reads what the next ones in a private room cost now: %s', async (_, go) => {
  openApp({ '/': { view: () => null } }, '/');
  Dadavav.instance.currentLogonUser = he;
  const config = DorvZTConfigManager.instance;
  config.isUseNewTurnPrivate = true;
  const room = testRoom({ roomId: '1', owner: host.id, creator: host, roomType: 'LIVE' });
  room.role = 'guest';
  for (const [pos, publisher] of [host, she, he].entries()) {
    const seat = room.onLiveUsersController.onLiveItems[pos];
    if (seat) seat.onLiveUser = new LiveRoomOnLiveUser(undefined, publisher, room.roomInfo, `${pos}`);
  }
  const configs = [{ key: 'private_room_join_live_config', data: { private_room_join_live_cost: 30 } }];
  vi.spyOn(ztAction, 'doGetDynConfigByKey').mockResolvedValue(new ApiResponse(0, '', { configs }));
  vi.spyOn(roomAction, 'doGetLinkCardCount').mockResolvedValue(1);
  vi.spyOn(addFriend, 'showAddFriendDialog').mockResolvedValue(true);
  const question = vi.spyOn(confirm, 'showConfirmDialog').mockResolvedValue(false);
  await go(room);
  await vi.waitFor(() => expect(config.privateRoomJoinLiveConfig.privateRoomJoinLiveCost).toBe(30));
  for (const [{ title, content }] of question.mock.calls) expect(`${title}${content}`).toContain('后30钻');
  room.end();
});

test('whose membership pays for all his minutes waits for no price', async () => {
  Dadavav.instance.currentLogonUser = he;
  vi.spyOn(DorvZTConfigManager.instance, 'queryPrivateRoomJoinLiveConfig').mockReturnValue(new Promise(() => {}));
  vi.spyOn(PrivateVipManager.instance, 'freeMinutesWith').mockResolvedValue(3);
  vi.spyOn(roomAction, 'doGetLinkCardCount').mockResolvedValue(0);
  expect(await Promise.race([canPayPrivateMinute(host.id), new Promise((end) => setTimeout(end, 100, 'waits'))])).toBe(
    true,
  );
});
