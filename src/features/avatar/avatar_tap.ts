import { maidianApi } from '#/api/maidian';
import { emiter } from '#/base/events';
import type { Json } from '#/base/record';
import { jumpUtil } from '#/components/open_person';
import { openRoomOf } from '#/components/presence';
import { trackMaillistDatingCloseFriendListClick } from '#/control/track/track_social';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { Dadavav } from '#/model/dadavav';
import type { InRoomInfo, LiveInfoModel } from '#/model/live_info';
import { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';

declare module '#/base/events' {
  interface AppEvents {
    /** A profile that a tap on a portrait had opened is closed again. */
    feed_click_details: 'head';
  }
}

export interface AvatarTap {
  /** The page with the avatar. The tables below choose the statistics by it, and the source that the server is told. */
  fromPage?: string;
  /** What the page tells of the place: "position", "feed_id", "tab_key", "topic", "token", "publisher_id". */
  extraMap?: Json;
  /** Sent with the entry into a room. */
  actionToken?: string;
  /** A tap may lead into the room where the user is. */
  showOnliveStatus?: boolean;
  /** A tap always leads to the user's page. */
  jumpToUserDataPage?: boolean;
  /** What a tap does instead of all else. */
  jumpToSpecialFunc?: () => void;
  /** Called after a tap that led somewhere. */
  maidianFunc?: () => void;
}

interface Tapped extends AvatarTap {
  user: UserInfo;
}

/** Opens the room where the tapped user is, or else the profile. `show` gets the newer record of the user. */
export function handleUserAvatarTap(tapped: Tapped, show: (user: UserInfo) => void) {
  const { user, showOnliveStatus = true, jumpToUserDataPage, jumpToSpecialFunc, maidianFunc } = tapped;
  if (jumpToSpecialFunc && !jumpToUserDataPage) return jumpToSpecialFunc();
  if (!jumpToUserDataPage) report(ON_TAP, tapped);
  const leadsToRoom = !jumpToUserDataPage && showOnliveStatus;
  const room = leadsToRoom ? openRoomOf(user) : undefined;
  void (room ? enterRoom(room, tapped, show) : openUserPage(tapped, show));
  maidianFunc?.();
}

async function enterRoom(info: InRoomInfo | LiveInfoModel, tapped: Tapped, show: (user: UserInfo) => void) {
  const { user, fromPage = '', actionToken = '' } = tapped;
  if (info === user.liveinfo) report(BEFORE_LIVE_ROOM, tapped);
  report(BEFORE_ROOM, tapped);
  const { roomId, liveId, roomType } = info;
  const room = new RoomInfo({ roomId, liveId, roomType });
  await jumpToRoom(room, ROOM_SOURCES[fromPage] ?? '', { actionToken });
  if (room.isOver) {
    if (user.liveinfo) user.liveinfo.state = 0;
    show(user);
  }
  report(AFTER_ROOM, tapped);
}

async function openUserPage(tapped: Tapped, show: (user: UserInfo) => void) {
  const { user, fromPage = '' } = tapped;
  const newer = await jumpUtil.jumpToUserDataPage(user, { fromPage, enter: PAGE_SOURCES[fromPage] ?? fromPage });
  if (!newer) return;
  if (newer.id === user.id) show(newer);
  emiter.emit('feed_click_details', 'head');
  report(AFTER_USER_PAGE, tapped);
  if (fromPage === 'myFriendsPage') trackMaillistDatingCloseFriendListClick();
}

/** By `fromPage`: the way into a room and the way to a profile, as the server counts them. */
const ROOM_SOURCES: Record<string, string | undefined> = {
  dynamic_friend: 'feed',
  dynamic_mine: 'feed',
  dynamic_recommend: 'feed',
  dynamic_topic: 'feed',
  dynamic_user_detial: 'feed',
  dynamic_detail: 'feed_feature',
  user_index: 'user_data',
  live_room: 'live_room',
  acquaintance_page: 'acquaintance',
  blindgroup: 'blindgroup',
  blind_date_card: 'blind_date',
  recommend: 'recommend',
  nearby: 'nearby',
  newnearby: 'nearby',
};
const PAGE_SOURCES: Record<string, string | undefined> = {
  dynamic_recommend: 'feed',
  dynamic_friend: 'feed',
  dynamic_detail: 'feed_feature',
  news: '',
};

/** By `fromPage`: an event for the statistics, and its details. */
type Reports = Record<string, [event: string, info?: (user: UserInfo, extra: Json) => Json] | undefined>;

function report(reports: Reports, { user, fromPage = '', extraMap = {} }: Tapped) {
  const [event, info] = reports[fromPage] ?? [];
  if (event) maidianApi.upload(event, 'click', info?.(user, extraMap));
}

const MOMENT = ['feed_id', 'tab_key', 'topic', 'position', 'token', 'publisher_id'];
const moment = (target: string) => (_: UserInfo, extra: Json) => ({
  target,
  ...Object.fromEntries(MOMENT.map((key) => [key, extra[key]])),
});

const ON_TAP: Reports = {
  acquaintance_page: ['acquaintance_click_blind', ({ relationTag }) => ({ relation: relationTag })],
  notice_list: ['dynamicv2_tongzhitouxiang'],
  recommend: ['homepagev2_touxiangclick'],
};
const BEFORE_LIVE_ROOM: Reports = {
  recommend: ['homepagev2_jinfang', (_, { position }) => ({ position })],
};
const BEFORE_ROOM: Reports = {
  blindgroup: ['blindgroup_click_member', ({ id }) => ({ to_uid: id, blind: '1' })],
  blind_date_card: ['blindcard_click', () => ({ target: 'blind' })],
};
const AFTER_ROOM: Reports = {
  dynamic_recommend: ['feed_click', moment('blind')],
  my_lice_friends: ['friend_blind_click', () => ({ uid: Dadavav.instance.currentLogonUser?.id })],
};
const AFTER_USER_PAGE: Reports = {
  dynamic_recommend: ['feed_click', moment('head')],
  blindgroup: ['blindgroup_click_member', ({ id }) => ({ to_uid: id, blind: '0' })],
  blind_date_card: ['blindcard_click', () => ({ target: 'head' })],
  recommend: [
    'first_click_stranger',
    ({ id, alinestatus, distance, token }, { tab_key, position }) => ({
      uid: id,
      tab_key,
      position,
      status: alinestatus,
      region: 'info',
      distance,
      token,
    }),
  ],
  myFriendsPage: ['friend_myself_click', () => ({ position: 'head' })],
};
