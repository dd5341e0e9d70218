import { View } from 'react-native';
import { activityAction } from '#/api/activity_action';
import { emiter } from '#/base/events';
import { showDialog, useRoute } from '#/base/navigation';
import { int } from '#/base/record';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import {
  trackAppClose,
  trackAppCloseNo,
  trackAppCloseYes,
  trackRoomClose,
  trackRoomCloseNo,
  trackRoomCloseYes,
} from '#/control/track/track_rewards';
import { Dadavav } from '#/model/dadavav';
import type { RoomInfo } from '#/model/room';
import { within } from '#/utils/within';

/** Milliseconds to wait for the server: the camera is on until the room closes. */
const PATIENCE = 2000;

/**
 * Tells a matchmaker who leaves the app or their own room about unclaimed rewards of the day. `onLeave` runs on leaving
 * anyway. False if there are none: then the caller asks its own question.
 */
export async function showCompleteTaskDialog(onLeave: () => unknown, room?: RoomInfo): Promise<boolean> {
  if (!Dadavav.instance.isMatchmaker() || !DorvZTConfigManager.instance.rewardCenterEnable) return false;
  const answer = await within(PATIENCE, activityAction.doGetRewardCenter());
  const told = answer?.read(({ today_get, totle_reward }) => ({
    today: int(0).read(today_get ?? 0),
    total: int(0).read(totle_reward ?? 0),
  }));
  if (!told || told.today <= 0) return false;
  void showDialog(<HostCloseRoomDialog yuan={told.today} onLeave={onLeave} room={room} />);
  if (room) trackRoomClose(told.total, room);
  else trackAppClose(told.total);
  return true;
}

interface DialogProps {
  yuan: number;
  onLeave: () => unknown;
  /** Undefined when leaving the app. */
  room?: RoomInfo;
}

function HostCloseRoomDialog({ yuan, onLeave, room }: DialogProps) {
  const route = useRoute();
  const leave = () => {
    if (room) trackRoomCloseNo(room);
    else trackAppCloseNo();
    route.close();
    void onLeave();
  };
  const stay = () => {
    if (room) trackRoomCloseYes(room);
    else trackAppCloseYes();
    if (route.close() && !room) emiter.emit('jump_to_reward_tab');
  };
  return (
    <View style={s.card}>
      <Img src="images/host_close_room_dialog_bg.png" width={320} height={306} style={s.ground} />
      <Txt size={24} weight={600} color={colors.ink} style={s.title}>
        {yuan}元奖励待领取
      </Txt>
      <View style={s.buttons}>
        <JhButton guard text={room ? '忍痛离开' : '待会领取'} kind="quiet" width={134} onPressed={leave} />
        <JhButton guard text={room ? '继续开播' : '我去看看'} width={134} onPressed={stay} />
      </View>
    </View>
  );
}

const s = sheet({
  card: { width: 320, height: 306, alignItems: 'center' },
  ground: { position: 'absolute', left: 0, top: 0, backgroundColor: 'transparent' },
  title: { marginTop: 172, lineHeight: 36 },
  buttons: { marginTop: 'auto', marginBottom: 20, flexDirection: 'row', gap: 17 },
});
