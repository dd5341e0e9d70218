/*
 * Adds a key to the composer, but only in a chat that has a user and is of kind 'full'. A tap runs
 * `exchanging`, which the key also gets as its `act`.
 */
import { ComposerKey } from './composer_key';
import type { ChatFeatureViews, ChatViewProps } from './feature_views';
import { exchanging } from './relation/exchange_numbers';

/** Offers to exchange WeChat numbers. */
function WechatButton({ chat }: ChatViewProps) {
  const { user, about } = chat;
  if (!user || about.kind !== 'full') return null;
  const ask = () => void exchanging.run(user, chat, 'function');
  return <ComposerKey act={exchanging} to={user.id} name="wechat-logo-fill" label="交换微信" onPress={ask} />;
}

export const wechatViews = { action: WechatButton, order: 3 } satisfies ChatFeatureViews;
