import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { useNow } from '#/base/now';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { secondsToString } from '#/utils/time_util';
import { belowHeart } from '../below_seats';
import type { FeatureViews, RoomViewProps } from '../feature_views';
import { LONGEST_MUTE, MOST_MUTES } from '../parts/muting';

/** Shows a muted user when the microphone opens again. */
function MuteTimeCountDownWidget({ room }: RoomViewProps) {
  const { muting } = room;
  useRedraw(room);
  if (!muting.isCountingDown) return null;
  return (
    <View style={s.strip}>
      <View style={s.words}>
        <Txt size={14} weight={600} color={colors.white}>
          闭麦中
        </Txt>
        <Txt size={12} color={colors.pale} lines={1}>
          <Left since={muting.closedByUserAt} />
          {`后自动打开（今日剩余次数${muting.remainingMuteTimes}/${MOST_MUTES}）`}
        </Txt>
      </View>
      <Tap sinks role="button" hitSlop={6} onPress={() => void muting.mutePublish(false)} style={s.button}>
        <Txt size={14} weight={600} color={colors.white}>
          打开麦克风
        </Txt>
      </Tap>
    </View>
  );
}

const Left = ({ since }: { since: number }) =>
  secondsToString(Math.max(0, Math.trunc((since + LONGEST_MUTE - useNow()) / 1000)));

export const muteViews = {
  muteCountDown: belowHeart(MuteTimeCountDownWidget),
} satisfies FeatureViews;

const s = sheet({
  strip: {
    width: 375,
    height: 60,
    paddingLeft: 14,
    paddingRight: 10,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    backgroundColor: colors.dusk,
  },
  words: { flex: 1, gap: 1 },
  button: {
    height: 32,
    paddingHorizontal: 14,
    borderRadius: 16,
    justifyContent: 'center',
    backgroundColor: colors.good,
  },
});
