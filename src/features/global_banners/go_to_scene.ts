import { groupAction } from '#/api/group_action';
import { Logger } from '#/base/logger';
import { whileHere } from '#/base/navigation';
import type { Json } from '#/base/record';
import { jumpUtil } from '#/components/open_person';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { Group } from '#/model/group';
import { RoomInfo } from '#/model/room';
import { attempt } from '#/utils/attempt';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';

/** The place that a banner tells of. */
export interface Scene {
  /** 0 a room, 1 a club, 2 a user's page. */
  sceneType?: number;
  /** The server's parameters of that place. */
  sceneMap?: Json;
}

/** How to get there, by `sceneType`. */
const ways: readonly ((about: Json) => unknown)[] = [
  ({ room_id, live_id, room_type, room_name }) => {
    Logger.info('on goto room btn click');
    return jumpToRoom(RoomInfo.fromJson({ room_id, live_id, room_type, room_name }), 'marquee');
  },
  async ({ group_id: id }) => {
    if (!/^\d+$/.test(String(id))) return;
    const answer = await whileHere(ShowProgressHud.during(groupAction.doGetGroupInfo(Number(id))));
    if (!answer) return;
    const { errorCode, errorMsg = '' } = answer;
    if (errorCode !== 0) return showToastWidget(`跳转群详情页失败：${errorMsg}，错误码：${errorCode}`);
    const group = answer.read((data) => Group.fromJson(data));
    if (group) jumpUtil.jumpToGroupDetailPage(group);
  },
  ({ target_user_id: uid }) => jumpUtil.jumpToUserDataPage(Number(uid)),
];

export const hasWay = ({ sceneType = -1, sceneMap }: Scene) => !!sceneMap && sceneType in ways;

export function goToScene({ sceneType = -1, sceneMap }: Scene) {
  if (sceneMap) void attempt('go to scene', () => ways[sceneType]?.(sceneMap));
}
