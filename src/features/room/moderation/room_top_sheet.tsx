import { useEffect, useState } from 'react';
import { entriesOf, ztAction } from '#/api/dorv_zt_action';
import { toastFailure } from '#/api/request';
import { roomAction } from '#/api/room_action';
import { showSheet } from '#/base/navigation';
import { colors } from '#/base/theme';
import { BottomPop, type ButtonItem } from '#/components/dialog/bottom_pop';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { lookOf } from '#/components/kind_looks';
import type { RoomInfo } from '#/model/room';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { RoomController } from '../room_controller';

/** Pins a room to the top of its hall for a while, or ends that. */
export const showRoomTopSheet = ({ roomInfo }: RoomController) =>
  showSheet(<RoomTopWidget room={roomInfo} />, { full: true });

function RoomTopWidget({ room }: { room: RoomInfo }) {
  const [items, setItems] = useState<readonly ButtonItem[]>();
  useEffect(() => void findItems(room).then(setItems), [room]);
  return <BottomPop title="房间置顶" tips="请设置置顶的时间" items={items} />;
}

async function findItems(room: RoomInfo): Promise<ButtonItem[]> {
  const [terms, state] = await Promise.all([
    ztAction.doGetDynConfigByKey('top_room_time'),
    roomAction.doPostIsTopRoom(...idsOf(room)),
  ]);
  const isPinned = state.read(({ is_top, is_hot_room }) => is_top === 1 || is_hot_room === 1);
  if (isPinned) return [unpinItem(room)];
  const minutes = entriesOf(terms).findLast(({ data }) => Array.isArray(data))?.data;
  if (isPinned === undefined || !Array.isArray(minutes)) return [];
  return minutes.filter(Number.isInteger).map((time: number) => ({
    title: nameOf(time),
    callback(sheet) {
      sheet.close();
      void pin(room, time);
    },
  }));
}

const nameOf = (minutes: number) => (minutes < 60 ? `${minutes}分钟` : `${Math.trunc(minutes / 60)}小时`);

const idsOf = ({ liveId = '', roomId = '' }: RoomInfo) => [liveId, roomId] as const;

/** Rooms of the hall 交友 can be pinned in 相亲 as well. */
async function pin(room: RoomInfo, minutes: number) {
  const question = { title: '是否同时置顶在相亲分类中', confirmText: '同时置顶', cancelText: '暂不需要' };
  const isEverywhere = lookOf(room.roomType).hall === '交友' ? await showConfirmDialog(question) : false;
  if (isEverywhere === undefined) return;
  const answer = await roomAction.doPostTopRoom(...idsOf(room), minutes, isEverywhere ? 1 : 0);
  if (answer.errorCode !== 0) return toastFailure(answer);
  const { hall } = lookOf(room.roomType);
  showToastWidget(`当前房间已成功置顶${hall ? `在${isEverywhere ? `${hall}&相亲` : hall}页面` : ''}`);
}

const unpinItem = (room: RoomInfo): ButtonItem => ({
  title: '取消置顶',
  textStyle: { color: colors.accent },
  async callback(sheet) {
    const answer = await roomAction.doPostCancelTopRoom(...idsOf(room));
    if (answer.errorCode === 0) showToastWidget('当前房间已取消置顶');
    else toastFailure(answer);
    sheet.close();
  },
});
