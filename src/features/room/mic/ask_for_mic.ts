import { Act } from '#/control/act';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { RoomController } from '../room_controller';

/** Applies for the mic, by the button or a tap on an empty seat. */
export const askForMic = new Act(
  async (room: RoomController) => {
    const { applying, kind } = room;
    const isAsked = await (kind.hasQueue
      ? applying.addJoinLiveList()
      : applying.requestJoinLive({ manual: true, positive: true }));
    if (isAsked && room.angels && room.role === 'audience') showToastWidget('申请成功，请等待房主同意哦');
  },
  { to: (room) => room },
);
