import { roomAction } from '#/api/room_action';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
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
/** The server's numbers in this request. */
const FLAGS = { [birthday]: 1, [general]: 2 };
/** After this many changes in a broadcast no further birthday begins. */
const MOST = 2;

/** Asks the host, then changes the room's background and its gifts for everybody. */
export const askToChangeScene = (scene: RoomScene) => async (room: RoomController) => {
  if (await showConfirmDialog({ title: QUESTIONS[scene], confirmText: '确认' })) await changeRoomScene(room, scene);
};

async function changeRoomScene(room: RoomController, scene: RoomScene) {
  const { roomInfo, record } = room;
  if (scene === room.roomScene) return;
  if (scene === birthday && record.changeRoomSceneCount >= MOST)
    return showToastWidget('请不要频繁操作，下次开播再切换吧！');
  const { roomId = '', liveId = '' } = roomInfo;
  const changed = roomAction.doEditRoomInfo(roomId, liveId, { sceneFlag: FLAGS[scene] });
  const { errorCode } = await ShowProgressHud.during(changed);
  if (errorCode !== 0) return showToastWidget('切换失败');
  record.onChangeRoomScene(scene);
  record.addChangeRoomSceneCount();
  if (scene === birthday) trackSwitchBirthday(roomInfo);
  else trackSwitchCommon(roomInfo, record.getBirthdaySceneTimestamp());
}
