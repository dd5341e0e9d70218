import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { dealWithImage } from '#/base/picture_address';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Svga } from '#/base/views/svga';
import { Txt } from '#/base/views/txt';
import type { RoomViewProps } from '#/features/room/feature_views';
import { EffectType } from '../gift_dispatcher';
import type { Achievement } from './effects_feature';

/** Plays when a gift fulfils a wish of the host's. */
export function WishAchieved({ room }: RoomViewProps) {
  const [wish, end] = useAchieved(room, 'wish');
  if (!wish) return null;
  const portrait = dealWithImage(wish.finisher?.portrait, { width: 144 });
  return (
    <Svga
      src="images/wish_list_achieved.svga"
      once
      onDone={end}
      replace={{
        ...(portrait && { avatar1: portrait }),
        content1: () => <Line width={440}>{wish.finisher?.nick}</Line>,
        content2: () => (
          <Line width={247}>
            <Txt>完成了{room.roomInfo.hostTitle}的</Txt>
            <Txt style={s.wish}>心愿</Txt>
          </Line>
        ),
      }}
      style={whole}
    />
  );
}

/** In the pixels of the movie. Long words may stand out a little at both sides. */
const Line = ({ width, children }: { width: number; children: ReactNode }) => (
  <View style={{ width: width + 2 * SPARE, left: -SPARE, alignItems: 'center' }}>
    <Txt lines={1} style={line}>
      {children}
    </Txt>
  </View>
);

/** Plays when a user gets a medal. */
export function MedalAchieved({ room }: RoomViewProps) {
  const [medal, end] = useAchieved(room, 'medal');
  if (!medal) return null;
  return (
    <View style={[whole, s.veil]}>
      <Svga src={medal.animation} once onDone={end} style={s.medal} />
      <Txt
        size={18}
        color={colors.white}
        style={s.words}
      >{`恭喜${medal.finisher?.nick ?? ''}获得${medal.name}勋章`}</Txt>
    </View>
  );
}

/** The achievement that plays now, and a callback that ends it. */
function useAchieved({ effects }: RoomViewProps['room'], kind: Achievement['kind']) {
  const [now, setNow] = useState<{ achieved: Achievement; playNext: () => void }>();
  useEffect(
    () =>
      effects.giftDispatcher.registerGiftModelReceiver(EffectType.achievement, ({ giftData }) => {
        const achieved = giftData as Achievement;
        if (achieved.kind !== kind || (kind === 'medal' && !achieved.animation)) return;
        return new Promise<void>((playNext) => setNow({ achieved, playNext }));
      }),
    [effects, kind],
  );
  useEffect(() => now?.playNext, [now]); // a cleanup: runs once this one is off the screen, also when the view closes
  return [now?.achieved, () => setNow(undefined)] as const;
}

const whole: ViewStyle = { ...StyleSheet.absoluteFill, pointerEvents: 'none' };
const SPARE = 20;
const line = { fontSize: 30, lineHeight: 44, color: colors.white } as const;
const s = sheet({
  veil: { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.shade },
  medal: { width: 375, height: 200 },
  words: { marginTop: 26, textAlign: 'center' },
  wish: { color: colors.gold },
});
