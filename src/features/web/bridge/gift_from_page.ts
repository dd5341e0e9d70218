import { giftAction } from '#/api/gift_action';
import { int, type Json } from '#/base/record';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { sendPrivateGiftCtrlMsg } from '#/features/chat/send_cards';
import { tellOfGift } from '#/features/gifts/give_in_room';
import { RoomAgent } from '#/features/room/room_agent';
import { isMe } from '#/model/dadavav';

/** Shows a gift that a page has sent in the user's name: in the room, or else in the chat with its receiver. */
export async function showGiftFromPage({ target_user_id, gift_id }: Json) {
  const [to, gifts] = await Promise.all([
    UserCacheManager.instance.loadUserInfo(int(0).read(target_user_id), { isOnline: 1, source: 'h5_send_gift' }),
    giftAction.doGetGiftDetailList([int(0).read(gift_id ?? 0)]),
  ]);
  const gift = gifts?.[0];
  if (!to || !gift) return;
  const room = RoomAgent.getLatestJoinRoom();
  if (room && !room.kind.isClub) {
    tellOfGift(room, to, gift);
    void room.profiles.updateRelationshipWithTargetUser(to.id);
  } else if (!isMe(to.id)) await sendPrivateGiftCtrlMsg(to, gift);
}
