import { Controller } from '#/base/controller';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { SongModel } from '#/model/song';
import type { OffLive } from './parts/mic';
import type { Reactions } from './reactions';
import type { RoomController } from './room_controller';

/** What can wait is asked for so many milliseconds after entering: nothing holds up the pictures of those on the mic. */
export const AFTER_PICTURES = 1000;

/**
 * One concern of an open room: its state, its requests, its timers, and what it does about messages. The room holds it
 * in a field of its own, by which views and other features reach it:
 *
 *   readonly muting = this.add(RoomMuting);
 *
 * A feature is made with the room, before the user is in it, and ends with it, as do its timers and listeners. It may use
 * the other features from its first hook on, not while it is made.
 */
export abstract class RoomFeature extends Controller {
  /** What it does about control messages, by kind. Several features may react to the same one. */
  readonly reactions: Reactions = {};

  constructor(readonly room: RoomController) {
    super();
  }

  get roomInfo() {
    return this.room.roomInfo;
  }
  /** What tells this kind of room from others. */
  get kind() {
    return this.room.kind;
  }

  // Hooks. The room calls them in the order of its features; what one of them throws costs only itself.

  /** The user is in the room: streams and messages come. */
  onEntered?(): unknown;
  /** The connection was lost, and messages with it: reload what they may have changed. */
  onMessagesMissed?(): unknown;
  /** The user leaves the room: the last chance for requests. */
  onLeaving?(): unknown;
  /** The logged-in user has come to the mic. */
  onJoinLive?(): unknown;
  /** The user's turn on the mic is over. A lost connection ends it only if the user can't come back. */
  onOffLive?(): unknown;
  /** The user is back on the mic after a lost connection. */
  onBackOnMic?(): unknown;
  /** Another user has come to the mic. */
  onSeatTaken?(user: LiveRoomOnLiveUser): unknown;
  /** Another user has left the mic. */
  onSeatLeft?(user: LiveRoomOnLiveUser): unknown;

  // Chat rooms, which talk or sing.

  /** The mode has changed. */
  onGameChange?(): unknown;
  /** The next song begins, or with none the last one has ended. */
  onNextSong?(song: SongModel | undefined): unknown;
  /** A song was chosen. */
  onSongChosen?(song: SongModel | undefined): unknown;
  /** The song that plays, as the room's record tells after entering and after missed messages. */
  onSongPlaying?(song: SongModel | undefined): unknown;

  /** What a guest does here in place of leaving the mic. The first feature that gives something decides. */
  insteadOfOffLive?(why: OffLive): Promise<void> | undefined;
}

type HookOf<P> = { [K in keyof P]-?: NonNullable<P[K]> extends (...args: never[]) => unknown ? K : never }[keyof P];
/** Those that the room tells its features. */
export type Hook = Extract<HookOf<RoomFeature>, `on${string}`>;
export type HookArgs<H extends Hook> = Parameters<NonNullable<RoomFeature[H]>>;
