import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useRedraw } from '#/base/controller';
import { h, sheet, w } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { jverifyPreLogin } from '#/features/login/jverify_pre_login';
import type { LandingState } from './landing_state';

/** How far the buttons reach up from the lower edge. */
export function topOfButtons(page: LandingState) {
  if (page.modes.loginView === 'init') return phoneButtonAt(page) + w(52);
  return w(oneClickAt(page) + (hasOtherNumber(page) ? 216 : 150));
}

// The distance of each from the lower edge.
const phoneButtonAt = ({ isNewDesign }: LandingState) => (isNewDesign ? h(135) : w(225));
const oneClickAt = ({ modes, isNewDesign }: LandingState) =>
  modes.loginView === 'oneCLickBind' ? 129 : isNewDesign ? 160 : 225;

/** The one-click login has a second button. */
const hasOtherNumber = ({ modes, isNewDesign }: LandingState) => modes.loginView === 'oneCLickBind' || !isNewDesign;

/** The number of the SIM card, and the button that takes it. */
export function OneClick({ page }: { page: LandingState }) {
  const { modes } = page;
  const isBinding = modes.loginView === 'oneCLickBind';
  const verb = isBinding ? '绑定' : '登录';
  return (
    <View style={[s.block, { bottom: w(oneClickAt(page)) }]}>
      <Txt size={30} weight={600} color={colors.white} style={s.number}>
        {jverifyPreLogin.securityNum}
      </Txt>
      <View style={s.slogan}>
        <Txt size={12} color={colors.white}>
          {jverifyPreLogin.oprSlogan}
        </Txt>
      </View>
      <JhButton
        text={`本机号码一键${verb}`}
        width={303}
        act={modes.oneClick}
        onPressed={modes.oneClickLogin}
        style={s.main}
      />
      {hasOtherNumber(page) && (
        <Tap sinks role="button" onPress={modes.goPhoneCodeLogin} style={[s.button, s.other]}>
          <Txt size={18} color={colors.white}>
            {isBinding ? '绑定其他手机号码' : '其他手机号码登录'}
          </Txt>
        </Tap>
      )}
    </View>
  );
}

export const PhoneButton = ({ page }: { page: LandingState }) => (
  <View style={[s.block, { bottom: phoneButtonAt(page) }]}>
    <JhButton icon="phone-fill" text="手机号登录/注册" width={303} onPressed={page.modes.phoneLogin} style={s.main} />
  </View>
);

/** Where there is another way, it is offered below. */
export function OtherAccounts({ page }: { page: LandingState }) {
  return page.isNewDesign ? <OtherNumber page={page} /> : <WechatAndApple page={page} />;
}

function OtherNumber({ page: { modes } }: { page: LandingState }) {
  const go = () => {
    maidianApi.upload('phone_click_other', 'click', {}, { realTime: true });
    modes.goPhoneCodeLogin();
  };
  return (
    <View style={[s.block, { bottom: w(105) }]}>
      <Tap role="button" onPress={go} style={s.link}>
        <Txt size={14} color={colors.white}>
          其他登录方式
        </Txt>
      </Tap>
    </View>
  );
}

function WechatAndApple({ page: { modes, isWechatInstalled, apple } }: { page: LandingState }) {
  useRedraw(apple);
  const hasApple = apple?.appleLoginAvailable;
  if (!isWechatInstalled && !hasApple) return null;
  return (
    <>
      <View style={[s.block, s.separator, { bottom: w(167) }]}>
        <View style={s.hairline} />
        <Txt size={12} color={colors.pale}>
          其他登录方式
        </Txt>
        <View style={s.hairline} />
      </View>
      <View style={[s.block, s.accounts, { bottom: w(87) }]}>
        {isWechatInstalled && (
          <Tap sinks guard="own" role="button" aria-label="微信登录" onPress={modes.wechatLogin}>
            <Img src="images/wechat_login.png" width={48} />
          </Tap>
        )}
        {hasApple && (
          <Tap sinks guard="own" role="button" onPress={modes.appleLogin} style={s.apple}>
            <Img src="images/apple_login_icon.png" width={32} />
            <Txt size={16} weight={500} color={colors.ink}>
              通过Apple登录
            </Txt>
          </Tap>
        )}
      </View>
    </>
  );
}

const s = sheet({
  block: { position: 'absolute', left: 0, right: 0, alignItems: 'center' },
  number: { letterSpacing: 2, fontVariant: ['tabular-nums'] },
  slogan: {
    marginTop: 8,
    marginBottom: 22,
    paddingHorizontal: 10,
    paddingVertical: 3,
    borderRadius: 12,
    backgroundColor: colors.glass,
  },
  button: {
    flexDirection: 'row',
    width: 303,
    height: 48,
    borderRadius: 24,
    alignItems: 'center',
    justifyContent: 'center',
  },
  main: { boxShadow: shadows.float },
  other: {
    marginTop: 14,
    borderWidth: 1,
    borderColor: colors.dim,
    backgroundColor: colors.glass,
  },
  link: { paddingVertical: 10, paddingHorizontal: 20 },
  separator: { flexDirection: 'row', justifyContent: 'center', gap: 12 },
  hairline: { width: 60, height: 0.5, backgroundColor: colors.dim },
  accounts: { flexDirection: 'row', justifyContent: 'center', gap: 20 },
  apple: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 48,
    gap: 6,
    paddingLeft: 10,
    paddingRight: 20,
    borderRadius: 24,
    backgroundColor: colors.card,
  },
});
