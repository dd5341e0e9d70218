import { nav } from '#/base/navigation';
import { RoomAgent } from '#/features/room/room_agent';
import { roomViews } from '#/features/room/shown_later';
import { ReportModel } from '#/model/report';
import type { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';
import type { UserCard } from './user_card';

export function reportUser(user: UserInfo, { roomId = '', liveId = '', creatorId }: RoomInfo) {
  const isOnMic = !!RoomAgent.checkUserOnLiveInRoom(user.id);
  const report = { toUid: user.id, roomId, liveId, reportScene: 1, owner: creatorId, pos: isOnMic ? 1 : 0 };
  void roomViews.showReportCenter(isOnMic ? 'on_live' : 'off_live', user, new ReportModel(report));
}

/** Outside a room the centre takes the place of the card. */
export function reportFromCard({ groupId, groupOwnerId: groupOwner, roomInfo, route, userInfo }: UserCard) {
  if (roomInfo) return reportUser(userInfo, roomInfo);
  const isOfGroup = groupId > 0 && groupOwner > 0;
  const report_model = new ReportModel({
    toUid: userInfo.id,
    ...(isOfGroup && { reportScene: 3, groupId, groupOwner }),
  });
  const scenes = isOfGroup ? 'group' : '';
  void nav.replace(route, '/report/report_center', { scenes, user_info: userInfo, report_model });
}
