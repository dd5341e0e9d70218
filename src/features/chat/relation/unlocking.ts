import { Logger } from '#/base/logger';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { replyCache, UnlockWay } from '#/control/message/reply_cache';
import { trackNewsShowBlock } from '#/control/track/track_social';
import {
  showForbidFeatureWithFaceVerifiedDialog,
  showForbidFeatureWithRealNameCertificatedDialog,
  showForbidFeatureWithUploadAvatarDialog,
  showForbidFeatureWithVipDialog,
} from '#/features/certification/feature_gates';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { ChatFeature, type Saying } from '../chat_feature';
import type { ImMessageRow } from '../messages';
import { ChatRelation } from './chat_relation';

/** Users who have written to many others must verify themselves before they can write to more. */
export class ChatUnlocking extends ChatFeature {
  override async maySay({ isProposed }: Saying) {
    return !!isProposed || !(await this.handleUnlockToSendMsg());
  }

  override onSent({ type, isLocal }: ImMessageRow) {
    if (!isLocal && type !== 'unsupportedMsg') void replyCache.saveChatUidAfterSend(this.chat.user?.id, this.#level);
  }

  get #level() {
    return this.chat.part(ChatRelation)?.relationLevel?.level ?? 0;
  }

  /** True if the user can't send yet. A prompt says what to do. */
  async handleUnlockToSendMsg(): Promise<boolean> {
    const me = Dadavav.instance.currentLogonUser;
    const { enableUnlockImSendMsg, maleTotalMsgLimit, femaleTotalMsgLimit } = DorvZTConfigManager.instance;
    if (!enableUnlockImSendMsg || me?.role === 1) return false;
    const way = replyCache.shouldUnlockToChatWithTargetUser(this.chat.user?.id, this.#level);
    const prompt = prompts[way];
    if (!prompt) return false;
    const limit = me?.gender === Gender.male ? maleTotalMsgLimit : femaleTotalMsgLimit;
    Logger.info('should unlock to send text msg');
    void prompt('sendMsg', { limitMemberCount: limit?.conSecondaryLimit, limitMsgCount: limit?.itemPerConLimit });
    if (way === UnlockWay.realName) trackNewsShowBlock();
    return true;
  }
}

const prompts: { [W in UnlockWay]?: typeof showForbidFeatureWithVipDialog } = {
  [UnlockWay.portrait]: showForbidFeatureWithUploadAvatarDialog,
  [UnlockWay.face]: showForbidFeatureWithFaceVerifiedDialog,
  [UnlockWay.realName]: showForbidFeatureWithRealNameCertificatedDialog,
  [UnlockWay.vip]: showForbidFeatureWithVipDialog,
};
