import { toastFailure } from '#/api/request';
import { userAction } from '#/api/user_action';
import type { Json } from '#/base/record';
import { showBottomPop } from '#/components/dialog/bottom_pop';
import { showModalInputDialog } from '#/components/dialog/modal_dialog';
import type { RoomInfo } from '#/model/room';
import { getTrimText } from '#/utils/common_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { RoomController } from '../room_controller';

interface Operation {
  type: string;
  name: string;
  about: (room: RoomInfo) => Json;
}

const OPERATIONS: Record<string, Operation> = {
  下麦: {
    type: 'cut_link',
    name: '下麦',
    about: ({ roomId, liveId, roomName, hostStreamId }) => ({
      ...{ room_id: roomId, live_id: liveId, room_name: roomName },
      stream_id: hostStreamId,
    }),
  },
  封禁一天: { type: 'prohibit', name: '封禁', about: () => ({ prohibit_time: '24小时' }) },
};

/** For the mentor of a room's host: takes the host off the mic, or bans the host for a day. */
export const showApprenticeSheet = ({ roomInfo }: RoomController) =>
  showBottomPop({
    tips: '徒弟管理',
    items: Object.entries(OPERATIONS).map(([title, operation]) => ({
      title,
      callback: () => void ask(roomInfo, operation),
    })),
  });

async function ask(room: RoomInfo, { type, name, about }: Operation) {
  const reason = await showModalInputDialog({ title: name, hintText: `请输入${name}原因` });
  if (reason === undefined) return;
  const tips = reason ? getTrimText(reason) : '无';
  const answer = await userAction.doSupervisorOperate(type, room.creatorId, { ...about(room), tips });
  if (answer.errorCode === 0) showToastWidget(`${name}操作成功`);
  else toastFailure(answer);
}
