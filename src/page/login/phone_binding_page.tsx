/*
 * Shows the page that binds a phone number, in three views that follow `state.loginView`: the SIM
 * card's number with one button, typing a number and its code, and the confirmation.
 * `PhoneBindingState` decides which of them is seen, and the parts here just call its methods. The
 * number and the carrier's words come from the shared `jverifyPreLogin`, not from the state.
 */
import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { nav, useBack, useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { JhButton } from '#/components/jh_button';
import { SoftLight } from '#/components/soft_light';
import { jverifyPreLogin } from '#/features/login/jverify_pre_login';
import { openCarrierTerms } from './consent_dialog';
import { PhoneBindingState } from './phone_binding_state';
import { PhoneCode } from './phone_code';

/** Binds a phone number to an account that was opened with WeChat or Apple. */
export default function NotBinddingWechatLogin({ source }: { source: string }) {
  const state = useModel(() => new PhoneBindingState(source));
  // Answers true just for the step from typing back to the SIM card's number. The header's arrow
  // calls `nav.back()` so that it doesn't need to know which view is open.
  useBack(() => state.goBack());
  // The header is written after the content so that its arrow lies on top. Once the number is
  // bound it is gone, and the button of `Complete` leads out.
  return (
    <View style={s.page}>
      <SoftLight />
      {state.loginView === 'oneClickIndex' && <OneClick state={state} />}
      {state.loginView === 'phoneCode' && (
        <PhoneCode title="绑定手机号" codeTitle="输入4位验证码" look="dark" submit={state.bindByCode} />
      )}
      {state.loginView === 'complete' ? (
        <Complete />
      ) : (
        <View style={s.head}>
          <CommonHeaderWidget onBack={() => nav.back()} />
        </View>
      )}
    </View>
  );
}

/**
 * The button gets the same `Act` twice: as `act`, to follow its progress, and in `onPressed`, to
 * run it. The promise is dropped on purpose, since `state` itself moves the page on or tells of a
 * refusal.
 */
function OneClick({ state }: { state: PhoneBindingState }) {
  // Read anew at each render and not watched here, so it takes the state's `update()` after
  // `preLogin` to bring them onto the page. Without a name for the carrier's terms, the line about
  // agreeing to them is left out.
  const { securityNum, oprSlogan, oprProtocal } = jverifyPreLogin;
  return (
    <View style={s.content}>
      <Txt size={24} weight={600} color={colors.ink} style={s.title}>
        {'为了您的账号安全\n请您绑定手机号'}
      </Txt>
      <Txt size={30} weight={600} color={colors.ink} style={s.number}>
        {securityNum}
      </Txt>
      <Txt size={12} color={colors.faint} style={s.slogan}>
        {oprSlogan}
      </Txt>
      <JhButton text="本机号码一键绑定" act={state.oneClick} width={260} onPressed={() => void state.oneClick.run()} />
      <Tap role="button" onPress={() => state.typeNumber()} style={s.other}>
        <Txt size={16} color={colors.muted}>
          绑定其他手机号
        </Txt>
      </Tap>
      {!!oprProtocal && (
        <Txt size={12} color={colors.faint} style={[s.terms, { bottom: w(24) + screen.bottom }]}>
          {'绑定即代表已阅读并同意 '}
          <Txt role="link" color={colors.muted} onPress={openCarrierTerms}>
            {oprProtocal}
          </Txt>
        </Txt>
      )}
    </View>
  );
}

/**
 * Closes the route that it stands on instead of going a step back: the number is bound, and there
 * is no earlier view to return to.
 */
function Complete() {
  const route = useRoute();
  return (
    <View style={s.content}>
      <Img src="images/login_complete.png" width={96} style={s.done} />
      <Txt size={24} weight={600} color={colors.ink}>
        恭喜你
      </Txt>
      <Txt size={16} color={colors.faint} style={s.slogan}>
        完成手机号绑定
      </Txt>
      <JhButton text="确认" width={260} onPressed={() => route.close()} />
    </View>
  );
}

/**
 * `box-none` lets taps through the empty parts of the header to the content below it. `number` has
 * a least height so that the lines under it don't jump when the number arrives. The bottom of
 * `terms` is set where it is used, as it depends on the screen.
 */
const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  head: { position: 'absolute', left: 0, right: 0, top: 0, pointerEvents: 'box-none' },
  content: { flex: 1, alignItems: 'center' },
  title: { marginTop: 140, lineHeight: 34, textAlign: 'center' },
  number: { marginTop: 48, minHeight: 44, letterSpacing: 2, fontVariant: ['tabular-nums'] },
  slogan: { marginTop: 8, marginBottom: 40 },
  other: { marginTop: 10, paddingVertical: 10, paddingHorizontal: 20 },
  terms: { position: 'absolute' },
  done: { marginTop: 180, marginBottom: 24 },
});
