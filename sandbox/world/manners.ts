/*
 * Lets sample people answer what users ask of them. Room and private control messages come in as
 * text, `read` unpacks them, and the handlers first record what concerns the room itself, then
 * react for a sample person only. Reactions wait for `THINKING`, and what was true at the request
 * may have changed by then, so each delayed step looks at the room, seats or queue again before it
 * acts. A message that can't be read gives no fields and so leads to no reaction.
 */
import { after } from './after';
import { applicantsOf, queue } from './applicants';
import { auctionOf, isLeader, ROLES, type Role, seatInAuction, seatOffersOf } from './auctions';
import { announceEntry } from './club_rooms';
import { onDateMessage } from './dates';
import { invitedOf } from './karaoke_rooms';
import { PrivateCtrl, tellUser } from './private_messages';
import { onPrivateRoomMessage } from './private_wishes';
import { Ctrl, tellRoom } from './room_messages';
import { isShutOut } from './room_order';
import { guestSeats, type Room } from './rooms';
import type { World } from './world';

const THINKING = 2500;

/** Answers to a request for the mic of a private room. */
const ANSWERS = { refused: 0, accepted: 1, received: 2 };

/** How sample people react to users: hosts let guests to the mic, and guests accept invitations. */
export class Manners {
  readonly #world: World;

  constructor(world: World) {
    this.#world = world;
  }

  /** Handles a control message that an app has sent to a room. */
  onRoomMessage(roomId: string, from: number, content: string) {
    // The default is -1 and not 0, as 0 is a request for the mic. Without a target, `asked` is
    // NaN, which equals no owner.
    const { ctrl = -1, target, role, extra } = read(content);
    const { life, rooms } = this.#world;
    const room = rooms.get(roomId);
    const asked = Number(target);
    announceEntry(this.#world, roomId, from, ctrl);
    if (room) onDateMessage(this.#world, room, from, ctrl, extra);
    if (room) onPrivateRoomMessage(this.#world, room, from, ctrl);
    // Noted before the check for users below, so an invitation of a user counts too, although only
    // sample people are then brought to the mic.
    if (room && ctrl === Ctrl.Invited && isLeader(room, from)) {
      invitedOf(room).add(asked);
      if (role) seatOffersOf(room).set(asked, role);
    }
    if (room && ctrl === Ctrl.OffTheMic && isLeader(room, from)) rooms.stepDown(room, asked);
    if (!room || life.isUser(asked)) return;
    if (ctrl === Ctrl.MicAsked && asked === room.owner) this.#letIn(room, from);
    if (ctrl === Ctrl.Invited && isLeader(room, from)) this.invite(room, asked, role);
  }

  /** Handles a request for the mic of a private room, which guests send before they enter. */
  onPrivateMessage(host: number, from: number, content: string) {
    const { ctrl, extra } = read(content);
    const room = this.#world.rooms.get(String(extra?.room_id));
    if (ctrl !== PrivateCtrl.PrivateMicAsked || room?.owner !== host || this.#world.life.isUser(host)) return;
    const answer = (code: keyof typeof ANSWERS) => {
      const about = { room_id: room.id, room_name: room.name, room_type: room.kind, live_id: room.liveId };
      // The room's own values come last and so replace fields of the same name that the guest has
      // sent.
      const told = { ...extra, ...about, response_code: ANSWERS[code], response_msg_version: 1 };
      tellUser(this.#world, from, PrivateCtrl.PrivateMicAnswered, told, host);
    };
    answer('received');
    after(THINKING, () => {
      if (room.endedAt) return;
      const gender = this.#world.people.get(from)?.gender;
      // Looked up after the wait and not reserved: another guest may still take the seat after the
      // answer.
      const isFree = guestSeats(room, gender).some((seat) => !room.seats.has(seat));
      answer(isFree ? 'accepted' : 'refused');
    });
  }

  /** Brings an invited sample person to the mic. `role`: the seat in an auction. */
  invite(room: Room, uid: number, role?: Role) {
    const { life, people, rooms } = this.#world;
    after(THINKING, () => {
      const person = people.get(uid);
      const isFree = !rooms.actors.has(uid) && !life.isUser(uid);
      // `rooms.act` has to stay last, since it puts the person on the mic and must run only when
      // all other checks have passed.
      if (!person || !isFree || room.endedAt || isShutOut(this.#world, room, uid) || !rooms.act(room, person)) return;
      if (role) seatInAuction(this.#world, room, uid, role);
    });
  }

  /** Seats an applicant in an auction or chat room, unless users lead it themselves. */
  serve(room: Room, uid: number) {
    after(THINKING, () => {
      const person = this.#world.people.get(uid);
      // The application may have been withdrawn, or a user may have come to lead, during the wait.
      if (!person || room.endedAt || !applicantsOf(room).has(uid) || this.#isLed(room)) return;
      if (room.kind === 'ROOMPLAY' && !auctionOf(room).roles.auctioneer)
        seatInAuction(this.#world, room, uid, 'auctioneer');
      else if (room.kind !== 'ROOMCHAT' || !this.#world.rooms.sit(room, person)) return;
      // Reached only by those who got a seat; in an auction that has its auctioneer, the applicant
      // stays in the queue.
      queue(this.#world, room, uid, false);
    });
  }

  /**
   * The owner counts even when absent; other leaders count only while on a seat or in the
   * audience.
   */
  #isLed(room: Room): boolean {
    const leaders = [...room.seats.values(), ...room.audience].filter((uid) => isLeader(room, uid));
    return [room.owner, ...leaders].some((uid) => this.#world.life.isUser(uid));
  }

  /**
   * Only tells the guest of a free seat, without seating them. If all are taken, nothing is sent,
   * unlike in private rooms, which refuse.
   */
  #letIn(room: Room, uid: number) {
    after(THINKING, () => {
      const gender = this.#world.people.get(uid)?.gender;
      const isFree = guestSeats(room, gender).some((seat) => !room.seats.has(seat));
      if (isFree) tellRoom(this.#world, room, Ctrl.MicGiven, { response_code: 0 }, { target: uid });
    });
  }
}

interface Said {
  ctrl?: number;
  target?: string;
  extra?: Record<string, unknown>;
  role?: Role;
}

/**
 * Unpacks three layers of JSON: the content, its `body`, and `extra` within that. A body with ctrl
 * 3 and target "7" gives these two and an empty `extra`. Unknown roles become undefined, and one
 * broken layer discards the whole message.
 */
function read(content: string): Said {
  try {
    const { ctrl, target, extra: more } = JSON.parse(JSON.parse(content).body);
    const extra = JSON.parse(more || '{}');
    return { ctrl, target, extra, role: ROLES.find((role) => role === extra.role) };
  } catch {
    return {}; // an app may send anything
  }
}
