import { secondsOf } from '../cast/songs';
import { after } from './after';
import { tellChatRoom } from './karaoke_rooms';
import { songsOf, type Turn } from './ktv_queue';
import { type Room, seatOf } from './rooms';
import type { World } from './world';

/** The countdown, and the time that a singer's app has to say that the song is over. */
const SLACK = 8;

/** Puts a song into the queue; where nobody sings, it begins. */
export function chooseSong(world: World, room: Room, turn: Turn) {
  const { queue } = songsOf(room);
  queue.push(turn);
  tellChatRoom(world, room, 'song_chosen');
  if (queue.length === 1) begin(world, room);
}

/** Ignored for a song that doesn't play, as when two users end the same one. */
export function endSong(world: World, room: Room, turn: Turn | undefined) {
  const { queue, sung } = songsOf(room);
  if (!turn || queue[0] !== turn) return;
  queue.shift();
  sung.unshift(turn);
  begin(world, room);
}

/** Skips the songs of users who have left the mic. */
function begin(world: World, room: Room) {
  const songs = songsOf(room);
  songs.queue = songs.queue.filter(({ uid }) => seatOf(room, uid) !== undefined);
  const [turn] = songs.queue;
  if (turn) after((secondsOf(turn.song) + SLACK) * 1000, () => endSong(world, room, turn));
  tellChatRoom(world, room, 'next_song');
}

/** Removes the songs of a user who has left the mic, unless it was only to change the seat. */
export function removeSongsOfAbsent(world: World, room: Room) {
  after(0, () => {
    const songs = songsOf(room);
    const isHere = ({ uid }: Turn) => seatOf(room, uid) !== undefined;
    const [turn] = songs.queue;
    if (turn && !isHere(turn)) return endSong(world, room, turn);
    const left = songs.queue.filter(isHere);
    if (left.length === songs.queue.length) return;
    songs.queue = left;
    tellChatRoom(world, room, 'song_chosen');
  });
}
