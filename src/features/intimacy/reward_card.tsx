/*
 * Shows a strip with a reward and the time left to earn it. The outer component decides whether
 * there is a reward to show, and the inner one counts down and switches its text on a tap. As the
 * inner one is mounted only with a reward, its open state goes when the reward goes.
 */
import { useState } from 'react';
import { useRedraw } from '#/base/controller';
import { useNow } from '#/base/now';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { trackIntimateRedClick } from '#/control/track/track_social';
import type { ChatViewProps } from '#/features/chat/feature_views';
import { Dadavav } from '#/model/dadavav';
import { constructTime } from '#/utils/time_util';
import { ChatIntimacy } from './chat_intimacy';

/** What a woman gets who reaches the next level in time. */
export function IntimacyRewardCard({ chat }: ChatViewProps) {
  const intimacy = chat.part(ChatIntimacy);
  useRedraw(intimacy);
  const reward = intimacy?.reward;
  return reward && !isProfitHidden() && <Card {...reward} />;
}

function Card({ next, until }: NonNullable<ChatIntimacy['reward']>) {
  const [isOpen, setOpen] = useState(false);
  // The result isn't used; the time left is worked out afresh from the server's clock at each
  // render.
  useNow();
  // Both are in seconds: until 1000 at 940 leaves 60. At 0 the strip vanishes.
  const seconds = until - Dadavav.instance.getServerTimestampInSeconds();
  if (seconds <= 0) return null;
  // Closing the strip is tracked as well as opening it.
  const press = () => {
    setOpen(!isOpen);
    trackIntimateRedClick();
  };
  return (
    <Tap
      guard
      role="button"
      aria-label={`${next.message}，还剩${constructTime(seconds)}`}
      aria-expanded={isOpen}
      onPress={press}
      style={s.strip}
    >
      <Img src="images/intimacy_reward_card.png" width={30} height={30} style={s.packet} />
      <Txt size={16} weight={700} color={RED} lines={1}>
        {next.message}
      </Txt>
      <Txt size={12} color={colors.muted} lines={1} style={s.about}>
        {isOpen ? '过期后无法领取' : next.condition}
      </Txt>
      <Txt size={12} weight={600} color={RED} style={s.time}>
        {constructTime(seconds)}
      </Txt>
    </Tap>
  );
}

const RED = colors.accent;

/**
 * Digits of equal width keep the text beside them from shifting as the time runs down.
 */
const s = sheet({
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    height: 40,
    paddingHorizontal: 16,
    backgroundColor: colors.blush,
  },
  packet: { backgroundColor: 'transparent' },
  about: { flex: 1 },
  time: { fontVariant: ['tabular-nums'] },
});
