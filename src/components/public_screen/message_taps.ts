import { friendAction } from '#/api/friend_action';
import { registry } from '#/base/controller';
import { Link } from '#/control/links/link';
import { router } from '#/control/links/router';
import { RoomAgent } from '#/control/room/room_agent';
import { RoomController } from '#/control/room/room_controller';
import { roomViews } from '#/control/room/room_views';
import { Gender } from '#/model/gender';
import { ReportModel } from '#/model/report';
import type { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';
import { isTrusted } from '#/utils/config_url_tool';
import { Dadavav } from '#/utils/dadavav';
import { withQuery } from '#/utils/query';

/** What a tap on somebody does; nothing as long as there are no cards of people. */
export const toCardOf = (user: UserInfo | undefined, room: RoomInfo | undefined) =>
  roomViews.showUserCard && user && room ? () => void showUserModal(user, room) : undefined;

/** The card of somebody whose name stands in a row. A man learns there whether he is her friend. */
export async function showUserModal(user: UserInfo | undefined, room: RoomInfo) {
  if (!user || !roomViews.showUserCard) return;
  const me = Dadavav.instance.currentLogonUser;
  const isFriend = me?.gender === Gender.male && me.id !== user.id && (await friendAction.isFriend(user.id, false));
  roomViews.showUserCard(user, { room, isFriend, fromPage: 'live_room' });
}

export const canReport = () => !!roomViews.showReportCenter;

export function reportUser(user: UserInfo, { roomId = '', liveId = '', creatorId }: RoomInfo) {
  const isOnMic = !!RoomAgent.checkUserOnLiveInRoom(user.id);
  const report = { toUid: user.id, roomId, liveId, reportScene: 1, owner: creatorId, pos: isOnMic ? 1 : 0 };
  roomViews.showReportCenter?.(isOnMic ? 'on_live' : 'off_live', user, new ReportModel(report));
}

/** Leads to a part of the app or to a page of its own site, and nowhere else. */
export function openLink(uri: string | undefined, roomInfo?: RoomInfo) {
  if (!uri) return;
  const options = { extraMap: { roomInfo } };
  if (Link.parse(uri)?.scheme === 'quelvar') void router.handlePushUri(uri, options);
  else if (isTrusted(uri)) void router.handlePushUri(withQuery(WEB_PAGE, { link: uri }), options);
}

const WEB_PAGE = 'quelvar://com.tesmar.morva/web_page';

export const roomOf = ({ roomId }: RoomInfo) => registry.find(RoomController, roomId);
