import { toastNoAnswer } from '#/api/request';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { nextWay, UnlockWay } from '#/control/message/reply_cache';
import * as gates from '#/features/certification/feature_gates';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { ImImgMsgLimit, ImVoiceMsgLimit } from '#/model/im_limit_config';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { ChatController } from './chat_controller';
import { ChatRelation } from './relation/chat_relation';
import { showSendMsgLimit } from './relation/limit_prompts';

/** Messages that not every user may send in a private chat. */
type LimitedMedia = 'sendVoiceMsg' | 'sendImageMsg';

/** The configured limit, or a default until it is loaded. */
function limitOf(media: LimitedMedia) {
  const config = DorvZTConfigManager.instance;
  const isMale = Dadavav.instance.currentLogonUser?.gender === Gender.male;
  return media === 'sendVoiceMsg'
    ? ((isMale ? config.maleVoiceMsgLimit : config.femaleVoiceMsgLimit) ?? new ImVoiceMsgLimit({}))
    : ((isMale ? config.maleImgMsgLimit : config.femaleImgMsgLimit) ?? new ImImgMsgLimit({}));
}

/** What the user must do first. `none` if nothing; undefined while the relation of the two isn't known. */
export function neededFor(media: LimitedMedia, chat: ChatController): UnlockWay | undefined {
  const me = Dadavav.instance.currentLogonUser;
  if (!me || me.role === 1 || chat.about.group || chat.isOfficial) return UnlockWay.none;
  const way = wayOfStrangers(media, me);
  const isFreeForFriends = media === 'sendImageMsg' || way === UnlockWay.friendship;
  if (way === UnlockWay.none || !isFreeForFriends) return way;
  const isClose = chat.part(ChatRelation)?.isCloseFriend;
  if (isClose === undefined) return;
  return isClose ? UnlockWay.none : way;
}

/** What is asked of users who aren't close friends. */
function wayOfStrangers(media: LimitedMedia, me: UserInfo): UnlockWay {
  const { unlockWay, userLevelLimit } = limitOf(media);
  const hasLevel = ({ levelInfo }: UserInfo) => (levelInfo?.level ?? 0) >= userLevelLimit;
  const way =
    unlockWay === UnlockWay.friendship
      ? UnlockWay.friendship
      : nextWay(unlockWay & ~UnlockWay.friendship, me, [UnlockWay.level, hasLevel]);
  return isForSale(way) && isProfitHidden() ? UnlockWay.none : way;
}

/** Close friendship and membership cost money, which some iPhones mustn't mention. */
const isForSale = (way: UnlockWay) => way === UnlockWay.friendship || way === UnlockWay.vip;

/** Tells the user what is missing, and offers it. */
export function offerWay(media: LimitedMedia, way: UnlockWay | undefined, { user }: ChatController) {
  switch (way) {
    case undefined:
      return toastNoAnswer();
    case UnlockWay.face:
      return void gates.showForbidFeatureWithFaceVerifiedDialog(media);
    case UnlockWay.realName:
      return void gates.showForbidFeatureWithRealNameCertificatedDialog(media);
    case UnlockWay.vip:
      return void gates.showForbidFeatureWithVipDialog(media);
    case UnlockWay.friendship:
      return void (user && showSendMsgLimit(user, media === 'sendVoiceMsg' ? 'VOICE' : 'IMAGE'));
    case UnlockWay.level: {
      const what = media === 'sendVoiceMsg' ? '发语音' : '发图片';
      return showToastWidget(`用户等级达到${limitOf(media).userLevelLimit}级才能${what}呦!`);
    }
  }
}
