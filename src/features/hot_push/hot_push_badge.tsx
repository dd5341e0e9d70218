import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import type { RoomViewProps } from '#/features/room/feature_views';

/** The time left of a hot push, for rooms without that card. */
export function HotPushBadge({ room: { hotPush } }: RoomViewProps) {
  useRedraw(hotPush);
  if (!hotPush.isHotPushing) return null;
  return (
    <View role="img" aria-label="热推中" style={s.badge}>
      <Img src="images/angel_hot_bg.png" width={58} height={16} style={s.ground} />
      <Txt size={10} weight={500} color={colors.white} lines={1} style={s.time}>
        {hotPush.lastTimeText}
      </Txt>
    </View>
  );
}

const s = sheet({
  badge: { width: 58, height: 16, paddingLeft: 18, justifyContent: 'center' },
  ground: { position: 'absolute', left: 0, top: 0, backgroundColor: 'transparent' },
  time: { fontVariant: ['tabular-nums'] },
});
