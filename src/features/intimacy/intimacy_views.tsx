/*
 * Shows a reached level over the chat: an animation with the level's icon in it, and a tip. Both
 * views read their state from the chat's ChatIntimacy part, redraw with it and hand its endUpgrade
 * and hideTip on as callbacks, so they keep no state themselves. The exported object assigns them,
 * with two views from other modules, to the slots of the chat page.
 */
import { useEffect } from 'react';
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { fetchImg, Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { TipsWithAnimationWidget } from '#/components/tips_with_animation';
import { isProfitHidden } from '#/control/config/user_config_manager';
import type { ChatFeatureViews, ChatViewProps } from '#/features/chat/feature_views';
import { ChatIntimacy } from './chat_intimacy';
import { IntimacyIconWidget } from './intimacy_icon';
import { IntimacyRewardCard } from './reward_card';

/** Frames of the animation in which the level's icon is seen. */
const [COMES, GOES] = [68, 98];

/** Two people have reached a level: their hearts meet above the messages. */
function IntimacyUpgradeAnimationWidget({ chat }: ChatViewProps) {
  const intimacy = chat.part(ChatIntimacy);
  // Stands before the early return, like the effect below, since React needs the same hooks in the
  // same order at each render.
  useRedraw(intimacy);
  const icon = intimacy?.upgrade?.icon;
  useEffect(() => {
    if (icon) void fetchImg(icon); // it is seen for a second only
  }, [icon]);
  if (!intimacy?.upgrade) return null;
  // Both bounds count, so the icon is drawn in 31 frames; at 67 and 99 nothing appears.
  const picture = (frame: number) =>
    icon && frame >= COMES && frame <= GOES && <Img src={icon} style={s.icon} fit="contain" />;
  // A new turn changes the key, so React mounts a new player instead of reusing the one that has
  // already run.
  return (
    <Svga
      key={intimacy.turn}
      src="images/intimacy_upgrade.svga"
      once
      onDone={intimacy.endUpgrade}
      replace={{ element: picture }}
      style={s.movie}
    />
  );
}

/** Points at the badge in the head, where there is one. */
function IntimacyUpgradeTips({ chat }: ChatViewProps) {
  const intimacy = chat.part(ChatIntimacy);
  useRedraw(intimacy);
  if (!intimacy?.tip) return null;
  return (
    <View key={intimacy.turn} style={s.tip}>
      <TipsWithAnimationWidget
        text={intimacy.tip}
        displayTime={3000}
        bobbing={700}
        callback={intimacy.hideTip}
        triangleDirection={isProfitHidden() ? 'none' : 'up'}
        right={12}
        fontSize={12}
        tipsColor={colors.violet}
      />
    </View>
  );
}

export const intimacyViews = {
  head: IntimacyIconWidget,
  overPage: IntimacyUpgradeAnimationWidget,
  belowHead: IntimacyRewardCard,
  overMessages: IntimacyUpgradeTips,
  order: 50,
} satisfies ChatFeatureViews;

/**
 * With pointerEvents off, touches pass through the tip to what lies beneath.
 */
const s = sheet({
  movie: { position: 'absolute', left: 0, top: 0, width: 375, height: 150, zIndex: 2 },
  icon: { width: '100%', height: '100%', backgroundColor: 'transparent' },
  tip: { position: 'absolute', right: 56, top: 8, maxWidth: 300, pointerEvents: 'none' },
});
