import { useEffect, useState } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import { useRoute } from '#/base/navigation';
import { screen, w } from '#/base/screen';
import { Img } from '#/base/views/img';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { barBottom } from '#/features/room/frame/bar_place';
import type { RoomController } from '#/features/room/room_controller';
import { askedBy, showDialogWithAlphaNoSafeArea } from '#/utils/dialog_util';
import {
  getLiveRoomMoveToolBoxStatus,
  getLiveRoomToolsBoxGuideStatus,
  saveLiveRoomToolsBoxGuideStatus,
  setLiveRoomMoveToolBoxStatus,
} from '#/utils/prefs/live_room';
import { getLiveSevenRoomMusicGuideStatus } from '#/utils/prefs/other_rooms';
import type { ToolBox } from './room_box';

/** Games that have moved from the edge of rooms into the tool box. */
const MOVED = ['谁是幸运王', '甜蜜转盘', '炼金炉'];
const MOVE_GUIDE_COMES = 2000;
const MOVE_GUIDE_STAYS = 3000;
const BUBBLE_STAYS = 3000;

/** The guides to the tool box, each shown once on a phone. Returns the bubble over its button. */
export function useBoxGuide(room: RoomController, { tools, activities }: ToolBox) {
  const [, redraw] = useState(0);
  const { guideItem = '', guideText = '' } = DorvZTConfigManager.instance.liveRoomZtConfigToolsInfo ?? {};
  const titles = [...tools, ...activities].map(({ title }) => title);
  const explained = getLiveRoomToolsBoxGuideStatus();
  const hasBubble = !!guideText && !!guideItem && titles.includes(guideItem);
  const isBusy = isSongGuideDue(room);
  const hasMoved = MOVED.every((title) => titles.includes(title));
  useMoveGuide(room, hasMoved && !hasBubble && !explained.length && !isBusy);

  if (!hasBubble || explained.includes(guideItem) || isBusy) return;
  const onGone = () => {
    saveLiveRoomToolsBoxGuideStatus(guideItem);
    redraw((times) => times + 1);
  };
  return { text: guideText, ms: BUBBLE_STAYS, onGone };
}

/** The guide to song requests goes first. */
const isSongGuideDue = ({ songRequests }: RoomController) =>
  !!songRequests?.liveMusicRequestSwitch &&
  !getLiveSevenRoomMusicGuideStatus().includes('LiveRoomRequestMusicGuideInLiveRoom');

function useMoveGuide(room: RoomController, isDue: boolean) {
  const isNews = isDue && !getLiveRoomMoveToolBoxStatus();
  useEffect(() => {
    if (isNews) return room.after(MOVE_GUIDE_COMES, () => void showMoveGuide(room));
  }, [room, isNews]);
}

async function showMoveGuide(room: RoomController) {
  const show = () => showDialogWithAlphaNoSafeArea(<LiveRoomToolBoxMoveGuideTip />, 0.6);
  await askedBy(room, show, (close) => room.after(MOVE_GUIDE_STAYS, close));
  setLiveRoomMoveToolBoxStatus();
}

function LiveRoomToolBoxMoveGuideTip() {
  const route = useRoute();
  return (
    <Pressable aria-label="知道了" onPress={() => route.close()} style={s.page}>
      <Img src="images/live_room_toolbox_move_guide.png" width={232} height={118} style={s.picture} />
    </Pressable>
  );
}

const s = StyleSheet.create({
  page: { width: screen.width, height: screen.height },
  picture: { position: 'absolute', right: w(5.75), bottom: barBottom + w(5.5), backgroundColor: 'transparent' },
});
