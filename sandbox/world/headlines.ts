import { SystemMessageCtrlType as Kind, PrivateMessageCtrlType as PrivateKind } from '#/control/message/ctrl_types';
import { PromptUserRelationship as Relation } from '#/model/prompt_msg';
import { OFFICIAL } from '../im/sender';
import type { Gift } from './gifts';
import { tellUser } from './private_messages';
import type { Room } from './rooms';
import { wishesOf } from './wishes';
import type { World } from './world';

/** The chat room that all apps join. */
const EVERYBODY = 'system';

/** Diamonds from which on all users see a banner. */
const REMARKABLE = 520;

/** Shows a banner to all users. */
function tellEverybody({ messages }: World, ctrl: Kind, extra: object) {
  const uuid = crypto.randomUUID();
  messages.sendRoom(EVERYBODY, OFFICIAL.id, 'QV:SysRoomCtrlMsg', {
    ctrl,
    extra: { uuid, send_time: Date.now(), ...extra },
  });
}

/** A user's fields in a banner. Their keys begin with the user's part in it. */
function partOf(world: World, part: string, uid: number) {
  const { nick, portrait, gender } = world.people.get(uid) ?? {};
  return { [`${part}_id`]: uid, [`${part}_name`]: nick, [`${part}_avatar`]: portrait, [`${part}_gender`]: gender };
}

/** Where the banner leads: to a user's room, or else to the profile. */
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

/** Tells a host's close friends of a new room. */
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
