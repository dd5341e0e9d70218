import { configAction } from '#/api/config_action';
import { entriesOf, ztAction } from '#/api/dorv_zt_action';
import { announce } from '#/api/request';
import { Logger } from '#/base/logger';
import { flat, nested } from '#/base/record';
import { AppleScoreModel } from '#/model/app_store';
import { UserConfigModel } from '#/model/user_config';
import { hostPlatform } from '#/platform/host';
import { texts } from '#/utils/prefs/pref';
import { take, valuesOf } from './setting';

declare module '#/base/events' {
  interface AppEvents {
    /** A part of the configuration that the home page opens with has been loaded, maybe after the page has opened. */
    home_config_told: undefined;
  }
}

const scores = { ios_score_key: { appleScoreModel: flat(nested(() => AppleScoreModel)) } };

/** What the server sets for the logged-in user, and the phrases that can be sent in rooms with a tap. */
export class UserConfigManager extends valuesOf(scores) {
  static readonly instance = new UserConfigManager();

  /** How login pages name themselves to the analytics. */
  readonly layout = 'C';

  /** Undefined until the first request after the login is over. */
  userConfigModel: UserConfigModel | undefined;
  /** False while `userConfigModel` holds defaults only. */
  isTold = false;

  /** Nothing is shown of earnings and the like. */
  get profitHidden(): boolean {
    return (this.userConfigModel?.hideflag ?? 1) === 1;
  }

  /** Gives whether it is known. After a failure the last answer holds, or else the defaults, with earnings hidden. */
  async doGetCurrentUserConfig(): Promise<boolean> {
    const told = await userConfig();
    this.isTold ||= !!told;
    this.userConfigModel = told ?? this.userConfigModel ?? new UserConfigModel({ hideflag: 1 });
    announce('home_config_told');
    return this.isTold;
  }

  /** At logout. */
  reset() {
    this.userConfigModel = undefined;
    this.isTold = false;
  }

  /** Where to rate the app, which only iPhones ask for. */
  async loadScoreForIosConfig() {
    if (this.appleScoreModel) return;
    take(this, scores, entriesOf(await ztAction.doGetDynConfigByKey('ios_score_key')));
  }

  /** Phrases to offer: those sent last, then the server's, or else the app's own. */
  setUpLiveRoomQuickChatMsgList(role: QuickLiveRoomChatMsgType): string[] {
    const [sent] = ownPhrases[role];
    const own = sent();
    const phrases = [...new Set([...own, ...this.proposedPhrases(role)])].slice(0, MOST);
    if (!own.length || own.length > MOST) this.saveAllLiveRoomQuickChatMsgList(phrases, role);
    return phrases;
  }

  /** Puts a phrase that was just sent first. */
  saveLiveRoomCacheQuickChatMsg(phrase: string, role: QuickLiveRoomChatMsgType) {
    const [sent] = ownPhrases[role];
    if (phrase) this.saveAllLiveRoomQuickChatMsgList([phrase, ...sent().filter((other) => other !== phrase)], role);
  }

  saveAllLiveRoomQuickChatMsgList(phrases: readonly string[], role: QuickLiveRoomChatMsgType) {
    const [, save] = ownPhrases[role];
    if (phrases.length) save(phrases.slice(0, MOST));
  }

  /** The server's phrases, or else the app's own. */
  proposedPhrases(role: QuickLiveRoomChatMsgType): readonly string[] {
    const { male, female, matcher } = this.userConfigModel?.msgconfig?.chatMsg?.live ?? {};
    const proposed = { male, female, host: matcher, chatRoomMale: undefined }[role];
    return proposed?.length ? proposed : builtIn[role];
  }
}

/** Only iPhones hide earnings. */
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

/** Who sends a phrase: in a live room the host, a man or a woman; or a man in a chat room. */
export type QuickLiveRoomChatMsgType = 'host' | 'male' | 'female' | 'chatRoomMale';

/** Phrases that are kept, the latest first. */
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
