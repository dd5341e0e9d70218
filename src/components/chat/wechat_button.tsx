import { ChatRelation } from '#/components/chat_relation/chat_relation';
import { WechatUtil } from '#/control/wechat/wechat_util';
import { ComposerKey } from './composer_key';
import type { ChatFeatureViews, ChatViewProps } from './feature_views';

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
