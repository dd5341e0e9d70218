import { WechatUtil } from '#/features/chat/relation/wechat_util';
import { ComposerKey } from './composer_key';
import type { ChatFeatureViews, ChatViewProps } from './feature_views';
import { ChatRelation } from './relation/chat_relation';

/** Asks the other one for a number outside the app. */
function WechatButton({ chat }: ChatViewProps) {
  const { user: target, about } = chat;
  const ask = () => {
    const { intimacyInfo: intimacy, isCloseFriend = false } = chat.part(ChatRelation) ?? {};
    if (target)
      void WechatUtil.handleGetWechatBtnTap({ intimacy, target, isCloseFriend, source: 'ImScreen', enter: 'function' });
  };
  return target && about.kind === 'full' && <ComposerKey name="wechat-logo-fill" label="交换微信" onPress={ask} />;
}

export const wechatViews = { action: WechatButton, order: 3 } satisfies ChatFeatureViews;
