import { activityAction } from '#/api/activity_action';
import { toastFailure, toastNoAnswer } from '#/api/request';
import { int, isMap, record } from '#/base/record';
import { Act } from '#/control/act';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { ChatFeature } from '#/features/chat/chat_feature';
import type { ImMessageRow } from '#/features/chat/messages';
import { freeGiftStatus } from '#/features/chat/private_rows';
import { ChatRelation } from '#/features/chat/relation/chat_relation';
import { sendPrivateFreeGiftCtrlMsg } from '#/features/chat/send_cards';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { GiftModel } from '#/model/gift';
import {
  isFirstEnterPrivateImWithFemaleUid,
  isShowPrivateSendFreeGiftTip,
  saveShowPrivateSendFreeGiftTip,
} from '#/utils/prefs/new_user';
import { showToastWidget } from '#/utils/toast/toast_util';
import { showNewUserMaleSendGiftPop } from './free_gift_pops';

declare module '#/base/events' {
  interface AppEvents {
    /** A free gift was answered, or came to nothing. */
    update_male_msg_state: undefined;
  }
}

class Stock extends record({ giftNum: int(0), canSend: int(0) }) {}

/** The user's own words and pictures, unlike gifts and cards. */
const SAID: readonly ImMessageRow['type'][] = ['text', 'voice', 'image'];
const [TIP_COMES, TIP_STAYS] = [1000, 10_000];

/** New male users have a few free gifts, at most one for each woman, who gets it by answering. */
export class ChatFreeGift extends ChatFeature {
  /** How many the user has left. */
  count = 0;
  /** Whether this woman may still get one. */
  canSend = false;
  /** Shows a tip about these gifts, once. */
  hasTip = false;
  readonly sending = this.own(new Act(() => this.#send()));
  /** After the user's next message, the app offers to send a gift along. */
  #isDue = false;

  override onInit() {
    this.listen('update_male_msg_state', () => void this.#follow());
  }

  override async onOpened() {
    if (!this.#isForHer) return;
    const relation = this.chat.part(ChatRelation);
    await Promise.all([this.#count(), relation?.known]);
    if (this.closed || !this.isOffered) return;
    this.after(TIP_COMES, () => this.#showTip());
    this.#isDue = !!relation?.relationLevel?.flag16 && isFirstEnterPrivateImWithFemaleUid(this.chat.user?.id);
  }

  get #isForHer(): boolean {
    const me = Dadavav.instance.currentLogonUser;
    const isNewMan = DorvZTConfigManager.instance.isNewUserCanGetGift && !!me?.registerTime;
    return isNewMan && me.gender !== Gender.female && this.chat.user?.gender === Gender.female;
  }

  get isOffered(): boolean {
    return this.canSend && this.count > 0;
  }

  /** False if the server doesn't answer: then the known values stay. */
  async #count(): Promise<boolean> {
    const answer = await activityAction.doQueryNewUserMaleGiftCount(this.chat.user?.id);
    const stock = answer.read((data) => Stock.fromJson(data));
    if (stock) Object.assign(this, { count: stock.giftNum, canSend: stock.canSend === 1 });
    this.update();
    return !!stock;
  }

  #showTip() {
    const isOn = !!DorvZTConfigManager.instance.taskCenterTaskABModel?.onoff;
    if (!isOn || !this.isOffered || !isShowPrivateSendFreeGiftTip()) return;
    saveShowPrivateSendFreeGiftTip();
    this.hasTip = true;
    this.update();
    this.after(TIP_STAYS, this.hideTip);
  }

  readonly hideTip = () => {
    this.hasTip = false;
    this.update();
  };

  override async onSent({ type }: ImMessageRow) {
    if (!this.#isDue || !SAID.includes(type)) return;
    this.#isDue = false;
    await this.#count();
    if (!this.closed && this.isOffered) void showNewUserMaleSendGiftPop(this);
  }

  async #send() {
    const { user } = this.chat;
    if (!(await this.#count())) return toastNoAnswer();
    if (!user || !this.canSend) return showToastWidget('您已赠送过该用户福利礼物');
    if (this.count <= 0) return showToastWidget('福利礼物数量不足');
    const answer = await activityAction.doPostNewUserMaleSendGift(user.id);
    if (answer?.errorCode) return toastFailure(answer);
    const gift = answer?.read(({ gift: given }) => (isMap(given) ? GiftModel.fromJson(given) : undefined));
    if (!gift) return showToastWidget('送礼物失败');
    await sendPrivateFreeGiftCtrlMsg(user, gift);
    await this.#count();
  }

  /** All free gifts between the two have one status. */
  async #follow() {
    const { messages, user } = this.chat;
    const status = await freeGiftStatus(user?.id ?? 0);
    if (status === undefined) return;
    for (const row of messages.rows) if (row.type === 'sendFreeGift') row.giftStatus = status;
    messages.update();
    if (this.#isForHer) await this.#count();
  }
}
