import { blindBarAction } from '#/api/blind_bar_action';
import { giftAction } from '#/api/gift_action';
import { medalAction } from '#/api/medal_action';
import { Controller } from '#/base/controller';
import { isMap } from '#/base/record';
import { Group } from '#/model/group';
import type { GiftRankUser } from '#/model/user_base';
import { readEach } from '#/utils/read_each';

/** What somebody got from others, and where he belongs. What doesn't load stays empty. */
export class ProfileHonours extends Controller {
  /** Addresses of pictures; so with the medals. The latest gift comes first. */
  gifts: readonly string[] = [];
  medals: readonly string[] = [];
  /** The medal that he wears. */
  wornMedal = '';
  guards: readonly GiftRankUser[] = [];
  clubs: readonly Group[] = [];

  constructor(readonly uid: number) {
    super();
  }

  override onInit() {
    void this.#take(blindBarAction.getMineBlindDateBar(0, this.uid), (answer) => {
      // biome-ignore lint/plugin: to mend: a profile has no clubs
      this.clubs = answer.read(({ list }) => readEach(list, Group)) ?? [];
    });
    void this.#take(giftAction.getReceiveGiftList(this.uid), (answer) => {
      // biome-ignore lint/plugin: to mend: a profile has no gifts
      this.gifts = (answer.read((gifts) => pictures(gifts, 'icon')) ?? []).reverse();
    });
    void this.#take(medalAction.getMedalListByUid(this.uid), (answer) => {
      answer.read(({ list, appoint_medal_url }) => {
        this.medals = pictures(list, 'url');
        this.wornMedal = String(appoint_medal_url ?? '');
      });
    });
    void this.#take(giftAction.doGetGuardMultiList(this.uid), ({ guard, list }) => {
      this.guards = [...guard, ...list];
    });
  }

  async #take<T>(coming: Promise<T>, keep: (answer: NonNullable<T>) => void) {
    const answer = await this.whileOpen(coming);
    if (!answer) return;
    keep(answer);
    this.update();
  }
}

const pictures = (list: unknown, key: string): string[] =>
  Array.isArray(list) ? list.flatMap((entry) => (isMap(entry) && entry[key] ? String(entry[key]) : [])) : [];
