import { friendAction } from '#/api/friend_action';
import { maidianApi } from '#/api/maidian';
import { toastNoAnswer } from '#/api/request';
import { here, nav } from '#/base/navigation';
import { int, type Json } from '#/base/record';
import { jumpUtil } from '#/components/open_person';
import { duvArurConfig } from '#/control/config/duvarur_config';
import { needWashWhite } from '#/control/risk_control_manager';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { sendPrivateChatTextMessage } from '#/features/chat/send';
import { greet } from '#/features/greetings/greet';
import { openPageItem } from '#/features/links/page_item';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { openOwnRoom } from '#/features/room/opening/open_own_room';
import { isUserOnLive } from '#/features/room/pre_check';
import { RoomAgent } from '#/features/room/room_agent';
import { backToRoomPage, HOME } from '#/features/room/room_pages';
import { Dadavav, isMe } from '#/model/dadavav';
import { MinePageItemModel } from '#/model/entrance';
import { GiftWallOpenType, RoomGiftWallGiftType } from '#/model/gift_wall';
import { RoomInfo } from '#/model/room';
import { getTrimText } from '#/utils/common_util';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';
import { textOf } from './text_of';
import type { WebHost } from './web_host';

let isJumpingToChat = false;

/** Opens a chat. If the two have no relation yet, the user sends a like first. */
export async function openChat(uid: number, from: string) {
  if (isJumpingToChat || needWashWhite()) return;
  if (!(uid > 0)) return showToastWidget('用户信息不存在');
  isJumpingToChat = true;
  await ShowProgressHud.during(meet(uid, from)).finally(() => {
    isJumpingToChat = false;
  });
}

async function meet(uid: number, from: string) {
  const isHere = here();
  const relation = await friendAction.doGetRelationLevel(uid);
  if (!isHere()) return;
  if (!relation) return toastNoAnswer();
  const isKnown = relation.isCloseFriend || relation.flag2 || relation.flag4 || relation.isLiked;
  const user = await UserCacheManager.instance.loadUserInfo(uid, {
    source: isKnown ? 'js_jump_to_im_private' : 'js_like',
  });
  if (!isHere()) return;
  if (!user) return toastNoAnswer();
  if (!(isKnown || (await greet(uid, { source: from }))) || !isHere()) return;
  await jumpUtil.jumpToImScreenPage(user, isKnown ? { fromPage: from } : {});
}

/**
 * Goes back to the room and opens its gift panel. The page sends the tab and the kind of receiver as numbers, but never who
 * the receiver is: on a user's card it is that user.
 */
export function openGifts({ gift_type = 0, send_show_type = 0, select_gift_id = 0 }: Json, { options }: WebHost) {
  const payload = {
    sendGiftType: int(0).read(gift_type),
    giftWallOpenType: int(0).read(send_show_type),
    selectGiftId: int(0).read(select_gift_id),
    openWithTargetUser: isMe(options.user?.id) ? undefined : options.user,
  };
  if (!(payload.sendGiftType in RoomGiftWallGiftType && payload.giftWallOpenType in GiftWallOpenType)) return;
  const room = RoomAgent.getLatestJoinRoom();
  nav.popUntil((route) => route.name === room?.kind.page || route.name === HOME);
  return room?.gifts.openBackpack(payload);
}

/** Goes back to the club's chat, or to the room over which the club's page was opened. */
export function leaveClub(_: Json, host: WebHost) {
  if (!RoomAgent.getLatestJoinRoom()) return backToRoomPage(['/corner_screen']);
  host.close();
  while (nav.current.name === '/corner/index') nav.remove(nav.current);
}

/** Opens a chat and sends a text there. */
export function sayInChat({ target_id, content, highlight_text, jump_uri }: Json) {
  const uid = Number(/^\d+$/.exec(String(target_id))?.[0]);
  if (!uid) throw new TypeError('nobody to talk to');
  void openChat(uid, '');
  const text = getTrimText(textOf(content));
  const extra = { highlight_text: textOf(highlight_text), jump_uri: textOf(jump_uri) };
  if (text) void sendPrivateChatTextMessage(text, uid, { extra });
}

export const enterRoom = ({ room_id, live_id, room_type }: Json) =>
  jumpToRoom(RoomInfo.fromJson({ room_id, live_id, room_type }), 'h5');

/** Opens the page for starting a room. Category 0 leaves the current room first, unless the user is its host or on the mic. */
export function startOwnRoom({ category_type }: Json, host: WebHost) {
  if (int(-1).read(category_type ?? -1) !== 0) {
    host.close();
    return void nav.push('/open_room');
  }
  const isOwner = isMe(RoomAgent.getLatestJoinRoom()?.roomInfo.creatorId);
  if (!isOwner && !isUserOnLive()) return openOwnRoom();
}

/** Another web page. */
export const openOther = (data: Json) => openPageItem(MinePageItemModel.fromJson(data));

/** The matchmaker's ratings. */
export function openEvaluation() {
  const { id } = Dadavav.instance.currentLogonUser ?? {};
  if (!Dadavav.instance.isMatchmaker() || !duvArurConfig.isShowMatchmakerEvaluation)
    return showToastWidget('红娘评分暂时无法查看，请联系客服');
  maidianApi.upload('appraise_me_click', 'click');
  void nav.push('/personal/matchmaker/evaluation', { from_page: 'me', host_id: id });
}
