import { giftAction } from '#/api/gift_action';
import { maidianApi } from '#/api/maidian';
import { here } from '#/base/navigation';
import { Act } from '#/control/act';
import { type Present, payForPresent, reachedBy, tellWhyNotGiven } from '#/features/room/pay_in_room';
import type { RoomController } from '#/features/room/room_controller';
import { priceOf, type ScrawlModel } from '#/model/scrawl';
import type { LiveRoomMusicianSingModel } from '#/model/song_request';
import type { UserInfo } from '#/model/user';

/** One request at a time, also if the drawing changes meanwhile. */
export const payingForDrawing = new Act(payForPresent);

/** Gives a drawing to people in a room and shows it to the room, or tells the user why it failed. True if anybody got it. */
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
    origin: { type: 1, source: 0 },
    content: { giftList },
    requestElsewhere: (notes) => giftAction.sendScrawlGiftToUserInRoom(to, giftList, roomInfo, notes),
    song,
  };
  const answer = await payingForDrawing.run(present);
  if (!answer) return false;
  if (answer.errorCode === 0) maidianApi.upload('draw_gift_send', 'visit', { numble: points.length, price });
  const reached = reachedBy(answer, present);
  if (!reached.length) tellWhyNotGiven(answer, { isHere });
  for (const user of reached) {
    void room.sending.sendScrawlGift(user, points);
    void room.profiles.updateRelationshipWithTargetUser(user.id);
  }
  return reached.length > 0;
}

/** The drawing as the server wants it: how many there are of each gift. */
function giftsOf(points: readonly ScrawlModel[]) {
  const counts = new Map<number, number>();
  for (const { giftId } of points) counts.set(giftId, (counts.get(giftId) ?? 0) + 1);
  return [...counts].map(([gift_id, gift_num]) => ({ gift_id, gift_num }));
}
