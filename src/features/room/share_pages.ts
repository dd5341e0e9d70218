import type { Json } from '#/base/record';
import type { RoomInfo } from '#/model/room';
import type { RoomType } from '#/model/room_kind';
import { RoomScene } from '#/model/room_scene';
import { RoomAgent } from './room_agent';
import type { SharedPage } from './share_room';

/** Where people get who open what was shared of a room, and what it says to them. */
interface RoomPage extends SharedPage {
  /** The host's portrait stands beside the words, not the app's own picture. */
  hasFace: boolean;
}

const room = (title: string, about: Json, path = '/innerapp/live-room/index.html'): RoomPage => ({
  path,
  title,
  description: '找对象，上同城暖柚！同城暖柚-视频交友云相亲',
  about,
  hasFace: true,
});

const date = (info: RoomInfo) =>
  room(birthdayOr('发现了一个不错的相亲对象，快来围观呀！', info), { ...ownerOf(info), ...birthdayOf(info) });

const seven = (info: RoomInfo) => {
  const about = { ...ownerOf(info), is_seven: true, ...placeOf(info), ...birthdayOf(info), ...facesOf(info) };
  return room(birthdayOr('发现了一个不错的相亲房间，快来围观呀！', info), about);
};

const pages: { readonly [Kind in RoomType]?: (info: RoomInfo) => RoomPage } = {
  LIVE: date,
  PRIVATE: date,
  PRIVATEVOICE: date,
  SEVENROOM: seven,
  SEVENFRIEND: seven,
  ANGEL: (info) =>
    room('天使场火热进行中，快来支持你喜欢的嘉宾！', {
      ...{ ...ownerOf(info), ...placeOf(info), is_seven: true, angle_img: true },
      ...facesOf(info),
    }),
  ROOMPLAY(info) {
    const { roomId: room_id, liveId: live_id, creator } = info;
    const host = { room_name: creator?.nick, room_img: creator?.portrait };
    const about = { ...ownerOf(info), room_id, live_id, ...host };
    return room('心愿大厅火热开启中，快来为你心仪的嘉宾实现愿望吧~', about, '/innerapp/auction-room/index.html');
  },
};

/** Others have no page: they are a reason to come to the app. */
const invitation: RoomPage = {
  path: '/innerapp/invite-user/index.html#share',
  title: '你的好友给你介绍了一个相亲对象，点击查看>>',
  description: '同城暖柚-真实的视频相亲交友社区',
  about: {},
  hasFace: false,
};

export const sharedPageOf = (info: RoomInfo): RoomPage => pages[info.roomType as RoomType]?.(info) ?? invitation;

const isBirthday = ({ showFlag }: RoomInfo) => showFlag?.roomScene === RoomScene.birthday;
const birthdayOr = (title: string, info: RoomInfo) =>
  isBirthday(info) ? 'Ta正在同城暖柚庆祝生日，快来献上你的祝福吧！' : title;
const birthdayOf = (info: RoomInfo) => isBirthday(info) && { birthday: true };
const ownerOf = ({ creatorId: uid, roomType: live_type }: RoomInfo) => ({ uid, live_type });
const placeOf = ({ liveId: live_id, roomId: room_id }: RoomInfo) => ({ live_id, room_id });

/** Those on the mic, by seat. */
function facesOf({ roomId = '' }: RoomInfo): Json {
  const seats = RoomAgent.checkUserInRoom(roomId)?.getOnLiveUsers() ?? [];
  const faces = seats.map(({ pos, publisher: { nick, portrait } = {} }) =>
    pos ? { [`img_${pos}`]: portrait } : { room_img: portrait, room_name: nick },
  );
  return Object.assign({}, ...faces);
}
