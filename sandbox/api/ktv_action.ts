/*
 * Answers the song calls of KTV rooms: browsing the catalogue, choosing a song and skipping to the
 * next. Catalogue songs and queued turns both pass through records, so the app gets one shape for
 * either. Changes go through chooseSong and endSong, after the checks here have passed.
 */
import { SONGS } from '../cast/songs';
import { refuse } from '../refusal';
import { chooseSong, endSong } from '../world/ktv';
import { hasChosen, idOf, songRecord, songsOf, songWith, type Turn, waitingSongs } from '../world/ktv_queue';
import { isManager } from '../world/room_order';
import { seatOf } from '../world/rooms';
import { type Answers, type Ask, page } from './answers';
import { roomOf } from './room/wanted_room';

/** Songs of chat rooms in the KTV mode. */
export const ktvAnswers: Answers = {
  'POST /api/play/ktv/recommend_song_list': (ask) => {
    const size = ask.params.int('size', 20);
    // Pages count from 1: page 3 of size 20 starts at index 40.
    const { items, hasMore } = page(SONGS, (ask.params.int('page', 1) - 1) * size, size);
    return { song_list: records(ask, items.map(toTurn)), hasmore: hasMore === 1 };
  },

  'POST /api/play/ktv/wait_song_list': (ask) => records(ask, songsOf(roomOf(ask)).queue),
  'POST /api/play/ktv/sung_list': (ask) => records(ask, songsOf(roomOf(ask)).sung),

  'POST /api/play/ktv/search_song_list': (ask) => {
    const keyword = ask.params.text('keyword').trim();
    // An empty keyword matches the whole catalogue, since every string includes the empty one.
    return records(ask, SONGS.filter(({ title, singer }) => `${title} ${singer}`.includes(keyword)).map(toTurn));
  },

  'POST /api/play/ktv/choose_song': (ask) => {
    const { me, params, world } = ask;
    const room = roomOf(ask);
    const song = songWith(params.int('song_id'));
    if (room.game !== 'ktv') throw refuse(1401, '房间已不在KTV模式');
    if (!song) throw refuse(1402, '这首歌已下架');
    if (seatOf(room, me.id) === undefined) throw refuse(1403, '上麦才能点歌哦');
    if (hasChosen(room, me.id, song)) throw refuse(1404, '你已点过这首歌了哦～');
    chooseSong(world, room, { song, uid: me.id });
    // Reports at least 1, even where waitingSongs counts 0 after the choice.
    return { wait_song_total: Math.max(1, waitingSongs(room)) };
  },

  'POST /api/play/ktv/next_song': (ask) => {
    const { me, params, world } = ask;
    const room = roomOf(ask);
    const uid = params.int('sing_uid');
    if (uid !== me.id && !isManager(room, me.id)) throw refuse(403, '只有演唱者和管理员可以切歌');
    const [turn] = songsOf(room).queue;
    // Ends the front turn just when both singer and song match. A late or repeated tap names a
    // song that is no longer in front, and so can't skip the one after it.
    if (turn?.uid === uid && idOf(turn.song) === params.int('song_id')) endSong(world, room, turn);
  },
};

/**
 * A catalogue song has no singer yet, so everything of a turn but the song may be absent.
 */
type Listed = Partial<Turn> & Pick<Turn, 'song'>;
const toTurn = (song: Turn['song']): Listed => ({ song });

const records = (ask: Ask, turns: Listed[]) => turns.map((turn) => songRecord(ask.world, roomOf(ask), turn, ask.me));
