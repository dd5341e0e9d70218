import { StyleSheet } from 'react-native';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { SplashModel } from '#/model/splash';
import type { SplashAd } from './splash_ad_state';

export function SplashAdView({ splash, ad }: { splash: SplashAd; ad: SplashModel }) {
  return (
    <>
      <Tap focusable={false} unstable_pressDelay={0} onPress={() => splash.open()} style={StyleSheet.absoluteFill}>
        <Img src={ad.image} style={StyleSheet.absoluteFill} />
      </Tap>
      <Tap guard role="button" onPress={() => splash.skip()} style={[s.skip, { top: Math.max(w(46), screen.top) }]}>
        <Txt size={12} weight={500} color={colors.white} style={s.seconds}>
          跳过 {splash.secondsLeft}
        </Txt>
      </Tap>
    </>
  );
}

const s = sheet({
  skip: {
    position: 'absolute',
    right: 26,
    width: 60,
    height: 26,
    borderRadius: 13,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.shade,
  },
  seconds: { fontVariant: ['tabular-nums'] },
});
