import { blindBarAction } from '#/api/blind_bar_action';
import { Dadavav } from '#/model/dadavav';
import { Group } from '#/model/group';
import type { UserInfo } from '#/model/user';
import { readEach } from '#/utils/read_each';

const PAGE = 20;

/** The clubs to which the user belongs. */
export class CornerManager {
  static readonly instance = new CornerManager();

  readonly #clubs = new Map<number, Group>();
  #loading?: { for: UserInfo; done: Promise<void> };

  /** In the server's order; those he has joined since come last. */
  get cornerList(): readonly Group[] {
    return [...this.#clubs.values()];
  }

  getCorner = (gid: number | undefined): Group | undefined => this.#clubs.get(gid ?? 0);

  /** A club that is known keeps its place. */
  addCorner(club: Group): boolean {
    if (!club.gid) return false;
    this.#clubs.set(club.gid, club);
    return true;
  }

  removeCorner = (gid: number) => void this.#clubs.delete(gid);

  /** At logout. */
  clear() {
    this.#clubs.clear();
    this.#loading = undefined;
  }

  /** Asks for all of them. Whoever comes meanwhile waits for the same answer. */
  loadCornerList(): Promise<void> {
    const { currentLogonUser: me } = Dadavav.instance;
    if (!me) return Promise.resolve();
    if (this.#loading?.for !== me) {
      const loading = { for: me, done: this.#load(me) };
      this.#loading = loading;
      void loading.done.finally(() => {
        if (this.#loading === loading) this.#loading = undefined;
      });
    }
    return this.#loading?.done ?? Promise.resolve();
  }

  /** What is known stays until the server has told all. */
  async #load(me: UserInfo) {
    const gone = new Set(this.#clubs.keys());
    for (let start = 0, hasMore = true; hasMore; start += PAGE) {
      const answer = await blindBarAction.getMyBlindDateBar(start, PAGE);
      const page = answer.read(({ list, has_more }) => ({ clubs: readEach(list, Group), hasMore: has_more === 1 }));
      if (!page || !Dadavav.instance.isStill(me)) return;
      for (const club of page.clubs) if (this.addCorner(club)) gone.delete(club.gid ?? 0);
      hasMore = page.hasMore;
    }
    for (const gid of gone) this.removeCorner(gid);
  }
}
