import { ApiResponse } from '#/api/api_common';
import { type AuctionRole, auctionAction } from '#/api/auction_action';
import { sources } from '#/api/fetcher';
import { matchAction } from '#/api/match_action';
import { getRoomActionToken } from '#/api/request';
import { ROOM_IS_GONE, roomAction } from '#/api/room_action';
import { isInGroup } from '#/api/user/standing';
import { userAction } from '#/api/user_action';
import { Logger } from '#/base/logger';
import { isMap } from '#/base/record';
import { doCallAction } from '#/features/calls/call_action';
import { Dadavav } from '#/model/dadavav';
import { onOnline } from '#/platform/device/on_online';
import { getEndings, setEndings } from '#/utils/prefs/live_room';
import { userId } from '#/utils/prefs/pref';
import { Turns } from '#/utils/turns';
import { within } from '#/utils/within';

/** What can end, and how the server is told. It begins with what names it, as a room's id, and is kept as JSON. */
const ways = {
  closeRoom: (roomId: string, liveId: string, owner: number | undefined, forceCloseByCheck: number) =>
    roomAction.doCloseRoom(roomId, liveId, owner, forceCloseByCheck),

  async leaveRoom(roomId: string, liveId: string, owner: number, stay: number, linkTime: number, sawOpposite: number) {
    const groups = await within(PATIENCE, userAction.doCheckUserInGroup(owner));
    const inGroup = groups && isInGroup(groups) ? 1 : 0;
    return roomAction.doLeaveRoom(roomId, liveId, linkTime, owner, stay, inGroup, sawOpposite);
  },

  leaveMic: (roomId: string, liveId: string, streamId: string) => roomAction.doEndLink(roomId, liveId, streamId),
  /** A seat of a wish auction. */
  leavePart: (_roomId: string, liveId: string, uid: number, role: AuctionRole, pos: number) =>
    auctionAction.doUpdateRole('auction', 'del', uid, liveId, role, { pos }),
  /** Of a call that has no room yet. */
  endCall: (_call: string, ...about: Parameters<typeof doCallAction>) => doCallAction(...about),
  leaveQueue: (_roomId: string, liveId: string) => roomAction.doBehavior('del', liveId, FOR_ONESELF),

  leaveMatchPool: (_pool: string) => matchAction.doPopPool(),
  endMatch: (_match: string, uid: number) => matchAction.doCancleMatch(uid),
};

/** Whatever the server answers: it knows of it. */
const heard: readonly Way[] = ['endCall', 'leaveMatchPool', 'endMatch'];

type Way = keyof typeof ways;

interface Ending {
  way: Way;
  about: [roomId: string, ...unknown[]];
  /** Proves that the user was in the room, which the app may have forgotten by then. */
  token: string;
  refusals?: number;
}

const FOR_ONESELF = 1;
/** For what is only of use to the statistics. */
const PATIENCE = 2000;
const [SHORTEST, LONGEST] = [1000, 60_000];
/** While no answer comes: somebody may go on paying for a seat that he has left. */
const LONGEST_SILENCE = 10_000;
/** Somebody who is told the same so often means it. */
const MOST_REFUSALS = 10;

/**
 * What ends something is said until the server has it, or a room stays live without its host and a seat taken by nobody.
 * It outlasts a lost network and a restart of the app, keeps its order, and waits for its user where he has logged out.
 *
 *   void endings.say('leaveMic', [roomId, liveId, streamId]);
 *   await endings.takeBack(roomId, 'leaveMic');            // he is about to sit there again
 *
 * Another thing that ends is another line in `ways`.
 */
export class Endings {
  /** By user. Storage may be full. */
  readonly #owed = new Map<number, readonly Ending[]>();
  readonly #turns = new Turns<string>();
  readonly #answers = new WeakMap<Ending, ApiResponse>();
  #pause = SHORTEST;
  #callOff?: () => void;

  /**
   * Ends after the first try, whatever came of it, with the server's answer, if there was one. `uid`: whose word it is,
   * where he may have logged out meanwhile.
   */
  async say<W extends Way>(way: W, about: Parameters<(typeof ways)[W]>, uid = userId()) {
    const ending = this.note(way, about, uid);
    await this.tell(about[0]);
    return ending && this.#answers.get(ending);
  }

