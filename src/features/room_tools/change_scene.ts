import { roomAction } from '#/api/room_action';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Act } from '#/control/act';
import { trackSwitchBirthday, trackSwitchCommon } from '#/control/track/track_tools';
import type { RoomController } from '#/features/room/room_controller';
import { RoomScene } from '#/model/room_scene';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';

const { general, birthday } = RoomScene;
const QUESTIONS = {
  [birthday]: '切换生日专场，背景将换为生日专属背景，并解锁生日礼物',
  [general]: '切换为普通场，背景将换回普通背景，并隐藏生日礼物',
};
/** What the server calls them here. */
const FLAGS = { [birthday]: 1, [general]: 2 };
/** So many changes a broadcast, after which no further birthday begins. */
const MOST = 2;

/** The host changes how the room looks to all, and which gifts there are. */
export const askToChangeScene = (scene: RoomScene) => async (room: RoomController) => {
  const isSure = await showConfirmDialog({ title: QUESTIONS[scene], confirmText: '确认' });
  if (isSure && room.isRegistered) await changing.run(room, scene);
};

const changing = new Act(async (room: RoomController, scene: RoomScene) => {
  const { roomInfo, record } = room;
  if (scene === room.roomScene) return;
  if (scene === birthday && record.changeRoomSceneCount >= MOST)
    return showToastWidget('请不要频繁操作，下次开播再切换吧！');
  const { roomId = '', liveId = '' } = roomInfo;
  const changed = roomAction.doEditRoomInfo(roomId, liveId, { sceneFlag: FLAGS[scene] });
  const { errorCode } = await ShowProgressHud.during(changed);
  if (!room.isRegistered) return;
  if (errorCode !== 0) return showToastWidget('切换失败');
  record.onChangeRoomScene(scene);
  record.addChangeRoomSceneCount();
  if (scene === birthday) trackSwitchBirthday(roomInfo);
  else trackSwitchCommon(roomInfo, record.getBirthdaySceneTimestamp());
});
