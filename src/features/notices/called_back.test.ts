import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { auctionAction } from '#/api/auction_action';
import { matchAction } from '#/api/match_action';
import { roomAction } from '#/api/room_action';
import { registry, wakeUp } from '#/base/controller';
import { emiter } from '#/base/events';
import { nav, openApp } from '#/base/navigation';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { PrivateMessageCtrlType, RoomMessageCtrlType } from '#/control/message/ctrl_types';
import { type PrivateMessageCtrl, RoomMessageCtrl } from '#/control/message/messages';
import { privateRoomRequests } from '#/control/message/private_room_requests';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { receiveRoomNews } from '#/features/invitation/receive';
import { react } from '#/features/room/reactions';
import { RoomAgent } from '#/features/room/room_agent';
import type { RoomController } from '#/features/room/room_controller';
import { enteredRoom, testPhone, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import type { ImMessage } from '#/platform/im/types';
import { LocalNotification } from '#/plugins/local_notification/local_notification';
import { AudioUtil } from '#/utils/audio_util';

const [ME, OTHER, HOST] = [7, 5, 1];
const other = new UserInfo({ id: OTHER, nick: '小雨', gender: 1 });
/** In the phone's bar, by whom they are about. */
const notices = new Set<unknown>();
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

beforeEach(() => {
  vi.useFakeTimers();
  openApp({ '/index': { view: () => null }, '/match_page': { view: () => null } }, '/index');
  testPhone();
  testServices();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, gender: 2, session: 's' });
  vi.spyOn(LocalNotification, 'sendNotificationWithMain').mockImplementation(({ uid }) => void notices.add(uid));
  vi.spyOn(LocalNotification, 'cancelNotificationAbout').mockImplementation((uid) => void notices.delete(uid));
  vi.spyOn(AudioUtil, 'playJoinLiveRequestSFX').mockReturnValue(undefined);
  vi.spyOn(UserCacheManager.instance, 'loadUserInfo').mockResolvedValue(other);
  vi.spyOn(DorvZTConfigManager.instance, 'queryPrivateRoomJoinLiveConfig').mockResolvedValue(undefined);
  vi.spyOn(roomAction, 'doGetLinkCardCount').mockResolvedValue(0);
  for (const step of ['doStartMatch', 'doConfirmMatch'] as const)
    vi.spyOn(matchAction, step).mockResolvedValue(new ApiResponse(0, '', {}));
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  registry.clear();
  notices.clear();
  Dadavav.instance.currentLogonUser = undefined;
  Dadavav.instance.appLifecycleState = 'resumed';
});

/** She asks for the mic where the server keeps who waits for it. */
async function queueFor({ newRequestJoinLiveUsersController: queue }: RoomController) {
  await pass(5);
  const list = new ApiResponse(0, '', { list: [{ id: OTHER }] });
  vi.spyOn(roomAction, 'getRoomRequestJoinLiveList').mockResolvedValue(list);
  void queue.addUser(other);
  return () => queue.requestUsers.length;
}

/** Gives how many questions and news he sees. */
const waits: Record<string, () => Promise<() => number>> = {
  async 'whether he comes to the mic'() {
    const room = await enteredRoom({ owner: OTHER });
    void react(room, new RoomMessageCtrl({} as ImMessage, other, RoomMessageCtrlType.inviteJoinLive, `${ME}`, '{}'));
    return () => Number(room.invitations.isInviteJoinLiveDialogShowing);
  },

  async 'whether she lets him come to her mic'() {
    const room = await enteredRoom({ owner: ME }, [], 'host');
    room.applying.handleHostReceiveJoinLiveRequest(other, false);
    return () => room.requestJoinLiveUsersController.requestUsers.length;
  },

  async 'whether he lets her come to the mic of his chat room'() {
    return queueFor(await enteredRoom({ owner: ME, roomType: 'ROOMCHAT' }, [], 'host'));
  },

  async 'whether he lets her come to the wish seat of the auction that he leads'() {
    const host = { id: ME };
    const auction = new ApiResponse(0, '', { role: { host, host_list: [host] } });
    vi.spyOn(auctionAction, 'doGetAuctionInfo').mockResolvedValue(auction);
    return queueFor(await enteredRoom({ owner: HOST, roomType: 'ROOMPLAY' }));
  },

  async 'whether he still wants to come to the private room for which he has asked'() {
    privateRoomRequests.add('r', OTHER, 'PRIVATE');
    const extra = { room_id: 'r', live_id: 'l', room_type: 'PRIVATE', response_to_guest_request: 1 };
    void receiveRoomNews({
      ...{ sender: other, extra: JSON.stringify(extra), rcMsg: { senderUserId: `${OTHER}` } },
      ctrlType: PrivateMessageCtrlType.inviteJoinPrivateRoom,
    } as PrivateMessageCtrl);
    return () => nav.stack.length - 1;
  },
};

test.each(Object.keys(waits))(
  'somebody who looks at something else is called back where others wait: %s',
  async (what) => {
    Dadavav.instance.appLifecycleState = 'paused';
    const seen = await waits[what]?.();
    await pass(60);
    expect(notices).toEqual(new Set([OTHER]));
    Dadavav.instance.appLifecycleState = 'resumed';
    wakeUp();
    emiter.emit('app_lifecycle_resumed');
    await pass(1);
    expect([notices.size, seen?.()]).toEqual([0, 1]);
  },
);

test('nobody is called back to somebody who has taken his request for the mic back', async () => {
  Dadavav.instance.appLifecycleState = 'paused';
  const room = await enteredRoom({ owner: ME }, [], 'host');
  room.applying.handleHostReceiveJoinLiveRequest(other, false);
  expect(notices.size).toBe(1);
  room.requestJoinLiveUsersController.removeUserById(OTHER);
  expect(notices.size).toBe(0);
});
