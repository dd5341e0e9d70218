import { blindBarAction } from '#/api/blind_bar_action';
import { change, learn } from '#/base/learn';
import { shared } from '#/base/shared';
import { Dadavav } from '#/model/dadavav';
import { Group } from '#/model/group';
import type { UserInfo } from '#/model/user';
import { readEach } from '#/utils/read_each';

const PAGE = 20;

/** The clubs to which the user belongs. */
export class CornerManager {
  static readonly instance = new CornerManager();

  readonly #clubs = new Map<number, Group>();

  /** In the server's order; those he has joined since come last. */
  get cornerList(): readonly Group[] {
    return [...this.#clubs.values()];
  }

  getCorner = (gid: number | undefined): Group | undefined => this.#clubs.get(gid ?? 0);

  /** A club that is known keeps its place. */
  addCorner(club: Group): boolean {
    const { gid } = club;
    if (gid) change(this, () => this.#clubs.set(gid, club));
    return !!gid;
  }

  removeCorner = (gid: number) => change(this, () => this.#clubs.delete(gid));

  /** At logout. */
  clear() {
    this.#clubs.clear();
  }

  /** Asks for all of them: false where the server doesn't tell. Whoever comes meanwhile waits for the same answer. */
  async loadCornerList(): Promise<boolean> {
    const { currentLogonUser: me } = Dadavav.instance;
    return !!me && this.#load(me);
  }

  /** What is known stays until the server has told all. */
  readonly #load = shared(async (_for: UserInfo) => {
    const { isWhole } = await learn(this, askForAll(), ({ clubs, isWhole }) => {
      const told = new Set(clubs.map(({ gid }) => gid));
      for (const club of clubs) if (club.gid) this.#clubs.set(club.gid, club);
      if (isWhole) for (const gid of this.#clubs.keys()) if (!told.has(gid)) this.#clubs.delete(gid);
    });
    return isWhole;
  });
}

async function askForAll() {
  const clubs: Group[] = [];
  for (let start = 0; ; start += PAGE) {
    const answer = await blindBarAction.getMyBlindDateBar(start, PAGE);
    const hasMore = answer.read(({ list, has_more }) => {
      clubs.push(...readEach(list, Group));
      return has_more === 1;
    });
    if (!hasMore) return { clubs, isWhole: hasMore === false };
  }
}
