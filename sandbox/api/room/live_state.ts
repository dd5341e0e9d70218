import { refuse } from '../../refusal';
import { roomRecord } from '../../world/records';
import { type Answers, type Ask, always } from '../answers';
import { usersOf } from '../people';

/** How broadcasts are doing, and who is live. */
export const liveStateAnswers: Answers = {
  /** Whether a call room is still open. */
  'POST /api/room/heart_beat': ({ params, world }) => {
    const room = world.rooms.live(params.text('live_id'));
    if (!room || room.endedAt) throw refuse(1509, '通话已结束');
  },

  'POST /api/room/live/live_data': summary,
  'POST /api/play/live_data': (ask) => ({ ...summary(ask), ...songs(ask) }),

  'POST /api/room/live/user_state': (ask) =>
    Object.fromEntries(usersOf(ask, ask.params.ids('uid')).map(({ id, liveinfo }) => [id, liveinfo ?? { state: 0 }])),

  'GET /api/room/tips/live_room': always({
    is_show: 1,
    msg: '请引导嘉宾文明交流，违规行为会影响直播间人气',
    jump_url: '/sandbox/web/852',
  }),

  // The sound itself goes from app to app.
  'POST /api/room/link/mute_report': always(),
  'POST /api/room/link/exception_upload': always(),
};

/** Also of a room that has ended. */
function summary({ params, user, world }: Ask) {
  const room = world.rooms.live(params.text('live_id'));
  if (!room) throw refuse(1001, '直播不存在');
  const others = world.rooms.all('LIVE').filter((other) => other !== room);
  const end_time = Math.floor((room.endedAt || Date.now()) / 1000);
  const talked = world.calls.secondsIn(room);
  return {
    start_time: talked === undefined ? Math.floor(room.startedAt / 1000) : end_time - talked,
    end_time,
    audience_count: room.visitors.size,
    money: world.money.earned(room.owner, 'coin', room.startedAt),
    room_list: others.slice(0, 3).map((other) => roomRecord(world, other, user)),
  };
}

/** What a week of singing brings its host. */
function songs({ params, world }: Ask) {
  const room = world.rooms.live(params.text('live_id'));
  if (room?.game !== 'ktv') return {};
  return {
    song_times: room.visitors.size + 1,
    song_income: { song_room_income: 880, week_room_income: 5260 },
    song_time: { song_time_con: 12 },
  };
}
