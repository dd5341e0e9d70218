import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { datingAction } from '#/api/dating_action';
import * as rooms from '#/features/room/jump_to_room';
import { enterRoomOf, KnownPeople } from './known_people';

test('two friends in one room are both shown, and the room is told which way the user came', async () => {
  const room_info = { room_id: 'r', live_id: 'l', room_type: 'ROOMCHAT', owner: 9 };
  const follower_list = ['苏念', '程亦'].map((nick) => ({ nick, portrait: '', source: 1, room_info }));
  vi.spyOn(datingAction, 'getChatUserAndRoom').mockResolvedValue(new ApiResponse(0, '', { follower_list }));
  const people = new KnownPeople(10).begin();
  await vi.waitFor(() => expect(people.rows.map(({ nick }) => nick)).toEqual(['苏念', '程亦']));

  const enter = vi.spyOn(rooms, 'jumpToRoom').mockResolvedValue(true);
  const [friend] = people.rows;
  expect(friend && enterRoomOf(friend, 't')).toBe(true);
  expect(enter).toHaveBeenCalledWith(friend?.roomInfo, 'chatroom_relation', { actionToken: 't' });
  people.end();
});
