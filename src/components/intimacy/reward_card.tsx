import { useState } from 'react';
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { ChatViewProps } from '#/components/chat/feature_views';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { trackIntimateRedClick } from '#/control/track/track_social';
import { constructTime } from '#/utils/time_util';
import { ChatIntimacy } from './chat_intimacy';

/** What a woman gets who reaches the next level in time. */
export function IntimacyRewardCard({ chat }: ChatViewProps) {
  const intimacy = chat.part(ChatIntimacy);
  const [isOpen, setOpen] = useState(false);
  useRedraw(intimacy);
  if (!intimacy?.reward || isProfitHidden()) return null;
  const { next, seconds } = intimacy.reward;
  const press = () => {
    setOpen(!isOpen);
    trackIntimateRedClick();
  };
  return (
    <Tap
      sinks
      guard
      role="button"
      aria-label={`${next.message}，还剩${constructTime(seconds)}`}
      aria-expanded={isOpen}
      onPress={press}
      style={s.place}
    >
      {isOpen && (
        <View style={s.bubble}>
          <Txt size={12} weight={600} color={colors.ink} lines={1}>
            {next.condition}
          </Txt>
          <Txt size={10} weight={600} color="#fc2c54" lines={1}>
            过期后无法领取
          </Txt>
        </View>
      )}
      <View style={s.card}>
        <Img src="images/intimacy_reward_card.png" width={54} height={54} style={s.packet} />
        <Txt size={13} weight={700} color="#e8294b" lines={1} style={s.value}>
          {next.message}
        </Txt>
        <Txt size={9} weight={600} color="#fff7e7" style={s.time}>
          {constructTime(seconds)}
        </Txt>
      </View>
    </Tap>
  );
}

const s = sheet({
  place: { position: 'absolute', right: 10, top: 76, flexDirection: 'row', alignItems: 'center' },
  card: {
    width: 54,
    height: 54,
    borderRadius: 11,
    alignItems: 'center',
    boxShadow: '0 4px 12px rgba(214, 24, 64, 0.24)',
  },
  packet: { position: 'absolute', left: 0, top: 0, backgroundColor: 'transparent' },
  value: { marginTop: 9, lineHeight: 16, maxWidth: 44 },
  time: { marginTop: 12, lineHeight: 12, fontVariant: ['tabular-nums'] },
  bubble: {
    height: 46,
    marginRight: -8,
    paddingLeft: 12,
    paddingRight: 18,
    borderRadius: 10,
    justifyContent: 'center',
    gap: 3,
    backgroundColor: colors.paper,
    boxShadow: shadows.float,
  },
});
