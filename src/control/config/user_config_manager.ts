import { configAction } from '#/api/config_action';
import { entriesOf, ztAction } from '#/api/dorv_zt_action';
import { announce } from '#/api/request';
import { Logger } from '#/base/logger';
import { flat, nested } from '#/base/record';
import { AppleScoreModel } from '#/model/app_store';
import { UserConfigModel } from '#/model/user_config';
import { hostPlatform } from '#/platform/host';
import { texts, userId } from '#/utils/prefs/pref';
import { take, valuesOf } from './setting';

declare module '#/base/events' {
  interface AppEvents {
    /** A part of what the home page opens with has arrived. With a slow server it is open by then. */
    home_config_told: undefined;
  }
}

const scores = { ios_score_key: { appleScoreModel: flat(nested(() => AppleScoreModel)) } };

/** What the server sets for the logged-in user, and the phrases that he sends with a tap. */
export class UserConfigManager extends valuesOf(scores) {
  static readonly instance = new UserConfigManager();

  /** How login pages name themselves to the analytics. */
  readonly layout = 'C';

  #owner: number | undefined;
  #model: UserConfigModel | undefined;
  #isTold = false;

  /** None until it was asked for since the login. */
  get userConfigModel(): UserConfigModel | undefined {
    return this.#owner === userId() ? this.#model : undefined;
  }

  get isTold(): boolean {
    return !!this.userConfigModel && this.#isTold;
  }

  /** Nothing is shown of earnings and the like. */
  get profitHidden(): boolean {
    return (this.userConfigModel?.hideflag ?? 1) === 1;
  }

  /** Tells whether it is known. Never fails: without an answer what was told before holds, or else the defaults. */
  async doGetCurrentUserConfig(): Promise<boolean> {
    const owner = userId();
    const told = await userConfig();
    if (owner !== userId()) return false;
    this.#isTold = this.isTold || !!told;
    this.#model = told ?? this.userConfigModel ?? new UserConfigModel({ hideflag: 1 });
    this.#owner = owner;
    announce('home_config_told');
    return this.isTold;
  }

  /** Where to rate the app, which only iPhones ask for. */
  async loadScoreForIosConfig() {
    if (this.appleScoreModel) return;
    take(this, scores, entriesOf(await ztAction.doGetDynConfigByKey('ios_score_key')));
  }

  /** Phrases to offer: what he sent last, then what the server proposes, or else the app. */
  setUpLiveRoomQuickChatMsgList(role: QuickLiveRoomChatMsgType): string[] {
    const [sent] = ownPhrases[role];
    const own = sent();
    const phrases = [...new Set([...own, ...this.proposedPhrases(role)])].slice(0, MOST);
    const isNew = !own.length && this.isTold; // kept before, the app's own would stand for good in place of the server's
    if (isNew || own.length > MOST) this.saveAllLiveRoomQuickChatMsgList(phrases, role);
    return phrases;
  }

  /** He has just sent it. */
  saveLiveRoomCacheQuickChatMsg(phrase: string, role: QuickLiveRoomChatMsgType) {
    const [sent] = ownPhrases[role];
    if (phrase) this.saveAllLiveRoomQuickChatMsgList([phrase, ...sent().filter((other) => other !== phrase)], role);
  }

  saveAllLiveRoomQuickChatMsgList(phrases: readonly string[], role: QuickLiveRoomChatMsgType) {
    const [, save] = ownPhrases[role];
    if (phrases.length) save(phrases.slice(0, MOST));
  }

  /** All that the server proposes, or else the app. */
  proposedPhrases(role: QuickLiveRoomChatMsgType): readonly string[] {
    const { male, female, matcher } = this.userConfigModel?.msgconfig?.chatMsg?.live ?? {};
    const proposed = { male, female, host: matcher, chatRoomMale: undefined }[role];
    return proposed?.length ? proposed : builtIn[role];
  }
}

/** On some iPhones nothing is shown that earns money. */
export const isProfitHidden = () => hostPlatform() === 'ios' && UserConfigManager.instance.profitHidden;

async function userConfig(): Promise<UserConfigModel | undefined> {
  const { errorCode, errorMsg, data } = await configAction.doGetUserConfig();
  try {
    if (errorCode === 0 && data) return UserConfigModel.fromJson(data);
    Logger.warning(`get current user config failed: ${errorMsg}`);
  } catch (error) {
    Logger.error(`get current user config failed: ${error}`);
  }
}

/** In whose place somebody speaks: in a live room, or as a man in a chat room. */
export type QuickLiveRoomChatMsgType = 'host' | 'male' | 'female' | 'chatRoomMale';

/** So many phrases are kept, the latest first. */
const MOST = 5;

const ownPhrases = {
  host: texts('{user}_quickHostMsg'),
  male: texts('{user}_quickMaleMsg'),
  female: texts('{user}_quickFemaleMsg'),
  chatRoomMale: texts('{user}_quickChatRoomMaleMsg'),
};

const builtIn: Record<QuickLiveRoomChatMsgType, readonly string[]> = {
  male: [
    '麦上的红娘和嘉宾，你们好~',
    '麦上的嘉宾好漂亮，可以认识一下吗？',
    '我想上麦聊会，红娘拉我一下吧。',
    '你好，美女。相亲吗？',
    '我现在不方便上麦，不好意思。',
  ],
  female: [
    '大家好，很高兴认识大家(❤ ω ❤)。',
    '麦上的男嘉宾，认识一下可以么？',
    '我想上麦聊会，红娘拉我一下吧。',
    '你好，小哥哥，相亲吗？',
    '我现在不方便上麦，不好意思。',
  ],
  chatRoomMale: [
    '大家好呀，你们在聊啥？',
    '有人和我聊会儿天吗？',
    '我想上麦，谁拉我一下？',
    '我想唱歌，你们要听吗？',
    '我现在不方便上麦，不好意思',
  ],
  host: [
    '欢迎来到我的相亲直播间',
    '相亲交友可以上麦聊一聊，红娘为你在线牵线搭桥哦！',
    '爱情就在你面前，台下的嘉宾要主动一点哦~',
    '面对面聊天，能更好的互相了解呢，可以主动申请连麦哦。',
    '喜欢就要放肆，为你喜欢的人送个小礼物吧',
    '喜欢台上的嘉宾，可以加个好友，线下私聊哦~',
    '欢迎大家加入我的相亲群，群里有很多有趣的小哥哥/小姐姐',
    '台下的嘉宾，可以转下甜蜜转盘，试试你的手气如何呀',
    '新进来的美女帅哥，喜欢麦上的嘉宾可以申请连麦哦！',
  ],
};
