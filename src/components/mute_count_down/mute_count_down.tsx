import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { FeatureViews, RoomViewProps } from '#/components/room/feature_views';
import { belowHeartMeter } from '#/components/say_love/below_heart_meter';
import { LONGEST_MUTE, MOST_MUTES } from '#/control/room/features/muting';
import { secondsToString } from '#/utils/time_util';

/** Whoever has closed his microphone sees when it opens again. */
function MuteTimeCountDownWidget({ room }: RoomViewProps) {
  const { muting, kind } = room;
  useRedraw(room);
  if (!kind.limitsMuting || muting.selfMuteStartTimestamp <= 0) return null;
  return (
    <View style={s.strip}>
      <View style={s.words}>
        <Txt size={14} weight={600} color="#ffffff">
          闭麦中
        </Txt>
        <Txt size={11} color="rgba(255, 255, 255, 0.7)" lines={1}>
          <Left since={muting.selfMuteStartTimestamp} />
          后自动打开（今日剩余次数{muting.remainingMuteTimes}/{MOST_MUTES}）
        </Txt>
      </View>
      <Tap sinks role="button" hitSlop={6} onPress={() => void muting.mutePublish(false)} style={s.button}>
        <Txt size={13} weight={600} color="#ffffff">
          打开麦克风
        </Txt>
      </Tap>
    </View>
  );
}

function Left({ since }: { since: number }) {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), 1000);
    return () => clearInterval(timer);
  }, []);
  return secondsToString(Math.max(0, Math.trunc((since + LONGEST_MUTE - now) / 1000)));
}

export const muteViews = { muteCountDown: belowHeartMeter(MuteTimeCountDownWidget) } satisfies FeatureViews;

const s = sheet({
  strip: {
    width: 375,
    height: 52,
    paddingHorizontal: 14,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    backgroundColor: 'rgba(24, 12, 40, 0.82)',
  },
  words: { flex: 1, gap: 2 },
  button: {
    height: 32,
    paddingHorizontal: 14,
    borderRadius: 16,
    justifyContent: 'center',
    backgroundColor: '#21c274',
  },
});
