/*
 * Sends one made-up control message from the app of whoever is logged in, either to the room he is
 * in or to a single person. The type is picked at random, and the fields get values that such
 * messages could carry, taken from the simulated world and from the app's own state. It is sent
 * without waiting, and the name of its type is given back.
 */
import { QvPrivateCtrlMessage, QvRoomCtrlMessage } from '#/control/message/contents';
import { RoomMessageCtrlType as Kind, PrivateMessageCtrlType as Private } from '#/control/message/ctrl_types';
import { send } from '#/control/message/sending';
import { RoomAgent } from '#/features/room/room_agent';
import { Dadavav } from '#/model/dadavav';
import type { Person } from '../world/person';
import type { Room } from '../world/rooms';

const pick = <T>(list: readonly T[]) => list[Math.floor(Math.random() * list.length)] as T;

/** A host may end all this. */
const ENDINGS = [Kind.closeLiveRoom, Kind.kickOutRoom, Kind.kickOffLive];
/**
 * A numeric enum lists its names beside its numbers, so the filter keeps the numbers.
 */
const TO_ROOMS = Object.values(Kind).filter((kind) => typeof kind === 'number' && !ENDINGS.includes(kind)) as Kind[];
/**
 * `companyRoomAction` stands here twice and so comes up in two of seven cases.
 */
const TO_PEOPLE = [
  ...[Private.companyRoomAction, Private.companyRoomAction, Private.inviteJoinLiveRoom, Private.inviteJoinPrivateRoom],
  ...[Private.inviteJoinPrivateVoiceRoom, Private.requestJoinPrivateRoom, Private.responseJoinPrivateRoom],
];

/** A changed app says what could be true, to the room or to one person. Gives what it was. */
export function lie({ id: uid, nick }: Person, { id: room_id, liveId: live_id, kind: room_type, owner }: Room): string {
  // Outside a room `roomId` is '', and the message below goes to a person.
  const { roomId = '', liveId } = RoomAgent.getLatestRegisterRoom()?.roomInfo ?? {};
  const me = Dadavav.instance.currentLogonUser?.id;
  const numbers = () => ({
    ...{ action_type: pick([0, 1, 2, 4, 5, 5]), response_code: pick([0, 1, -1]), mute: pick([0, 1]), be_invited: 1 },
    ...{ response_to_convert_private: pick([0, 1]), response_to_guest_request: pick([0, 1]), change_type: 0 },
  });
  const about = { carry_user_id: uid, updated_user_id: pick([uid, me]), user_id: me, target_user: { id: uid, nick } };
  if (roomId && Math.random() < 0.6) {
    const ctrl = pick(TO_ROOMS);
    const extra = JSON.stringify({ ...numbers(), ...about, live_id: liveId });
    void send(4, roomId, new QvRoomCtrlMessage({ ctrl, target: pick([roomId, `${uid}`]), extra }));
    return Kind[ctrl];
  }
  const ctrl = pick(TO_PEOPLE);
  const room = { room_id, live_id, room_type, owner: pick([me, owner]) };
  const extra = JSON.stringify({ ...numbers(), ...room, room_info: room, stream_id: 'lie', company_record_id: '' });
  void send(1, uid, new QvPrivateCtrlMessage({ ctrl, target: `${uid}`, extra }));
  return Private[ctrl];
}
