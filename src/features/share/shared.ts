import { at, bool, type Json, record, text } from '#/base/record';
import { standingIn } from '#/features/clubs/club_facts';
import { RoomAgent } from '#/features/room/room_agent';
import type { SharedPage } from '#/features/room/share_room';
import { Dadavav, isMe } from '#/model/dadavav';
import { type Group, GroupRole } from '#/model/group';
import type { RoomInfo } from '#/model/room';
import type { RoomType } from '#/model/room_kind';

/** What a web page wants to be told about it. */
export class H5Share extends record({
  shareUrl: at('share_url', text('/www/index/index.html')),
  shareTitle: at('share_title', text('我在相亲呢，过来给我捧场呀')),
  shareDesc: at('share_desc', text('找对象，上暖柚！暖柚-视频交友云相亲')),
  /** Whether it may be shared there. */
  wxFriend: bool(false),
  wxMoment: bool(false),
}) {}

/** Something that the user shares. */
export type Shared =
  | { type: 'room'; room: RoomInfo }
  | { type: 'group'; group: Group }
  /** `data`: all that the page said, for the card in the chat. `onSent`: the page hears who has got it. */
  | { type: 'h5'; page: H5Share; data: Json; onSent: (to: { id: number; name: string; target_type: number }) => void };

/** The web page that WeChat shows of it. */
export async function pageOf(shared: Shared): Promise<SharedPage> {
  if (shared.type === 'h5') {
    const { shareDesc: description, shareTitle: title, shareUrl: path } = shared.page;
    return { path, title, description, about: {} };
  }
  return shared.type === 'room' ? pageOfRoom(shared.room) : pageOfGroup(shared.group);
}

async function pageOfGroup(group: Group): Promise<SharedPage> {
  const { gid, gname: g_name, groupDesc, portrait: picture } = group;
  const host_invited = await isGroupHost(group);
  return {
    path: '/innerapp-2021/group-share/index.html#/',
    title: '我发现了一个有趣的相亲吧，一起来聊聊吧',
    description: groupDesc || '我正在这个相亲吧畅聊，你也来参与吧！',
    about: { gid, g_name, host_invited, invited_id: Dadavav.instance.currentLogonUser?.id },
    picture,
  };
}

/** The user is the club's owner or an administrator: people whom they invite join without being approved. */
export async function isGroupHost({ gid = 0 }: Group): Promise<boolean> {
  const standing = await standingIn(gid);
  return !!standing?.isMember && standing.role > GroupRole.member;
}

function pageOfRoom(room: RoomInfo): SharedPage {
  const { creator, creatorId: uid, gameType, liveId, roomId, roomType } = room;
  const [title, path] = rooms[roomType as RoomType] ?? ['我正在唱歌聊天，你也一起来玩玩呀', '/www/index/index.html'];
  return {
    path,
    title,
    description: roomType === 'ROOMCHAT' ? '找对象，交友聊天，唱歌来暖柚' : '找对象，上暖柚！暖柚-视频交友云相亲',
    about: {
      room_type: roomType,
      room_id: roomId,
      live_id: liveId,
      game_type: gameType,
      uid,
      room_name: creator?.nick ?? '',
      room_img: creator?.portrait ?? '',
    },
    picture: creator?.portrait,
  };
}

const LIVE = '/innerapp/live-room/index.html';
const rooms: { readonly [Kind in RoomType]?: readonly [title: string, path: string] } = {
  LIVE: ['我在相亲呢，过来给我捧场呀', LIVE],
  PRIVATE: ['我正在专属相亲，过来一起聊聊', LIVE],
  SEVENROOM: ['我正在跟大家玩游戏呢，过来一起玩呀', LIVE],
  SEVENFRIEND: ['我正在跟朋友聊天，进来一起玩呗', LIVE],
  ANGEL: ['我正在竞选天使，过来捧个场呗', LIVE],
  PRIVATEVOICE: ['我正在专属聊天，过来一起聊聊', LIVE],
  ROOMPLAY: ['我正在拍卖交朋友，过来捧个场呗', '/innerapp/auction-room/index.html'],
  ROOMCHAT: ['我正在唱歌聊天，你也一起来玩玩呀', '/innerapp-2021/chat-room-share/index.html'],
};

/** The user is the owner of the wish auction that is open. */
export function isHostInvite(): boolean {
  const room = RoomAgent.getLatestJoinRoom()?.roomInfo;
  return !!room?.kind.hasAuction && isMe(room.creatorId);
}
