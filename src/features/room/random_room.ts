import { RandomLiveRoomLevel, TaskAction } from '#/api/task_center_action';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';
import { jumpToRoom } from './jump_to_room';

/** Where the user wanted a room, as the server counts it. */
export type JumpRandomLiveRoomFrom =
  'quick_blind' | 'sign_pop' | 'task_center' | 'male_link_card' | 'male_link_card_brand_linkage';

interface RandomRoomOptions {
  signDay?: number;
  /** Any room will do, not only one that suits newcomers. */
  isAny?: boolean;
  /** The user sees already that a room is looked for. */
  isSeen?: boolean;
}

/** Has the server choose a live room, and enters it. `jumpSource` names the way into it. */
export async function jumpToRandomIntroduceNormalLiveRoom(
  from: JumpRandomLiveRoomFrom | undefined,
  jumpSource: string,
  { signDay = 0, isAny = false, isSeen = false }: RandomRoomOptions = {},
) {
  const level = isAny ? RandomLiveRoomLevel.randomAll : RandomLiveRoomLevel.introduce;
  const matching = TaskAction.randomMatchNormalLiveRoom(level, { ...(from && { from }), sign_day: signDay });
  const room = await (isSeen ? matching : ShowProgressHud.during(matching));
  if (!room) return; // the request has said why
  if (room.roomId && room.liveId) return jumpToRoom(room, jumpSource);
  showToastWidget('暂无满足条件的房间，请稍后再试', { dismissOtherToast: true });
}
