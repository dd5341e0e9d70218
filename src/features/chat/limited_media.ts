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

/** What not everybody may send to the other one of a private chat. */
type LimitedMedia = 'sendVoiceMsg' | 'sendImageMsg';

/** Before the server has told its own, the usual ones hold. */
function limitOf(media: LimitedMedia) {
  const config = DorvZTConfigManager.instance;
  const isMale = Dadavav.instance.currentLogonUser?.gender === Gender.male;
  return media === 'sendVoiceMsg'
    ? ((isMale ? config.maleVoiceMsgLimit : config.femaleVoiceMsgLimit) ?? new ImVoiceMsgLimit({}))
    : ((isMale ? config.maleImgMsgLimit : config.femaleImgMsgLimit) ?? new ImImgMsgLimit({}));
}

/** What the user would have to do first; none where he may send it, and nothing while the server hasn't told it. */
export function lackFor(media: LimitedMedia, chat: ChatController): UnlockWay | undefined {
  const me = Dadavav.instance.currentLogonUser;
  if (!me || me.role === 1 || chat.about.group || chat.isOfficial) return UnlockWay.none;
  const { unlockWay, userLevelLimit } = limitOf(media);
  const isByFriendship = unlockWay === UnlockWay.friendship;
  const isForFriends = isByFriendship || media === 'sendImageMsg';
  const isClose = chat.part(ChatRelation)?.isCloseFriend;
  if (isClose && isForFriends) return UnlockWay.none;
  const hasLevel = ({ levelInfo }: UserInfo) => (levelInfo?.level ?? 0) >= userLevelLimit;
  const lack = isByFriendship
    ? UnlockWay.friendship
    : nextWay(unlockWay & ~UnlockWay.friendship, me, [UnlockWay.level, hasLevel]);
  if (lack === UnlockWay.none || (isForSale(lack) && isProfitHidden())) return UnlockWay.none;
  return isForFriends && isClose === undefined ? undefined : lack;
}

/** By gifts or a membership, of which some iPhones mustn't tell. */
const isForSale = (way: UnlockWay) => way === UnlockWay.friendship || way === UnlockWay.vip;

/** Tells him what it takes, and leads him there. */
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
