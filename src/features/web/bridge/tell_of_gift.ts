import { giftAction } from '#/api/gift_action';
import { int, type Json } from '#/base/record';
import { untilTold } from '#/control/until_told';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { sendPrivateGiftCtrlMsg } from '#/features/chat/send_cards';
import { tellOfGift as tellRoom } from '#/features/gifts/give_in_room';
import { thisLogin } from '#/features/login/this_login';
import { RoomAgent } from '#/features/room/room_agent';
import { isMe } from '#/model/dadavav';

/** A page has given something in the user's name: the room sees it, or else whoever gets it reads of it. */
export async function tellOfGift({ target_user_id, gift_id }: Json) {
  const room = RoomAgent.getLatestJoinRoom();
  const uid = int(0).read(target_user_id);
  if (!uid) return;
  const [to, gifts] = await Promise.all([
    untilTold(room ?? thisLogin(), () =>
      UserCacheManager.instance.loadUserInfo(uid, { isOnline: 1, source: 'h5_send_gift' }),
    ),
    untilTold(room ?? thisLogin(), () => giftAction.doGetGiftDetailList([int(0).read(gift_id ?? 0)])),
  ]);
  const gift = gifts?.[0];
  if (!to || !gift) return;
  if (room && !room.kind.isClub) {
    tellRoom(room, to, gift);
    void room.profiles.updateRelationshipWithTargetUser(to.id);
  } else if (!isMe(to.id)) await sendPrivateGiftCtrlMsg(to, gift);
}
