/*
 * Runs the song hall of a live room, where guests on the mic sing what viewers ask and pay for.
 * Handlers find the room with liveOf, or with ledRoomOf when the call needs a manager, and leave
 * changes to the song_requests functions. Singers also keep a song list and a gift that sets the
 * price of a song. songPayment ties gifts to the queue in two steps: it checks before payment and
 * returns the function to call after it.
 */
import { refuse } from '../refusal';
import { type Gift, giftOf } from '../world/gifts';
import { isManager } from '../world/room_order';
import { type Room, seatOf } from '../world/rooms';
import {
  countDown,
  countOf,
  dropRequest,
  endSong,
  type OwnSong,
  pay,
  pricesOf,
  requestOf,
  requestRecord,
  requestSong,
  setPrices,
  setScore,
  setSongList,
  sing,
  singersOf,
  songHallOf,
  songListOf,
  turnSongs,
} from '../world/song_requests';
import { type Answers, type Ask, always, beside, page } from './answers';
import { running } from './room/wanted_room';

const [ON, OFF] = [1, 2];
/**
 * Values of "op_type" in change_record alone. songPayment reads another "op_type", where 1 asks
 * for a new song.
 */
const [START, COMPLETE, DELETE, ADD, SCORE] = [1, 2, 3, 4, 5];
/** The gift for a song if the singer hasn't chosen one. */
const ROSE = 4;

/**
 * The room's id may come under either name, and "liveid" wins if both are filled. running takes a
 * room that may be missing and gives back a Room, so callers need no check of their own.
 */
const liveOf = ({ params, world }: Ask): Room =>
  running(world.rooms.live(params.text('liveid') || params.text('live_id')));

function ledRoomOf(ask: Ask): Room {
  const room = liveOf(ask);
  if (!isManager(room, ask.me.id)) throw refuse(403, '只有房主可以这样做');
  return room;
}

/** Asking the singers of a room for songs. */
export const liveRoomRequestMusicAnswers: Answers = {
  'GET /api/play/roomplugin': always({ list: [{ plugin_id: 'song', plugin_introduction: '给麦上嘉宾点歌' }] }),

  /** Any other "opt" only asks. */
  'POST /api/play/roomplugin': (ask) => {
    const opt = ask.params.int('opt');
    const changes = opt === ON || opt === OFF;
    // Switching needs a manager, while asking is open to others. The answer below is read after
    // turnSongs, so it tells the new state.
    const room = changes ? ledRoomOf(ask) : liveOf(ask);
    if (changes) turnSongs(ask.world, room, ask.me.id, opt === ON);
    return { plugin_id: songHallOf(room).isOn ? 'song' : '' };
  },
  'POST /api/play/roomplugin/count_down': (ask) => countDown(ask.world, ledRoomOf(ask), ask.me.id),

  'GET /api/play/roomplugin/record_list': (ask) => {
    const { singing, waiting } = songHallOf(liveOf(ask));
    const { items, hasMore } = pageOf(ask, waiting);
    const record = (request: (typeof waiting)[number]) => requestRecord(ask.world, request);
    // The total includes the song being sung, though paging covers just the waiting ones: three
    // waiting and one singing make 4.
    const total = waiting.length + (singing ? 1 : 0);
    return { total, singing: singing ? [record(singing)] : [], begin: items.map(record), json: hasMore };
  },
  'POST /api/play/roomplugin/singer_status': (ask) => singersOf(liveOf(ask)),
  'POST /api/play/roomplugin/song_count': (ask) => countOf(liveOf(ask)),

  'GET /api/play/roomplugin/record_rank': (ask) => {
    const { paid } = requestOf(liveOf(ask), ask.params.text('record_id'));
    // Pairs of user id and amount, the highest amount first. The spread makes a new array, so
    // sorting leaves the order of "paid" itself alone.
    const supporters = [...paid].sort(([, a], [, b]) => b - a);
    return pageOf(ask, supporters).items.map(([uid, song_score]) => {
      const { nick, portrait } = ask.world.people.get(uid) ?? {};
      return { song_score, record_uid: uid, record_nick: nick, record_portrait: portrait };
    });
  },

  'POST /api/play/roomplugin/change_record': (ask) => {
    const { me, params, world } = ask;
    const room = ledRoomOf(ask);
    const change = params.int('op_type');
    const id = params.text('record_id');
    // Completing passes the bare id on, and adding has no request yet, so both are settled before
    // requestOf looks one up.
    if (change === COMPLETE) return endSong(world, room, id);
    if (change === ADD) {
      const singer = singerIn(room, params.int('song_uid'));
      return requestSong(world, room, me.id, singer, params.text('song', '随便唱'));
    }
    const request = requestOf(room, id);
    if (change === START) sing(world, room, request);
    if (change === DELETE) dropRequest(world, room, request);
    if (change === SCORE) setScore(world, room, request, params.int('score'));
  },

  'POST /api/play/roomplugin/song_config': (ask) => {
    const { params, world } = ask;
    const wanted = params.text('op_type');
    // Reading prices needs no manager. Just "update" and "reset" go on to ledRoomOf and a change.
    if (wanted !== 'update' && wanted !== 'reset') return pricesOf(liveOf(ask));
    const room = ledRoomOf(ask);
    const told = { low: params.int('low_price'), mode: params.int('mode'), price: params.int('cur_price') };
    setPrices(world, room, { ...told, resets: wanted === 'reset' });
    return pricesOf(room);
  },

  'GET /api/play/roomplugin/song_list': (ask) => {
    const singer = ask.world.people.get(ask.params.int('uid'));
    const songs = singer ? songListOf(singer) : [];
    // For an unknown singer the id is undefined, so songGiftOf looks under 0. The answer then has
    // an empty song list but still names a gift.
    const gift = songGiftOf(ask, singer?.id);
    const song_gift = { gift_id: gift.id, gift_name: gift.name, gift_icon: gift.icon, gift_price: gift.price };
    return { count: songs.length, song_list: pageOf(ask, songs).items, song_gift };
  },
  'GET /api/play/roomplugin/user/song/list': (ask) => ({
    song_list: songListOf(ask.me),
    song_gift: { gift_id: songGiftOf(ask, ask.me.id).id },
  }),
  /** "opt" 1: with a new song besides. Without a list it is empty. */
  'POST /api/play/roomplugin/user/song/list': ({ me, params }) => {
    const told = Array.isArray(params.all.song_list) ? (params.all.song_list as OwnSong[]) : [];
    const { song } = params.map('new_song');
    // One above the highest id in the stored list: ids 2 and 5 give 6, and an empty list gives 1
    // thanks to the 0 in Math.max. It has to be read before setSongList replaces that list.
    const newest = Math.max(0, ...songListOf(me).map(({ song_id }) => song_id)) + 1;
    setSongList(me, params.int('opt') === 1 ? [...told, { song: String(song), song_id: newest }] : told);
  },
  'POST /api/play/roomplugin/user/song/list/gift': (ask) => {
    const { me, params, world } = ask;
    // Other values of "opt" leave the choice as it is and just read it back.
    if (params.int('opt') === 1) world.songGifts.set(me.id, Number(params.map('song_gift').gift_id));
    return { gift_id: songGiftOf(ask, me.id).id };
  },
  'POST /api/play/roomplugin/check_song': ({ params, world }) => {
    const singer = world.people.get(params.int('uid'));
    const isThere = !!singer && songListOf(singer).some(({ song_id }) => song_id === params.int('songid'));
    return { exist: isThere ? 1 : 0 };
  },

  'POST /api/gift/get/active/list': ({ me, params, world: { backpacks } }) => {
    // Leaves out gifts from the backpack that are cheaper than the asked price. One at exactly
    // that price stays.
    const held = backpacks.of(me.id).filter(({ gift }) => gift.price >= params.int('gift_price'));
    const list = held.map(({ gift, num, until }) => ({ ...gift, active_gift_num: num, gift_expire: until }));
    return beside({ bag_red_dot_status: backpacks.hasNew(me.id) ? 1 : 0 }, list);
  },
};

