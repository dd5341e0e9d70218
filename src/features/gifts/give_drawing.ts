import { giftAction } from '#/api/gift_action';
import { maidianApi } from '#/api/maidian';
import { here } from '#/base/navigation';
import { Act } from '#/control/act';
import { sendPrivateGiftCtrlMsg } from '#/features/chat/send_cards';
import { type Present, payInRoom, reachedBy, tellWhyNot } from '#/features/room/pay_in_room';
import type { RoomController } from '#/features/room/room_controller';
import { priceOf, type ScrawlModel } from '#/model/scrawl';
import type { LiveRoomMusicianSingModel } from '#/model/song_request';
import type { UserInfo } from '#/model/user';

/** One at a time: what somebody changes while a slow server is at it is no second drawing, nor is a tap as the panel goes. */
export const drawings = new Act(payInRoom);

/**
 * Gives people in a room a drawing as it is now, and lets the room see it. Where that fails, the user learns why.
 * True if somebody has got it.
 */
export async function giveDrawing(
  room: RoomController,
  to: readonly UserInfo[],
  points: readonly ScrawlModel[],
  song?: LiveRoomMusicianSingModel,
): Promise<boolean> {
  const isHere = here();
  const { roomInfo } = room;
  const giftList = giftsOf(points);
  const price = priceOf(points);
  const present: Present = {
    room,
    to,
    what: `drawing ${giftList.map(({ gift_id, gift_num }) => `${gift_num}x${gift_id}`)} to ${to.map(({ id }) => id)}`,
    price,
    origin: [1, 0],
    sent: { giftList },
    send: (notes) => giftAction.sendScrawlGiftToUserInRoom(to, giftList, roomInfo, notes),
    song,
  };
  const answer = await drawings.run(present);
  if (!answer) return false;
  if (answer.errorCode === 0) maidianApi.upload('draw_gift_send', 'visit', { numble: points.length, price });
  const reached = reachedBy(answer, present);
  if (!reached.length) tellWhyNot(answer, { isHere });
  for (const user of reached) {
    if (!room.isRegistered) {
      tellAlone(room, user, giftList);
      continue;
    }
    void room.sending.sendScrawlGift(user, points);
    void room.profiles.updateRelationshipWithTargetUser(user.id);
  }
  return reached.length > 0;
}

/** A room that he has left doesn't hear him any more, and no chat shows drawings: there it is what they are made of. */
function tellAlone({ gifts }: RoomController, to: UserInfo, given: ReturnType<typeof giftsOf>) {
  for (const { gift_id, gift_num } of given) {
    const gift = gifts.wall.scrawlGiftList.find(({ id }) => id === gift_id);
    if (gift) void sendPrivateGiftCtrlMsg(to, gift, gift_num);
  }
}

/** How many there are of each, as the server wants to know. */
function giftsOf(points: readonly ScrawlModel[]) {
  const counts = new Map<number, number>();
  for (const { giftId } of points) counts.set(giftId, (counts.get(giftId) ?? 0) + 1);
  return [...counts].map(([gift_id, gift_num]) => ({ gift_id, gift_num }));
}
