import { afterEach, expect, test, vi } from 'vitest';
import { maidianApi } from '#/api/maidian';
import { roomAction } from '#/api/room_action';
import * as dialog from '#/components/dialog/confirm_dialog';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom } from '#/features/room/test_room';
import { RoomScene, ShowFlag } from '#/model/room_scene';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import * as toasts from '#/utils/toast/toast_util';
import { askToChangeScene } from './change_scene';

const { general, birthday } = RoomScene;
afterEach(async () => {
  vi.useRealTimers();
  await RoomAgent.leaveAllRoom();
});

async function hostedRoom(roomScene = general) {
  vi.useFakeTimers({ now: 1_000_000 });
  const room = await enteredRoom({ showFlag: new ShowFlag({ roomScene }) }, [], 'host');
  vi.spyOn(room.gifts.wall, 'loadGiftListData').mockResolvedValue(undefined);
  vi.spyOn(dialog, 'showConfirmDialog').mockResolvedValue(true);
  const toast = vi.spyOn(toasts, 'showToastWidget').mockImplementation(() => {});
  const told = vi.spyOn(maidianApi, 'upload').mockImplementation(() => {});
  const edit = vi.spyOn(roomAction, 'doEditRoomInfo').mockResolvedValue({ errorCode: 0 });
  return { room, toast, told, edit };
}

test('a second birthday is refused until the next broadcast; going back to normal never is', async () => {
  const { room, toast, edit } = await hostedRoom();
  await askToChangeScene(birthday)(room);
  await askToChangeScene(general)(room);
  await askToChangeScene(birthday)(room);
  expect(room.roomScene).toBe(general);
  expect(edit.mock.calls.map(([, , { sceneFlag } = {}]) => sceneFlag)).toEqual([1, 2]);
  expect(toast).toHaveBeenLastCalledWith('请不要频繁操作，下次开播再切换吧！');
});

test('the length of a birthday counts from the opening of a room that began with it', async () => {
  const { room, told } = await hostedRoom(birthday);
  vi.advanceTimersByTime(90_500);
  await askToChangeScene(general)(room);
  expect(told).toHaveBeenCalledWith(
    'switch_common',
    'click',
    expect.objectContaining({ duration_s: '90.5' }),
    undefined,
  );
});

test('a slow change of the scene shows a progress sign', async () => {
  const { room, edit } = await hostedRoom();
  edit.mockImplementation(() => new Promise((done) => setTimeout(() => done({ errorCode: 0 }), 2000)));
  void askToChangeScene(birthday)(room);
  const isAwaited = async () => {
    await vi.advanceTimersByTimeAsync(1500);
    return ShowProgressHud.isAwaited;
  };
  expect([await isAwaited(), await isAwaited()]).toEqual([true, false]);
});

test('a refused change leaves the scene as it is', async () => {
  const { room, toast, edit } = await hostedRoom();
  edit.mockResolvedValue({ errorCode: 500 });
  await askToChangeScene(birthday)(room);
  expect([room.roomScene, toast.mock.lastCall?.[0]]).toEqual([general, '切换失败']);
});
