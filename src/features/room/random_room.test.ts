import { expect, test, vi } from 'vitest';
import { RandomLiveRoomLevel, TaskAction } from '#/api/task_center_action';
import { UserBlackListCacheManager } from '#/control/user/user_black_list_cache_manager';
import { RoomInfo } from '#/model/room';
import { drawRoom } from './random_room';

test('no room is drawn where the user meets somebody whom he has blocked', async () => {
  vi.spyOn(UserBlackListCacheManager.instance, 'isUnwanted').mockImplementation((uid) => uid === 5);
  const room = (owner: number, guest: number) =>
    RoomInfo.fromJson({ room_id: 'r', owner, link_user: { 2: { id: guest } } });
  const free = room(2, 3);
  const draw = vi.spyOn(TaskAction, 'randomMatchNormalLiveRoom').mockResolvedValue(room(1, 5));
  draw.mockResolvedValueOnce(room(5, 3)).mockResolvedValueOnce(room(1, 5)).mockResolvedValueOnce(free);
  expect(await drawRoom(RandomLiveRoomLevel.introduce, {})).toBe(free);
  expect(await drawRoom(RandomLiveRoomLevel.introduce, {})).toBe(null);
});
