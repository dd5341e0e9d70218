/*
 * Keeps the songs chosen in each chat room and describes a song for the apps. Whoever plays or
 * removes songs changes the lists from `songsOf`, and the helpers here read them.
 */
import { SONGS, type Song } from '../cast/songs';
import type { Person } from './person';
import { perRoom, type Room } from './rooms';
import type { World } from './world';

/** A user's turn to sing. */
export interface Turn {
  song: Song;
  uid: number;
}

/** The songs of a chat room. The first of `queue` plays now; `sung` has the latest first. */
export const songsOf = perRoom(() => ({ queue: [] as Turn[], sung: [] as Turn[] }));

/**
 * Place in `SONGS` plus 1. It compares objects, so a copied song gives 0, for which `songWith`
 * finds nothing.
 */
export const idOf = (song: Song) => SONGS.indexOf(song) + 1;
export const songWith = (id: number): Song | undefined => SONGS[id - 1];

/**
 * Counts the song that plays now, too, but not those already sung.
 */
export const hasChosen = (room: Room, uid: number, song: Song) =>
  songsOf(room).queue.some((turn) => turn.uid === uid && turn.song === song);

/**
 * Without the one that plays: 3 songs leave 2 waiting, and an empty queue gives 0, not -1.
 */
export const waitingSongs = (room: Room) => Math.max(0, songsOf(room).queue.length - 1);

/** As `me` sees it. */
export function songRecord({ people }: World, room: Room, { song, uid }: Partial<Turn> & { song: Song }, me?: Person) {
  // Without a known singer, the `sing_` fields are left out altogether.
  const singer = people.get(uid ?? 0);
  return {
    id: idOf(song),
    song_title: song.title,
    singer: song.singer,
    song_icon: `/sandbox/scene/${song.scene}_200x200.png`,
    resource_url: `/sandbox/song/${song.name}.mp4`,
    choose_status: me && hasChosen(room, me.id, song) ? 1 : 0,
    ...(singer && {
      sing_uid: singer.id,
      sing_nick: singer.nick,
      sing_portrait: singer.portrait,
      sing_gender: singer.gender,
    }),
    wait_song_count: waitingSongs(room),
  };
}
