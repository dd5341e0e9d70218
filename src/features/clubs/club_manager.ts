import { blindBarAction } from '#/api/blind_bar_action';
import { shared } from '#/base/shared';
import { Group } from '#/model/group';
import { readEach } from '#/utils/read_each';

const PAGE = 20;

/** The clubs to which the user belongs. */
export class CornerManager {
  static readonly instance = new CornerManager();

  readonly #clubs = new Map<number, Group>();

  /** In the server's order; those joined since come last. */
  get cornerList(): readonly Group[] {
    return [...this.#clubs.values()];
  }

  getCorner = (gid: number | undefined): Group | undefined => this.#clubs.get(gid ?? 0);

  addCorner(club: Group) {
    if (club.gid) this.#clubs.set(club.gid, club);
  }

  removeCorner = (gid: number) => this.#clubs.delete(gid);

  /** At logout. */
  clear() {
    this.#clubs.clear();
  }

  /** False if the server doesn't answer. Calls that overlap share one request. */
  readonly loadCornerList = shared(async (): Promise<boolean> => {
    const clubs: Group[] = [];
    for (let start = 0, hasMore = true; hasMore; start += PAGE) {
      const answer = await blindBarAction.getMyBlindDateBar(start, PAGE);
      const page = answer.read(({ list, has_more }) => ({ items: readEach(list, Group), hasMore: has_more === 1 }));
      if (!page) return false;
      clubs.push(...page.items);
      hasMore = page.hasMore;
    }
    this.clear();
    for (const club of clubs) this.addCorner(club);
    return true;
  });
}
