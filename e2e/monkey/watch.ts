import { setTimeout as wait } from 'node:timers/promises';
import { type Room, seatOf } from '../../sandbox/world/rooms';
import type { Player } from './player';
import { look, type Sight } from './sight';

/** Reports what was wrong in more than so many looks in a row. */
type Lasts = (kind: string, looks: number, isWrong: unknown, what?: string) => void;

/** Payments that go on by themselves. */
const BY_THE_MINUTE = ['视频通话', '私密相亲'];

/** Looks at every page once a second, and finds what no user should see for long. */
export class Watch {
  /** Whether all players rest, so that numbers must agree. */
  isResting = false;
  readonly #wrong = new Map<string, number>();
  readonly #paid = new Map<Player, number>();

  constructor(readonly players: readonly Player[]) {}

  async begin() {
    while (!this.players.some(({ diary }) => diary.isClosed)) {
      await wait(1000);
      // A page that is loading can't be inspected.
      await Promise.all(this.players.map((player) => this.#inspect(player).catch(() => {})));
    }
  }

  /** Looks are counted, not seconds: on a busy machine both the app and they take longer. */
  #lasts(player: Player, kind: string, looks: number, isWrong: unknown, what: string) {
    const key = `${player.title} ${kind}`;
    const times = isWrong ? (this.#wrong.get(key) ?? 0) + 1 : 0;
    if (times > looks) player.diary.find(player, kind, what);
    this.#wrong.set(key, times > looks ? 0 : times);
  }

  async #inspect(player: Player) {
    const before = player.sight;
    player.sight = undefined;
    this.#comparePurse(player);
    if (player.state === 'away' || player.state === 'hidden') return;
    const sight = await player.page.evaluate(look);
    if (sight.isLeft) return player.do('return'); // the player has quit the app
    player.sight = sight;
    const { dialogs, words, spots } = sight;
    const { faults } = player.services.world;
    const isCalm = player.state === 'here' && Date.now() - player.calmSince > 5000 && !faults.list().length;
    const lasts: Lasts = (kind, looks, isWrong, what = words) => this.#lasts(player, kind, looks, isWrong, what);

    lasts('blank page', 6, !words && !spots.length);
    // A request for an exclusive room waits for answers, at most half a minute.
    const isWaiting = /专属|等待/.test(dialogs.at(-1) ?? '');
    lasts('nothing to touch', 10, isCalm && !spots.length && !sight.isClosable && !isWaiting);
    lasts('busy for long', 15, isCalm && sight.isBusy);
    lasts('odd words', 1, sight.odd, sight.odd);
    const toast = sight.toasts.find((text) => before?.toasts.includes(text));
    lasts('a toast without end', 12, toast, toast);
    const { num } = player.services.world.money.of(player.id, 'diamond');
    const isOff = isCalm && sight.diamonds !== undefined && sight.diamonds !== num;
    lasts('balance', 8, isOff, `${sight.diamonds} in sight, ${num} for the server`);
    lasts('one dialog twice', 2, new Set(dialogs).size < dialogs.length, dialogs.join(' | '));
    // Over a room, a chat stands on the list of chats, and has sheets of its own.
    lasts('a heap of dialogs', 3, dialogs.length > 4, dialogs.join(' | '));
    const isAlone = this.players.every((other) => other === player || other.name !== player.name);
    if (!isAlone) return; // the server knows only one of two windows
    comparePlace(player, sight, isCalm, lasts);
    if (isCalm && sight.seats[0] !== undefined) this.#compareRoom(player, sight, lasts);
  }

  /** Reports payments that outnumber the acts. */
  #comparePurse(player: Player) {
    const { money } = player.services.world;
    const bills = money.bills(player.id).filter(({ from_uid, from_money_kind: kind, source_title: title }) => {
      return from_uid === player.id && kind === 'diamond' && !BY_THE_MINUTE.includes(title);
    });
    const paid = bills.slice(0, bills.length - (this.#paid.get(player) ?? 0));
    this.#paid.set(player, bills.length);
    const hands = this.players.filter(({ id }) => id === player.id);
    const acts = hands.flatMap((one) => one.acts).filter((time) => time > Date.now() - 6000);
    const what = paid.map(({ source_title, from_num }) => `${source_title} ${from_num}`).join(', ');
    this.#lasts(player, 'pays', 0, paid.length > acts.length, `${what} after ${acts.length} acts`);
  }

  /** What the user sees in a room against what the server and the others know of it. */
  #compareRoom(player: Player, { seats, audience }: Sight, lasts: Lasts) {
    const { room, title } = player;
    if (!room || player.isInSeveral) return;
    const { people, rooms, streaming } = player.services.world;
    const publishers = streaming.streamsOf(room.id).map(({ userId }) => Number(userId));
    for (const seat of [1, 2]) {
      const uid = room.seats.get(seat);
      const nick = (uid && people.get(uid)?.nick) || '';
      const seen = seats[seat];
      const isEmpty = /专属位|相亲|上麦|等待|虚位以待|号位/.test(seen ?? '');
      const isThere = !uid || rooms.actors.has(uid) || publishers.includes(uid);
      // The seat of a user without connection is kept. Others see it empty.
      const isRight = nick ? seen?.includes(nick.slice(0, 4)) || (isEmpty && !isThere) : isEmpty;
      lasts(
        `seat ${seat}`,
        15,
        seen !== undefined && !isRight,
        `"${seen}" in sight, for the server "${nick}"; streams of ${publishers}`,
      );
      lasts(`seat ${seat} of nobody`, 25, !isThere, `"${nick}" has it and isn't on the mic`);
    }
    for (const other of this.players) {
      const theirs = other !== player && other.room === room ? other.sight?.audience : undefined;
      const differs = this.isResting && theirs !== undefined && audience !== undefined && theirs !== audience;
      lasts('audience', 12, differs, `${title} sees ${audience} users, ${other.title} ${theirs}`);
    }
  }
}

/** Compares where the player is with where the server has the player. */
function comparePlace(player: Player, { seats, isHome, words }: Sight, isCalm: boolean, lasts: Lasts) {
  const { room, id } = player;
  const isHost = room?.owner === id;
  if (room && isHost) room.hotUntil = Date.now() + 60_000; // the others see it first, and come
  const isForgotten = isCalm && isHome && room && !player.crashedIn.includes(room);
  const needsHost = room?.kind !== 'ROOMPLAY'; // the owner of an auction may leave it to others
  lasts('live without a host', 20, isForgotten && isHost && needsHost, `${room?.name} goes on, its host is at home`);
  lasts('at home, but in a room', 15, isForgotten && !isHost, `for the server in ${room?.name}`);
  const isHeard = (at: Room) => {
    const streams = player.services.world.streaming.streamsOf(at.id);
    return seatOf(at, id) === undefined && streams.some(({ userId }) => userId === String(id));
  };
  lasts('on the air without a seat', 12, player.services.world.rooms.all().some(isHeard));
  const isInside = seats[0] !== undefined;
  lasts('in no room', 15, isCalm && isInside && !room && !/直播结束|直播间失败/.test(words));
}
