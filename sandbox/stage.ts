import { actorFor } from './cast/loop';
import { sampleHost } from './cast/sample_host';
import { type Room, streamOf } from './world/rooms';
import type { World } from './world/world';

const SILENT_PICTURE = ['VOICE', 'PRIVATEVOICE', 'ROOMCHAT'];

/** Streams video for the sample people on mics, until an app logs in as them. */
export function fillStage({ people, rooms, streaming }: World) {
  const exits = new Map<number, () => void>();
  rooms.onAct = (room, seat, uid) => {
    const exit = sampleHost(streaming, {
      roomId: room.id,
      streamId: streamOf(room, uid),
      userId: String(uid),
      userName: people.get(uid)?.nick ?? '',
      face: actorFor(uid, people),
      role: seat === 0 ? 1 : 2,
      extraInfo: extraInfo(room, seat),
    });
    exits.set(uid, exit);
  };
  rooms.onRelease = (uid) => exits.get(uid)?.();
  for (const room of rooms.all()) for (const [seat, uid] of room.seats) rooms.onAct(room, seat, uid);
}

/** What a publisher's app tells the others about itself. */
const extraInfo = (room: Room, pos: number) =>
  JSON.stringify({
    pos,
    mute: 0,
    camera_status: SILENT_PICTURE.includes(room.kind) ? 1 : 0,
    publish_start_at: room.startedAt,
    use_free_ticket: false,
    repub: 0,
    cv: '',
    feature_flag: room.kind === 'LIVE' ? 7 : room.kind.startsWith('PRIVATE') ? 1 : 0,
    free_ticket_end_time: 0,
    is_newbie: false,
    action_token: '',
    is_push: 0,
  });
