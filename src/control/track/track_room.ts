import { getRoomActionToken } from '#/api/request';
import { Gender } from '#/model/gender';
import type { RoomInfo } from '#/model/room';
import type { RoomUserRole } from '#/model/room_user';
import { action, click, onChange, visit } from './event';

interface Answer {
  errorCode: number;
  errorMsg?: string;
}

interface OnMic {
  /** How often the user has been on the mic of this room. */
  times: number;
  /** How the user came into the room. */
  way: string;
}

export const placeOf = (room?: RoomInfo) => ({
  room_id: room?.roomId,
  live_id: room?.liveId,
  room_type: room?.roomType,
});

const actionTokenOf = (room?: RoomInfo) => getRoomActionToken(room?.roomId);

/** `online`: how many users are in the room. Also sent if the user was refused. */
export const trackJoinRoom = visit(
  'video_open_room',
  (room: RoomInfo | undefined, answer: Answer | undefined, way: string, online: number) => ({
    ...placeOf(room),
    owner_id: room?.owner,
    male_id: room?.male?.id,
    female_id: room?.female?.id,
    way,
    token: room?.token,
    num: online,
    action_token: actionTokenOf(room),
    error_code: answer?.errorCode,
    error_msg: answer?.errorMsg,
  }),
);

/** `wanted`: the user has tapped the button. Otherwise the app has asked for the mic. */
export const trackRequestJoinLive = action(
  'video_click_apply',
  (room: RoomInfo | undefined, way: string, wanted: boolean) => ({
    ...placeOf(room),
    apply_type: wanted ? 'active' : 'passive',
    token: room?.token,
    action_token: actionTokenOf(room),
    way,
  }),
);

/** `wait`: between asking for the mic and getting it, in seconds. */
export const trackJoinLive = action(
  'video_callback_successful',
  (room: RoomInfo | undefined, { times, way }: OnMic, wait: number, byCard: boolean) => ({
    ...placeOf(room),
    up_type: byCard ? 'card' : (room?.linkMoney ?? 0) > 0 ? 'pay' : 'free',
    wait_s: wait,
    way: times < 1 ? way : '',
    token: room?.token,
    action_token: actionTokenOf(room),
  }),
);

/** `wanted`: the user has left the mic, and wasn't taken off by the host or an administrator. */
export const trackOffLive = action(
  'video_callback_under',
  (room: RoomInfo | undefined, { times, way }: OnMic, seconds: number, wanted: boolean) =>
    room && {
      ...placeOf(room),
      duration_s: seconds,
      way: times <= 1 ? way : '',
      token: room.token,
      under_way: wanted ? 'active' : 'passive',
      action_token: actionTokenOf(room),
    },
);

export const trackLeaveRoom = action(
  'video_drop_room',
  (room: RoomInfo | undefined, way: string, online: number, seconds: number) => ({
    ...placeOf(room),
    owner_uid: room?.creatorId,
    duration_s: seconds,
    token: room?.token,
    num: online,
    action_token: actionTokenOf(room),
    way,
  }),
);

/** The host's muting of the user has ended, also by leaving the mic. */
export const trackMuteCancel = action(
  'mute_cancel',
  ({ creatorId, roomType, roomId, liveId }: RoomInfo, seconds: number) =>
    seconds > 0
      ? { owner_uid: creatorId, duration: seconds, room_type: roomType, room_id: roomId, live_id: liveId }
      : undefined,
);

// The card that pays for the user's time on the mic runs out.
export const trackLinkCardLimitShow = visit('linkcard_limit_show');
export const trackLinkCardLimitClick = click('linkcard_limit_click');
export const trackLinkCardRenewSuccessful = action('linkcard_renew_successful');

/** The host's reward if a new guest pays on after the card. The event of showing it is sent once for each card. */
export const TrackRenewMaidian = {
  trackRenewRewardShow: onChange((endTime: number) => endTime, visit('renew_reward_show')),
  trackRenewRewardClick: click('renew_reward_click'),
  trackRenewRewardReceive: action('renew_reward_receive'),
};

/** The button that opens a room's gifts. */
export const trackRoomGift = click('room_gift_click', ({ roomType = '', roomId = '', token = '' }: RoomInfo) => ({
  room_type: roomType,
  room_id: roomId,
  token,
}));
export const trackGiftSend = action('gift_send', (receivers: number) => ({ receiver: receivers }));

const BEAUTY: Record<string, string | undefined> = { '/open_room': 'open', '/beautyRoom': 'me', AnchorTools: 'tool' };
const GENDERS: Partial<Record<Gender, string>> = { [Gender.male]: 'male', [Gender.female]: 'female' };

/** `from`: a route's name, or "AnchorTools". */
export const trackBeautyShow = visit('beauty_show', (from: string) => ({ enter: BEAUTY[from] }));
export const trackBeautyClick = click('beauty_click', (role: RoomUserRole, gender: Gender) => ({
  role: role === 'host' ? 'owner' : role === 'guest' ? GENDERS[gender] : '',
}));
export const trackBeautyPreserve = action('beauty_preserve');

/** A user who may not open a room yet follows the link to the matchmakers' exam. */
export const trackClickExamWatch = click('hn_exam_watch');

// Red packets for those on the mic.
const inRoom = ({ roomType }: RoomInfo) => ({ room_type: roomType });
export const trackRedPacketClick = click('red_click', inRoom);
export const trackRedPacketSend = click('red_send', inRoom);
export const trackRedPacketSent = click('red_send_successful', (room: RoomInfo, diamond: string, number: string) => ({
  ...inRoom(room),
  diamond,
  number,
}));

// Stickers over the pictures of those on the mic.
export const trackStickerClick = click('sticker_click', ({ roomType = '', roomId = '', token = '' }: RoomInfo) => ({
  room_type: roomType,
  room_id: roomId,
  token,
}));
export const trackStickerChose = click('sticker_chose', ({ roomType }: RoomInfo, id: number) => ({
  room_type: roomType,
  sticker_id: String(id),
}));

/** A ready-made sentence was sent: in a "room", a "private" chat or a "group". */
export const trackChatGuideClick = click('chat_guide_click', (word: string, scene: 'room' | 'private' | 'group') => ({
  word,
  scene,
}));

export const trackRoomMessagesClick = click('room_msg_click', (room: RoomInfo) => ({
  room_type: room.roomType,
  room_id: room.roomId,
  token: room.token,
  game_type: room.gameType,
}));