  /** For what is to be said in a moment, should the app end before. */
  note<W extends Way>(way: W, about: Parameters<(typeof ways)[W]>, uid = userId()) {
    if (!uid) return;
    const ending: Ending = { way, about, token: getRoomActionToken(about[0]) };
    this.#keep([...this.#of(uid), ending], uid);
    return ending;
  }

  /** Says what the server doesn't know yet about a room. */
  tell(roomId: string): Promise<void> {
    return this.#turns.take(roomId, async () => {
      const user = Dadavav.instance.currentLogonUser;
      for (const ending of this.#of().filter(({ about }) => about[0] === roomId)) {
        if (!Dadavav.instance.isStill(user)) return;
        if (!this.#of().includes(ending)) continue; // taken back
        const answer = await speak(ending);
        this.#answers.set(ending, answer);
        if (!Dadavav.instance.isStill(user)) return;
        if (isFinal(ending, answer)) this.#keep(this.#of().filter((other) => other !== ending));
        else this.#repeat(answer.isUnknown ? LONGEST_SILENCE : LONGEST);
        if (answer.isUnknown) return; // the next thing mustn't overtake it
      }
    });
  }

  /** Says what it doesn't know yet about any room: when somebody has logged in, and when there may be a network again. */
  readonly tellAll = async () => {
    this.#callOff?.();
    await Promise.all([...new Set(this.#of().map(({ about }) => about[0]))].map((roomId) => this.tell(roomId)));
  };

  /** What he has ended begins again. Waits for what is being said just now, so that it can't end that, too. */
  async takeBack(roomId = '', ...taken: Way[]) {
    const rest = this.#of().filter(({ way, about }) => about[0] !== roomId || !taken.includes(way));
    if (rest.length < this.#of().length) this.#keep(rest);
    await this.#turns.take(roomId, async () => {});
  }

  /** The server doesn't know yet that the user has ended it. */
  isOwed(roomId = '', way: Way): boolean {
    return this.#of().some((ending) => ending.way === way && ending.about[0] === roomId);
  }

  tokenOf(roomId: string): string | undefined {
    return this.#of().find(({ about }) => about[0] === roomId)?.token;
  }

  #of(uid = userId() ?? 0): readonly Ending[] {
    const owed = this.#owed.get(uid) ?? getEndings(uid).filter(isEnding);
    this.#owed.set(uid, owed);
    return owed;
  }

  #keep(owed: readonly Ending[], uid = userId() ?? 0) {
    this.#owed.set(uid, owed);
    setEndings(uid, owed);
    if (owed.length) return;
    this.#callOff?.();
    this.#pause = SHORTEST;
  }

  #repeat(longest: number) {
    if (this.#callOff) return;
    const timer = setTimeout(this.tellAll, Math.min(this.#pause, longest));
    const endListening = onOnline(() => this.tellAll());
    this.#pause = Math.min(2 * this.#pause, LONGEST);
    this.#callOff = () => {
      clearTimeout(timer);
      endListening();
      this.#callOff = undefined;
    };
  }
}

export const endings = new Endings();
sources.roomActionToken = (roomId) => endings.tokenOf(roomId); // until a room is open

async function speak({ way, about }: Ending): Promise<ApiResponse> {
  try {
    return await (ways[way] as (...about: unknown[]) => Promise<ApiResponse>)(...about);
  } catch (error) {
    Logger.error(`${way} failed with ${error}`);
    return new ApiResponse(-1);
  }
}

function isFinal(ending: Ending, { errorCode, errorMsg, isUnknown }: ApiResponse): boolean {
  if (errorCode === 0 || (!isUnknown && (errorCode === ROOM_IS_GONE || heard.includes(ending.way)))) return true;
  Logger.warning(`${ending.way} ${ending.about[0]} failed with error code: ${errorCode}, msg: ${errorMsg}`);
  if (!isUnknown) ending.refusals = (ending.refusals ?? 0) + 1;
  return (ending.refusals ?? 0) >= MOST_REFUSALS;
}

const isEnding = (kept: unknown): kept is Ending =>
  isMap(kept) && Object.hasOwn(ways, String(kept.way)) && Array.isArray(kept.about);
