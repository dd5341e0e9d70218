import { blindBarAction } from '#/api/blind_bar_action';
import { giftAction } from '#/api/gift_action';
import { medalAction } from '#/api/medal_action';
import { Controller } from '#/base/controller';
import { isMap } from '#/base/record';
import { untilTold } from '#/control/until_told';
import { Group } from '#/model/group';
import type { GiftRankUser } from '#/model/user_base';
import { readEach } from '#/utils/read_each';
import { within } from '#/utils/within';

/** In milliseconds. */
const PATIENCE = 1000;

/** What somebody got from others, and where he belongs. */
export class ProfileHonours extends Controller {
  /** Addresses of pictures; so with the medals. The latest gift comes first. Nothing while nobody has told. */
  gifts?: readonly string[];
  medals: readonly string[] = [];
  /** The medal that he wears. */
  wornMedal = '';
  guards?: readonly GiftRankUser[];
  clubs: readonly Group[] = [];
  /** All has been told, or has been waited for long enough: what stands below each other can be shown. */
  isSettled = false;

  constructor(readonly uid: number) {
    super();
  }

  override onInit() {
    void within(PATIENCE, Promise.all(this.#learnAll())).then(() => {
      this.isSettled = true;
      this.update();
    });
  }

  #learnAll() {
    const { uid } = this;
    return [
      this.#learn(async () => {
        const answer = await blindBarAction.getMineBlindDateBar(0, uid);
        return answer.read(({ list }) => ({ clubs: readEach(list, Group) }));
      }),
      this.#learn(async () => {
        const answer = await giftAction.getReceiveGiftList(uid);
        return answer.read((gifts) => ({ gifts: pictures(gifts, 'icon').reverse() }));
      }),
      this.#learn(async () => {
        const answer = await medalAction.getMedalListByUid(uid);
        return answer.read(({ list, appoint_medal_url }) => ({
          medals: pictures(list, 'url'),
          wornMedal: String(appoint_medal_url ?? ''),
        }));
      }),
      this.#learn(async () => {
        const { errorCode, guard, list } = await giftAction.doGetGuardMultiList(uid);
        return errorCode === 0 ? { guards: [...guard, ...list] } : undefined;
      }),
    ];
  }

  async #learn(ask: () => Promise<Partial<ProfileHonours> | undefined>) {
    Object.assign(this, await untilTold(this, ask));
    this.update();
  }
}

const pictures = (list: unknown, key: string): string[] =>
  Array.isArray(list) ? list.flatMap((entry) => (isMap(entry) && entry[key] ? String(entry[key]) : [])) : [];
