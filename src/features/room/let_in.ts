import type { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import type { RoomInfo } from '#/model/room';
import { endings } from './endings';

/**
 * Has the server let the user into a room. Where no answer comes, he may be in all the same, and leaves again, unless he
 * was there before.
 */
export async function letIn(
  { roomId = '', liveId = '', creatorId }: RoomInfo,
  jumpSource: string,
  actionToken?: string,
  wasIn = () => false,
): Promise<ApiResponse> {
  await endings.takeBack(roomId, 'closeRoom', 'leaveRoom');
  const answer = await roomAction.doJoin(roomId, liveId, jumpSource, { actionToken });
  if (answer.isUnknown && !wasIn()) void endings.say('leaveRoom', [roomId, liveId, creatorId, 0, 0, 0]);
  return answer;
}
