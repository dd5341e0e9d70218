import { maidianApi } from '#/api/maidian';
import { toastNoAnswer } from '#/api/request';
import { roomAction } from '#/api/room_action';
import { RandomLiveRoomLevel, TaskAction } from '#/api/task_center_action';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { here, nav } from '#/base/navigation';
import { isTrusted } from '#/base/origin';
import { jumpUtil } from '#/components/open_person';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { LocalNotificationTracker } from '#/control/track/track_notifications';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { isAnonymous } from '#/features/match/match_controller';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { checkBeforeJumpToRoom, isUserOnLive } from '#/features/room/pre_check';
import { type JumpRandomLiveRoomFrom, jumpToRandomIntroduceNormalLiveRoom } from '#/features/room/random_room';
import { RoomAgent } from '#/features/room/room_agent';
import { RoomController } from '#/features/room/room_controller';
import { showChargeDialog } from '#/features/wallet/charge_prompts';
import { ConfigUrlTool } from '#/model/config_url_tool';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { ActionTokenUtil } from '#/utils/action_token_util';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';
import { heOrShe } from '#/utils/user_texts';
import type { Link } from './link';

declare module '#/base/events' {
  interface AppEvents {
    /** Opens a web page over the current page. `height`: in design units; 0 for the default. */
    open_web_panel: { url: string; height: number; closed?: () => void };
  }
}

/** Opens a chat. `isMatch`: the two don't know yet who the other is; links in a match's own messages don't say so. */
export async function openChat(link: Link, { isMatch = false } = {}) {
  const id = link.number('target_id');
  const known = await UserCacheManager.instance.findUserInCache(id);
  await jumpUtil.jumpToImScreenPage(known ?? new UserInfo({ id }), {
    fromPage: RoomAgent.getLatestJoinRoom() ? 'LiveRoom' : '', // opens the chat as a sheet over the room
    isMatch: isMatch || isAnonymous(id),
  });
}

/** Does nothing during a video call. */
export async function openChatUnlessCalling(link: Link) {
  const { CompanyCall } = await import('#/features/calls/call');
  if (!CompanyCall.current) await openChat(link);
}

/** Shows the incoming call without ringing again. */
export async function showCall() {
  const { lookForCall } = await import('#/features/calls/look_for_call');
  await lookForCall({ needVoice: false });
}

/** Shows the host's hot-push cards for the current room. */
export async function openHotPushCards() {
  const room = RoomAgent.getLatestJoinRoom();
  const { showHotPushCards } = await import('#/features/hot_push/hot_push_card_dialog');
  if (room?.isRegistered && room.roomInfo.liveId) void showHotPushCards(room);
}

/** Enters a room, or the room of a user. If the user isn't live, opens the user's page. */
export async function enterRoom(link: Link) {
  const { room_id: roomId, room_type: roomType, live_id: liveId } = link.query;
  if (isUserOnLive()) {
    if (roomId) await checkBeforeJumpToRoom(new RoomInfo({ roomId })); // tells why the user can't leave
    return;
  }
  const isHere = here();
  const uid = link.number('live_user_id', 0);
  const finding = uid > 0 ? roomOf(uid) : new RoomInfo({ roomId, roomType, liveId });
  const refreshing = DorvZTConfigManager.instance.refresh('live_room_scroll_turn');
  const [room] = await ShowProgressHud.during(Promise.all([finding, refreshing]));
  if (!isHere()) return;
  if (!room) return jumpUtil.jumpToUserDataPage(uid);
  if (room.roomId === undefined || room.roomType === undefined || room.liveId === undefined) return;
  const from = link.text('from', 'push');
  if (from === 'backstage')
    LocalNotificationTracker.trackBackStageClick({ room_id: room.roomId, room_type: room.roomType });
  const source = (room.kind.isKaraoke && CHAT_ROOM_SOURCES[from]) || from;
  await jumpToRoom(room, source, { actionToken: link.text('action_token') });
}

const CHAT_ROOM_SOURCES: Record<string, string | undefined> = {
  push: 'chatroom_push',
  reminder_push: 'chatroom_push',
  share: 'chatroom_share',
};

/** The room where a user is live. */
async function roomOf(uid: number): Promise<RoomInfo | undefined> {
  const live = await roomAction.doGetUserLiveInfo(uid);
  if (!live) return;
  const answer = await roomAction.doGetRoomBasicInfo(live.roomId ?? '', live.liveId ?? '');
  const room = answer.read((data) => RoomInfo.fromJson(data));
  return room?.roomId?.trim() ? room : undefined;
}

