import { activityAction } from '#/api/activity_action';
import { toastNoAnswer } from '#/api/request';
import { Controller, registry } from '#/base/controller';
import { nav } from '#/base/navigation';
import { fetchImg } from '#/base/views/img';
import { trackNewBagShow } from '#/control/track/track_personal';
import { untilTold } from '#/control/until_told';
import { RoomAgent } from '#/features/room/room_agent';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { NewUserGiftBagItem } from '#/model/new_user';
import { hostPlatform } from '#/platform/host';
import * as today from '#/utils/prefs/new_user';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { daysSince } from '#/utils/time_util';
import { within } from '#/utils/within';
import { type GiftBagLook, showGiftBag } from './gift_bag_pop';

/** The bag is for those who registered at most so many days ago. */
const DAYS = 3;
/** Milliseconds for which it waits for its picture. */
const PATIENCE = 5000;

interface Offer {
  /** Undefined: it is shown whenever the user asks for it. */
  isDue?: () => boolean;
  count?: () => void;
  look: GiftBagLook;
}

/** Where the bag is offered. In the test its look depends on whether that is in a room. */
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

/** The bag of gifts that new men can buy: whether there is one, and where it is offered. iPhones don't sell it. */
class NewUserIntroduceManager extends Controller {
  bag?: NewUserGiftBagItem;
  /** He has bought it, or there is none for him. */
  hiddenIntroduceBtn = false;
  #isShowing = false;

  /** Looks whether there is one, for the button in rooms. */
  async load() {
    const isMan = Dadavav.instance.currentLogonUser?.gender === Gender.male;
    if (this.hiddenIntroduceBtn || !isMan || hostPlatform() === 'ios') return;
    const bag = await untilTold(this, () => this.doGetNewUserChargeGiftBagInfoData());
    if (this.hiddenIntroduceBtn || bag === undefined) return;
    if (!bag || bag.needTrigger < 0) return this.hide();
    this.bag = bag;
    this.update();
  }

  hide() {
    this.hiddenIntroduceBtn = true;
    this.bag = undefined;
    this.update();
  }

  /** Null: there is none. Nothing: the server hasn't told. */
  async doGetNewUserChargeGiftBagInfoData(): Promise<NewUserGiftBagItem | null | undefined> {
    const answer = await activityAction.doGetNewUserChargeGiftBagInfo();
    return answer.read((data) => {
      const bag = NewUserGiftBagItem.fromJson(data);
      if (!bag.needTrigger) return null;
      bag.endsAt = Date.now() + bag.remainingSeconds * 1000;
      return bag;
    });
  }

  isNeedShowGiftBag(where: ShowWhere): boolean {
    const { isDue }: Offer = offers[where];
    const me = Dadavav.instance.currentLogonUser;
    if (!me || me.gender === Gender.female || hostPlatform() === 'ios') return false;
    return !(daysSince(me.registerTime ?? '') > DAYS) && (isDue?.() ?? true);
  }

  /** Shows nothing if the user has opened another page or left the room meanwhile. */
  async showNewUserIntroduceGiftBag(where: ShowWhere) {
    if (!this.#mayShow(where)) return;
    const { isDue, count, look }: Offer = offers[where];
    const [route, room] = [nav.current, RoomAgent.getLatestJoinRoom()];
    const coming = this.#loadWithPicture();
    const bag = await this.whileOpen(isDue ? coming : ShowProgressHud.during(coming));
    const isThere = nav.current === route && RoomAgent.getLatestJoinRoom() === room;
    if (!isThere || !this.#mayShow(where)) return;
    if (!bag) return void (bag === undefined && !isDue && toastNoAnswer());
    count?.();
    await this.#open(bag, look);
  }

  /** The picture shows all of its contents. */
  async #loadWithPicture() {
    const bag = await this.doGetNewUserChargeGiftBagInfoData();
    if (bag?.backgroundPicUrl) await within(PATIENCE, fetchImg(bag.backgroundPicUrl));
    return bag;
  }

  /** The user has tapped the button. */
  async showFromButton() {
    if (this.bag) await this.#open(this.bag, fromButton);
  }

  /** A room with guides of its own offers nothing else. */
  #mayShow(where: ShowWhere): boolean {
    return !this.#isShowing && !RoomAgent.getLatestJoinRoom()?.guides.config && this.isNeedShowGiftBag(where);
  }

  async #open(bag: NewUserGiftBagItem, look: GiftBagLook) {
    if (this.#isShowing) return;
    this.#isShowing = true;
    trackNewBagShow(look.enterLabel);
    await showGiftBag(bag, look);
    this.#isShowing = false;
  }
}

/** That of the logged-in user. It ends with his login. */
export const giftBags = () => registry.find(NewUserIntroduceManager) ?? registry.put(new NewUserIntroduceManager());
