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
  const { unlockWay, userLevelLimit } = limitOf(media);
  const needsFriendship = unlockWay === UnlockWay.friendship;
  const friendsMay = needsFriendship || media === 'sendImageMsg'; // whatever else is asked of others
  const isClose = chat.part(ChatRelation)?.isCloseFriend;
  if (isClose && friendsMay) return UnlockWay.none;
  const hasLevel = ({ levelInfo }: UserInfo) => (levelInfo?.level ?? 0) >= userLevelLimit;
  const needed = needsFriendship
    ? UnlockWay.friendship
    : nextWay(unlockWay & ~UnlockWay.friendship, me, [UnlockWay.level, hasLevel]);
  if (needed === UnlockWay.none || (isForSale(needed) && isProfitHidden())) return UnlockWay.none;
  return friendsMay && isClose === undefined ? undefined : needed;
}

/** Close friendship and membership cost money, which some iPhones mustn't mention. */
const isForSale = (way: UnlockWay) => way === UnlockWay.friendship || way === UnlockWay.vip;

/** Tells the user what is missing, and offers it. */
export function offerWay(media: LimitedMedia, way: UnlockWay | undefined, { user }: ChatController) {
  if (way === undefined) return toastNoAnswer();
  const prompt = prompts[way];
  if (prompt) void prompt(media);
  if (way === UnlockWay.friendship && user) void showSendMsgLimit(user, media === 'sendVoiceMsg' ? 'VOICE' : 'IMAGE');
  if (way !== UnlockWay.level) return;
  const { userLevelLimit } = limitOf(media);
  showToastWidget(`用户等级达到${userLevelLimit}级才能${media === 'sendVoiceMsg' ? '发语音' : '发图片'}呦!`);
}

const prompts: { [W in UnlockWay]?: (media: LimitedMedia) => unknown } = {
  [UnlockWay.face]: gates.showForbidFeatureWithFaceVerifiedDialog,
  [UnlockWay.realName]: gates.showForbidFeatureWithRealNameCertificatedDialog,
  [UnlockWay.vip]: gates.showForbidFeatureWithVipDialog,
};