const pageOf = <T>({ params }: Ask, list: readonly T[]) => {
  // Turns a page number from 1 into an offset: page 2 with the default size starts at index 20.
  const size = params.int('page_size', 20);
  return page(list, (params.int('page', 1) - 1) * size, size);
};

const songGiftOf = ({ world }: Ask, uid = 0) => giftOf(world.songGifts.get(uid) ?? ROSE) as Gift;

/**
 * Gives the uid back, so a caller can check and use it in one expression. A singer has to be
 * seated when the song is asked for.
 */
function singerIn(room: Room, uid: number): number {
  if (seatOf(room, uid) === undefined) throw refuse(1202, '歌手不在麦上');
  return uid;
}

/**
 * A gift in a room can ask for a new song or pay for one in the queue. If it names none, it pays for the next song of
 * its receiver. Refuses what is impossible before the gift is paid. Once it is, the result is called with its price.
 */
export function songPayment(ask: Ask, to: readonly number[]): (diamonds: number) => void {
  const { me, params, world } = ask;
  // A gift sent without extras parses as an empty object, has no plugin_type and takes the branch
  // for plain gifts.
  const extra = JSON.parse(params.text('send_extra') || '{}');
  const place = world.rooms.live(params.text('broadcast_id'));
  if (extra.plugin_type !== 1) {
    const { isOn = false, waiting = [] } = place ? songHallOf(place) : {};
    // Chosen now, not after the payment, and by the first receiver alone. With no room, a closed
    // hall or no waiting song, the returned function does nothing and the gift goes through as
    // usual.
    const next = isOn ? waiting.find((one) => one.singer === to[0]) : undefined;
    return (diamonds) => void (place && next && pay(world, place, next, me.id, diamonds));
  }
  // From here on the sender means the song hall, so a closed one refuses the gift instead of being
  // passed over.
  const room = running(place);
  if (!songHallOf(room).isOn) throw refuse(1203, '点歌厅已关闭');
  if (extra.op_type !== 1) {
    const request = requestOf(room, String(extra.record_id));
    return (diamonds) => pay(world, room, request, me.id, diamonds);
  }
  const singer = singerIn(room, to[0] ?? 0);
  return (diamonds) => {
    // Compared when the gift has been paid: with a song gift priced 10, paying 9 adds no request
    // and paying 10 does.
    if (diamonds < songGiftOf(ask, singer).price) return; // a gift, and no more
    requestSong(world, room, me.id, singer, String(extra.song_name || '随便唱'), diamonds);
  };
}
