import { after } from './after';
import type { Person } from './person';
import { type Room, streamOf } from './rooms';
import type { World } from './world';

const ADMINISTRATOR = 8;
/** The kind of system message that tells a user of a penalty. */
const TOLD = 5;
/** Time for the user's app to leave by itself. */
const GOODBYE = 2000;

/** Of the app, not of a room. */
export const isAdministrator = ({ user_flag }: Person) => !!(Number(user_flag) & ADMINISTRATOR);

/** Ends a host's broadcast. */
export function cutOff(world: World, room: Room, reason: string) {
  const about = { room_id: room.id, live_id: room.liveId, user_id: room.owner, stream_id: streamOf(room, room.owner) };
  const send = (command: string, more = {}) =>
    world.streaming.sendCommand(room.id, undefined, JSON.stringify({ command, ...about, ...more }));
  send('kick_off_live', { title: '下麦', reason_msg: reason });
  after(GOODBYE, () => {
    if (room.endedAt) return;
    send('close_live_room');
    world.rooms.close(room.id);
  });
}

/** Locks an account for a while. */
export function lockOut(world: World, { id }: Person, duration: string, reason: string) {
  world.accounts.bans.set(id, { duration, reason, deduct_diamond: 500 });
  world.messages.sendSystem(id, 'QV:SystemCtrlMsg', { ctrl: TOLD, extra: { op_type: 'prohibit', op_msg: reason } });
  const room = world.rooms.with(id);
  if (room?.owner === id) cutOff(world, room, reason);
  after(GOODBYE, () => world.logOut(id));
}
