import { SystemMessageCtrlType as Kind, PrivateMessageCtrlType as PrivateKind } from '#/control/message/ctrl_types';
import { PromptUserRelationship as Relation } from '#/model/prompt_msg';
import { OFFICIAL } from '../im/sender';
import type { Gift } from './gifts';
import { tellUser } from './private_messages';
import type { Room } from './rooms';
import { wishesOf } from './wishes';
import type { World } from './world';

/** Everybody's app is in there. */
const EVERYBODY = 'system';

/** Diamonds from which on the whole app hears of it. */
const REMARKABLE = 520;

/** Tells all who have the app open. */
function tellEverybody({ messages }: World, ctrl: Kind, extra: object) {
  const uuid = crypto.randomUUID();
  messages.sendRoom(EVERYBODY, OFFICIAL.id, 'QV:SysRoomCtrlMsg', {
    ctrl,
    extra: { uuid, send_time: Date.now(), ...extra },
  });
}

/** What a banner tells of somebody, under keys that begin with his part in it. */
function partOf(world: World, part: string, uid: number) {
  const { nick, portrait, gender } = world.people.get(uid) ?? {};
  return { [`${part}_id`]: uid, [`${part}_name`]: nick, [`${part}_avatar`]: portrait, [`${part}_gender`]: gender };
}

/** Where to find somebody: in his room, or on his page. */
function sceneOf({ rooms }: World, uid: number) {
  const room = rooms.with(uid);
  const place = room && { room_id: room.id, live_id: room.liveId, room_type: room.kind, room_name: room.name };
  return { scene_type: room ? 0 : 2, scene_value: JSON.stringify(place ?? { target_user_id: uid }) };
}

export function announceGift(world: World, from: number, to: number, gift: Gift, num: number) {
  const about = { ...sceneOf(world, to), gift: JSON.stringify(gift) };
  const people = { ...partOf(world, 'sender', from), ...partOf(world, 'recipient', to) };
  if (gift.price * num >= REMARKABLE) tellEverybody(world, Kind.sendGift, { ...people, ...about });

  const wish = wishesOf(world, to).find(({ gift_id }) => gift_id === gift.id);
  if (!wish || wish.current_num < wish.expect_num || wish.current_num - num >= wish.expect_num) return;
  const two = { ...partOf(world, 'creator', to), ...partOf(world, 'finisher', from) };
  tellEverybody(world, Kind.completeWishList, { ...two, gift_icon: gift.icon, ...sceneOf(world, to) });
}

export function announceRecharge(world: World, uid: number, recharge_amount: number) {
  if (recharge_amount >= REMARKABLE)
    tellEverybody(world, Kind.recharge, { ...partOf(world, 'recharge_user', uid), recharge_amount });
}

/** Close friends of somebody learn that he has opened a room. */
export function announceRoom(world: World, room: Room) {
  const about = {
    room_id: room.id,
    live_id: room.liveId,
    room_type: room.kind,
    room_name: room.name,
    create_time: Math.floor(Date.now() / 1000),
    relationship: Relation.friend,
  };
  for (const uid of world.closeFriends.of(room.owner))
    tellUser(world, uid, PrivateKind.createLiveReminder, about, room.owner);
}
