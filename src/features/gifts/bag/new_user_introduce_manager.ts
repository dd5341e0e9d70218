import { activityAction } from '#/api/activity_action';
import { Controller, registry } from '#/base/controller';
import { trackNewBagShow } from '#/control/track/track_personal';
import { RoomAgent } from '#/features/room/room_agent';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { NewUserGiftBagItem } from '#/model/new_user';
import { hostPlatform } from '#/platform/host';
import * as today from '#/utils/prefs/new_user';
import { daysSince } from '#/utils/time_util';
import { type GiftBagLook, showGiftBag } from './gift_bag_pop';

/** The bag is for those who registered at most so many days ago. */
const DAYS = 3;

interface Offer {
  /** Whether it may still come today. Without it, it comes whenever the user taps on it. */
  isDue?: () => boolean;
  /** Notes that it came. */
  count?: () => void;
  look: GiftBagLook;
}

/** Where the bag is offered. `showType`: see `GiftBagLook`. */
const offers = {
  inLiveRoom: {
    isDue: today.checkInLiveRoom,
    count: today.saveInLiveRoom,
    look: { enterLabel: 'live', showEnterAnimation: true, showCloseAnimation: true, showType: 'liveRoomIn' },
  },
  firstOpenBalancePage: {
    isDue: today.checkFirstOpenBalancePage,
    count: today.saveFirstOpenBalancePage,
    look: { enterLabel: 'balance', showEnterAnimation: true, showType: 'liveRoomOut' },
  },
  firstOpenChargePage: {
    isDue: today.checkFirstOpenChargePage,
    count: today.saveFirstOpenChargePage,
    look: { enterLabel: 'recharge', showEnterAnimation: true, showType: 'liveRoomIn' },
  },
  messagePage: { look: { enterLabel: 'pendant', showType: 'liveRoomOut' } },
} satisfies Record<string, Offer>;
export type ShowWhere = keyof typeof offers;

const fromButton: GiftBagLook = {
  enterLabel: 'button',
  showEnterAnimation: true,
  showCloseAnimation: true,
  showType: 'liveRoomIn',
};

/** The gift bag that new men can buy: whether there is one, and where it is offered. It isn't sold on iPhones. */
class NewUserIntroduceManager extends Controller {
  bag?: NewUserGiftBagItem;
  /** The user has bought it, or the server offers none. */
  hiddenIntroduceBtn = false;
  #isShowing = false;

  /** Loads the bag for the button in rooms. */
  async load() {
    const isMan = Dadavav.instance.currentLogonUser?.gender === Gender.male;
    if (this.hiddenIntroduceBtn || !isMan || hostPlatform() === 'ios') return;
    const bag = await doGetNewUserChargeGiftBagInfoData();
    if (!bag) return;
    if (bag.needTrigger <= 0) return this.hide();
    this.bag = bag;
    this.update();
  }

  hide() {
    this.hiddenIntroduceBtn = true;
    this.bag = undefined;
    this.update();
  }

  isNeedShowGiftBag(where: ShowWhere): boolean {
    const { isDue }: Offer = offers[where];
    const me = Dadavav.instance.currentLogonUser;
    if (!me || me.gender === Gender.female || hostPlatform() === 'ios') return false;
    return !(daysSince(me.registerTime ?? '') > DAYS) && (isDue?.() ?? true);
  }

  async showNewUserIntroduceGiftBag(where: ShowWhere) {
    const hasGuides = !!RoomAgent.getLatestJoinRoom()?.guides.config; // they offer things themselves
    if (this.#isShowing || hasGuides || !this.isNeedShowGiftBag(where)) return;
    const bag = await doGetNewUserChargeGiftBagInfoData();
    if (!bag?.needTrigger) return;
    const { count, look }: Offer = offers[where];
    count?.();
    await this.#open(bag, look);
  }

  /** The user has tapped the button. */
  async showFromButton() {
    if (this.bag) await this.#open(this.bag, fromButton);
  }

  async #open(bag: NewUserGiftBagItem, look: GiftBagLook) {
    if (this.#isShowing) return;
    this.#isShowing = true;
    trackNewBagShow(look.enterLabel);
    await showGiftBag(bag, look);
    this.#isShowing = false;
  }
}

async function doGetNewUserChargeGiftBagInfoData(): Promise<NewUserGiftBagItem | undefined> {
  const answer = await activityAction.doGetNewUserChargeGiftBagInfo();
  return answer.read((data) => {
    const bag = NewUserGiftBagItem.fromJson(data);
    bag.endsAt = Date.now() + bag.remainingSeconds * 1000;
    return bag;
  });
}

/** The instance of the logged-in user. It ends with the login. */
export const giftBags = () => registry.find(NewUserIntroduceManager) ?? registry.put(new NewUserIntroduceManager());
