import { RoomAgent } from '#/control/room/room_agent';
import { roomViews } from '#/control/room/room_views';
import { ReportModel } from '#/model/report';
import type { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';

export const canReport = () => !!roomViews.showReportCenter;

export function reportUser(user: UserInfo, { roomId = '', liveId = '', creatorId }: RoomInfo) {
  const isOnMic = !!RoomAgent.checkUserOnLiveInRoom(user.id);
  const report = { toUid: user.id, roomId, liveId, reportScene: 1, owner: creatorId, pos: isOnMic ? 1 : 0 };
  roomViews.showReportCenter?.(isOnMic ? 'on_live' : 'off_live', user, new ReportModel(report));
}
