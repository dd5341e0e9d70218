/*
 * Draws the landing page's ways to log in, picking its parts from `modes.loginView` and from which
 * design is in use. It keeps no login state: taps go to `page.modes` or to the parts below, and a
 * new `loginView` brings a new set of parts. Two values worked out at the top, `isTyping` and
 * `onPaper`, decide the background, the status bar and the colour of the words together, so they
 * have to agree. The layers are stacked in the order they are written, from the background up to
 * the waiting sign. Sizes in the design's units pass through `w` or `h` before they are compared
 * with the real screen.
 */
import { useEffect, useRef } from 'react';
import { ActivityIndicator, Animated, StatusBar, StyleSheet, View } from 'react-native';
import { nativeDriver } from '#/base/motion';
import { nav, useBack } from '#/base/navigation';
import { h, screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { SoftLight } from '#/components/soft_light';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { ConsentLine } from './consent_line';
import type { LandingState } from './landing_state';
import { logInWithCode } from './log_in_with_code';
import { OneClick, OtherAccounts, PhoneButton, topOfButtons } from './login_buttons';
import { trackBack } from './login_modes_state';
import { PhoneCode } from './phone_code';

/** The ways to log in. The old design also offers other accounts; in the new one, numbers are typed on white paper. */
export function LoginModesView({ page }: { page: LandingState }) {
  const { modes, isNewDesign, isPerformingRequest } = page;
  const { loginView, consent } = modes;
  // Both views for typing share one `PhoneCode`, whose key is the view's name. Going from
  // `phoneCode` to `phoneCodeBind` therefore mounts a fresh one, and no number or code is carried
  // over into the binding.
  const isTyping = loginView === 'phoneCode' || loginView === 'phoneCodeBind';
  // In the old design typing takes place over the picture, so the words stay light there; dark
  // words need the white ground of the new design.
  const onPaper = isNewDesign && isTyping;
  // On the first views `goBack()` changes nothing and answers false; from the others it returns to
  // a first view and answers true. The arrow on the page calls `nav.back()` rather than
  // `modes.goBack()`, so that it takes the same way as this handler.
  useBack(() => modes.goBack());
  // The waiting layer has to stay last: it fills the page and lies over the buttons, which keeps
  // them from being tapped while a request runs.
  return (
    <FadeIn>
      <StatusBar barStyle={onPaper ? 'dark-content' : 'light-content'} />
      {onPaper ? <Paper /> : <Ground hasCover={!isNewDesign} />}
      {!isTyping && <Welcome page={page} />}

      {(loginView === 'oneClickIndex' || loginView === 'oneCLickBind') && <OneClick page={page} />}
      {loginView === 'init' && <PhoneButton page={page} />}
      {isTyping && (
        <PhoneCode
          key={loginView}
          title={loginView === 'phoneCodeBind' ? '绑定手机号' : '手机号登录注册'}
          look={onPaper ? 'dark' : 'light'}
          anyRegion
          asksAgain={isNewDesign}
          takesCopies={isNewDesign}
          consented={consent.deferConsent ? (step) => consent.before('phone', '', step) : undefined}
          submit={(proof) => logInWithCode(page, proof)}
          wentBack={trackBack}
        />
      )}
      {!isTyping && loginView !== 'oneCLickBind' && <OtherAccounts page={page} />}

      <Tap role="button" onPress={() => nav.push('/feedback')} style={s.help}>
        <Txt size={12} color={onPaper ? colors.muted : colors.pale}>
          登录遇到困难?
        </Txt>
      </Tap>
      <View style={[s.consent, { bottom: Math.max(w(16), screen.bottom + w(6)) }]}>
        <ConsentLine consent={consent} onPaper={onPaper} />
      </View>
      {modes.showGoBack && (
        <Tap role="button" aria-label="返回" onPress={() => nav.back()} style={s.back}>
          <Img src={onPaper ? 'images/login_back_black.png' : 'images/login_back.png'} width={30} />
        </Tap>
      )}
      {isPerformingRequest && (
        <View style={[StyleSheet.absoluteFill, s.busy]}>
          <View style={s.wait}>
            <ActivityIndicator color={colors.white} />
          </View>
        </View>
      )}
    </FadeIn>
  );
}

const Paper = () => (
  <View style={[StyleSheet.absoluteFill, s.paper]}>
    <SoftLight />
  </View>
);

/** The colours of the picture, which may take a moment: white words stand on it. */
// biome-ignore lint/plugin: a sky
const DUSK = ['#824eb7', '#d064a3', '#fc9095', '#fa868f', '#ab4c84', '#46225f'];

/**
 * Three layers that stand in for one another: the gradient needs no loading, the app's own picture
 * serves as placeholder, and the configured one comes on top. Without a configured picture the own
 * one is the source itself and needs no placeholder. The cover belongs to the old design and is
 * dropped when `loginIndexBgOn` is set.
 */
function Ground({ hasCover }: { hasCover: boolean }) {
  const { loginIndexBg, loginIndexBgOn } = DorvZTConfigManager.instance;
  const own = 'images/login_new_bg_img.png';
  return (
    <>
      <Gradient colors={DUSK} direction="down" style={StyleSheet.absoluteFill} />
      <Img
        src={loginIndexBg || own}
        placeholder={loginIndexBg ? own : undefined}
        style={[StyleSheet.absoluteFill, s.ground]}
      />
      {hasCover && !loginIndexBgOn && <Img src="images/login_cover.png" fit="fill" style={StyleSheet.absoluteFill} />}
    </>
  );
}

/** The logo, and people below it where there is room. */
function Welcome({ page }: { page: LandingState }) {
  // The logo's height is in design units, as `Img` takes it; sums with the screen's height need
  // `w(height)` instead.
  const { isNewDesign } = page;
  const height = isNewDesign ? 100 : 110;
  // The lowest place where the logo's top may be without reaching into the buttons, as
  // `topOfButtons` counts from the bottom of the screen. Take `w(n)` as n, a screen 812 high,
  // buttons up to 300 and the new design: 812 - 300 - 100 = 412.
  const above = screen.height - topOfButtons(page) - w(height);
  // The logo keeps its place at 138 unless the screen is short; then it moves up and leaves 16
  // above the buttons. With 412 from above, min(138, 396) gives 138; on a screen 500 high it is
  // min(138, 84) = 84.
  const top = Math.min(isNewDesign ? w(138) : h(138), above - w(16));
  // What is left between logo and buttons, 412 - 138 = 274 in the example. The people need more
  // than 220, and half of the remaining 54 goes above them, so they start at 138 + 100 + 27 = 265.
  // The logo's height counts even in `oneCLickBind`, where the logo isn't drawn.
  const room = above - top;
  const people = 220;
  const logo = `images/login_${isNewDesign ? 'new_' : ''}logo.png`;
  return (
    <>
      {page.modes.loginView !== 'oneCLickBind' && (
        <Img src={logo} width={375} height={height} fit="fill" style={[s.logo, { top }]} />
      )}
      {room > w(people) && (
        <Img
          src="images/login_people.png"
          width={375}
          height={people}
          style={[s.logo, { top: top + w(height) + (room - w(people)) / 2 }]}
        />
      )}
    </>
  );
}

/** The loading page below gives way softly. */
function FadeIn({ children }: { children: React.ReactNode }) {
  // The ref keeps the first value through all renders; a new one each time would throw the page
  // back to transparent.
  const opacity = useRef(new Animated.Value(0)).current;
  // Runs once for each mount, as the value never changes. Going from one view to another within
  // the page doesn't fade again.
  useEffect(() => {
    Animated.timing(opacity, { toValue: 1, duration: 220, useNativeDriver: nativeDriver }).start();
  }, [opacity]);
  return <Animated.View style={[StyleSheet.absoluteFill, { opacity }]}>{children}</Animated.View>;
}

/**
 * `ground` is transparent so that the gradient shows until a picture is there. `busy` has no
 * colour of its own: the page stays visible around the small dark box.
 */
const s = sheet({
  paper: { backgroundColor: colors.white },
  ground: { backgroundColor: 'transparent' },
  logo: { position: 'absolute', left: 0 },
  help: { position: 'absolute', right: 15, top: 44, height: 44, justifyContent: 'center' },
  consent: { position: 'absolute', left: 0, right: 0 },
  back: {
    position: 'absolute',
    left: 8,
    top: 44,
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
  },
  busy: { alignItems: 'center', justifyContent: 'center' },
  wait: { padding: 26, borderRadius: 16, backgroundColor: colors.dusk }, // whatever lies below
});
