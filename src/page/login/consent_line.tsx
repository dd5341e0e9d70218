import { useEffect, useRef } from 'react';
import { Animated, View } from 'react-native';
import { nativeDriver } from '#/base/motion';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { jverifyPreLogin } from '#/features/login/jverify_pre_login';
import type { Consent } from './consent';
import { openCarrierTerms, openPrivacy, openTerms } from './consent_dialog';

/** The box to tick, and what is agreed to with it. `onPaper`: over white. */
export function ConsentLine({ consent, onPaper }: { consent: Consent; onPaper: boolean }) {
  const { protocolPreAgreed, shakesBox, selectedProtocol, protocolShaking } = consent;
  const { oprProtocal } = jverifyPreLogin;
  const [plain, link] = onPaper ? [colors.faint, colors.muted] : [colors.pale, colors.white];
  const box = (state: string) => `images/login_index_protocol_${state}${onPaper ? '_new' : ''}.png`;
  const toggle = protocolPreAgreed ? undefined : () => consent.toggle();
  return (
    <Shaking on={protocolShaking}>
      {!protocolPreAgreed && (
        <Tap role="checkbox" aria-label="同意协议" aria-checked={selectedProtocol} onPress={toggle} style={s.box}>
          {/* Both are there from the start, so that a tap shows the other one at once; so is what points at them. */}
          <Img src={box('un_select')} width={16} height={16} style={selectedProtocol && s.unseen} />
          <Img src={box('select')} width={16} height={16} style={[s.tick, !selectedProtocol && s.unseen]} />
        </Tap>
      )}
      <Txt size={12} color={plain} style={s.words}>
        <Txt onPress={toggle}>{protocolPreAgreed ? '登录注册代表同意' : '我已阅读并同意'}</Txt>
        <Document name="用户协议" open={openTerms} colour={link} />
        {' 和'}
        <Document name="隐私政策" open={openPrivacy} colour={link} />
        {!!oprProtocal && ' 以及'}
        {!!oprProtocal && <Document name={oprProtocal} open={openCarrierTerms} colour={link} />}
      </Txt>
      {shakesBox && (
        <View style={[s.tips, !protocolShaking && s.unseen]} pointerEvents="none">
          <Img src="images/login_index_protocol_tips.png" width={175} />
        </View>
      )}
    </Shaking>
  );
}

const Document = ({ name, open, colour }: { name: string; open: () => void; colour: string }) => (
  <Txt role="link" color={colour} onPress={open}>
    {` ${name}`}
  </Txt>
);

/** Three times to and fro. */
function Shaking({ on, children }: { on: boolean; children: React.ReactNode }) {
  const place = useRef(new Animated.Value(0)).current;
  useEffect(() => {
    if (!on) return;
    const steps = [1, -1, 1, -1, 1, -1, 0];
    Animated.sequence(
      steps.map((toValue) => Animated.timing(place, { toValue, duration: 70, useNativeDriver: nativeDriver })),
    ).start();
  }, [on, place]);
  const translateX = place.interpolate({ inputRange: [-1, 1], outputRange: [-8, 8] });
  return <Animated.View style={[s.line, { transform: [{ translateX }] }]}>{children}</Animated.View>;
}

const s = sheet({
  line: { flexDirection: 'row', justifyContent: 'center', marginHorizontal: 24 },
  box: {
    width: 40,
    marginLeft: -12,
    marginVertical: -12,
    paddingVertical: 12,
    alignItems: 'flex-end',
    paddingRight: 6,
  },
  tick: { position: 'absolute', right: 6, top: 12 },
  unseen: { opacity: 0 },
  words: { flexShrink: 1, lineHeight: 18 },
  tips: { position: 'absolute', left: 4, top: -42 },
});
