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

/** Milliseconds after which the tab is shown without the answers that are still missing. */
const PATIENCE = 1000;

/** Gifts, medals, guards and clubs of the person on the page. */
export class ProfileHonours extends Controller {
  /** Addresses of pictures, the latest gift first. Undefined until the server has answered. */
  gifts?: readonly string[];
  medals: readonly string[] = [];
  wornMedal = '';
  guards: readonly GiftRankUser[] = [];
  clubs: readonly Group[] = [];
  /** The sections can be shown: none of them moves the others down any more. */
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