/** Enters a room that the server chooses. */
export async function enterRandomRoom(link: Link) {
  if (isUserOnLive()) return;
  const from = link.text('from');
  const level = link.number('random_level', 0);
  const isHere = here();
  const known = level in RandomLiveRoomLevel ? level : RandomLiveRoomLevel.normal;
  const matching = TaskAction.randomMatchNormalLiveRoom(known, { from });
  const room = await ShowProgressHud.during(matching);
  if (!room || !isHere()) return;
  if (!room.roomId || !room.liveId)
    return showToastWidget('暂无满足条件的房间，请稍后再试', { dismissOtherToast: true });
  await jumpToRoom(room, from, {
    showGiftWrap: link.text('show_gift_wrap') === 'true',
    giftWrapType: link.number('gift_wrap_type', 0),
    openGiftWrapDelayed: link.number('open_gift_wrap_delayed', 5000),
    selectedGiftId: link.number('select_gift_id', 0),
    actionToken: exposureRoom(room),
  });
}

const OFFERS: JumpRandomLiveRoomFrom[] = ['quick_blind', 'sign_pop', 'task_center', 'male_link_card'];

/** Takes a new user into a live room. */
export const introduceRoom = (link: Link) =>
  goToRandomRoom(link, { offers: [...OFFERS, 'male_link_card_brand_linkage'] });

export const introduceAnyRoom = (link: Link) => goToRandomRoom(link, { offers: OFFERS, isAny: true });

async function goToRandomRoom(link: Link, { offers, isAny }: { offers: JumpRandomLiveRoomFrom[]; isAny?: boolean }) {
  if (isUserOnLive()) return;
  const from = offers.find((offer) => offer === link.text('from'));
  const signDay = link.text('sign_day') ? link.number('sign_day') : 0;
  await jumpToRandomIntroduceNormalLiveRoom(from, link.text('from_page'), { signDay, isAny });
}

/** Reports to the statistics that a room was offered, and returns the token for entering it. */
function exposureRoom({ roomId, liveId }: RoomInfo): string {
  const token = ActionTokenUtil.getRoomActionToken('sign_pop');
  const about = { room_id: roomId, live_id: liveId, new_action_token: token };
  maidianApi.upload('exposure_sign_room', 'click', about);
  return token;
}

/** Invites a user to the mic of the host's room, which is in `extraMap`. False if the seat is taken. */
export async function inviteToMic(link: Link): Promise<boolean> {
  const uid = link.number('uid', 0);
  const { roomInfo } = link.extraMap;
  const room = roomInfo instanceof RoomInfo ? registry.find(RoomController, roomInfo.roomId) : undefined;
  if (!room) return true;
  const user = await ShowProgressHud.during(UserCacheManager.instance.loadUserInfo(uid));
  if (!user) {
    toastNoAnswer();
    return true;
  }
  const isMan = user.gender === Gender.male;
  if (room.onLiveUsersController.onLiveItems[isMan ? Gender.male : Gender.female]?.onLiveUser) {
    showToastWidget(`当前麦上有其他用户，一会再邀请${heOrShe(user, '她')}吧`);
    return false;
  }
  if (await room.invitations.sendInviteLiveRequestCtrlMsg(user)) showToastWidget('已发送上麦邀请');
  return true;
}

export const recharge = () => (RoomAgent.getLatestJoinRoom() ? showChargeDialog() : nav.push('/personal/diamond'));

/** Opens a web page over the room. The app's own pages get the ids of the room and the user. */
export function openPageOverRoom(link: Link) {
  const page = link.text('embed_page_url');
  if (!page) return;
  const room = RoomAgent.getLatestJoinRoom()?.roomInfo;
  if (!room) return Logger.info('current user is not in room, skip open room embed page');
  const { currentLogonUser: me, projectVersion } = Dadavav.instance;
  const about = {
    live_id: room.liveId,
    room_id: room.roomId,
    room_type: room.roomType,
    openTag: me?.nobleInfo?.noble,
    uid: me?.id,
    userLevel: me?.levelInfo?.level ?? -1,
    version: projectVersion,
  };
  const address = ConfigUrlTool.absoluteServiceUrl(page, isTrusted(page) ? about : {});
  emiter.emit('open_web_panel', { url: link.completed(address), height: link.number('height', 0) });
}
