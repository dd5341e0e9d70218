import { type ReactNode, useRef } from 'react';
import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { BesideFields } from '#/base/views/beside_fields';
import { Img } from '#/base/views/img';
import { Input, type InputHandle } from '#/base/views/input';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { JhButton } from '#/components/jh_button';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { openRegionPicker } from '../region_picker';
import { ClosingCodeState, type ClosingReason } from './code_state';

/** The last page on the way to closing an account. */
export default function CancellationCodePage(reason: ClosingReason) {
  const state = useModel(() => new ClosingCodeState(reason));
  const code = useRef<InputHandle>(null);
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="手机号码验证" />
      <BesideFields style={s.content}>
        <Row problem={state.needsEleven && '请输入11位手机号'}>
          {DorvZTConfigManager.instance.countryCodeOpen ? (
            <Tap role="button" aria-label="选择国家和地区" onPress={openRegionPicker} style={[s.label, s.region]}>
              <Txt size={16} weight={500} color={colors.ink}>
                +{state.regionCode}
              </Txt>
              <Img src="images/phone_login_arrow_new.png" width={14} style={s.arrow} />
            </Tap>
          ) : (
            <Label text="手机号" />
          )}
          <Input
            aria-label="手机号"
            value={state.phone}
            onChangeText={(text) => state.typePhone(text)}
            placeholder="请输入注册手机号"
            keyboardType="number-pad"
            textContentType="telephoneNumber"
            autoComplete="tel"
            size={16}
            color={colors.ink}
            style={s.input}
          />
        </Row>
        <Row problem={state.needsFour && '请输入4位数字验证码'}>
          <Label text="验证码" />
          <Input
            ref={code}
            aria-label="验证码"
            value={state.code}
            onChangeText={(text) => state.typeCode(text)}
            placeholder="请输入验证码"
            keyboardType="number-pad"
            textContentType="oneTimeCode"
            autoComplete="one-time-code"
            size={16}
            color={colors.ink}
            style={s.input}
          />
          <Tap role="button" onPress={() => state.ask() && code.current?.focus()} style={s.ask}>
            <Txt size={14} weight={500} color={state.secondsLeft ? colors.faint : colors.accent} style={s.digits}>
              {state.askText}
            </Txt>
          </Tap>
        </Row>
        <Txt size={14} color={colors.faint} style={s.terms}>
          我已阅读且同意《注销须知》
        </Txt>
        <JhButton
          text="确认注销"
          kind="destructive"
          width={260}
          act={state.closing}
          onPressed={() => void state.closing.run()}
          style={s.close}
        />
      </BesideFields>
    </View>
  );
}

const Label = ({ text }: { text: string }) => (
  <Txt size={16} weight={500} color={colors.ink} style={s.label}>
    {text}
  </Txt>
);

const Row = ({ problem, children }: { problem: string | false; children: ReactNode }) => (
  <>
    <View style={s.row}>{children}</View>
    <Txt size={12} color={colors.danger} style={s.problem}>
      {problem || ' '}
    </Txt>
  </>
);

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  content: { flex: 1, paddingTop: 12, paddingHorizontal: 24 },
  row: { flexDirection: 'row', alignItems: 'center', height: 56, borderBottomWidth: 0.5, borderColor: colors.off },
  label: { width: 72 },
  region: { flexDirection: 'row', alignItems: 'center', height: 44 },
  arrow: { marginLeft: 4, transform: [{ rotate: '-90deg' }] },
  input: { flex: 1, height: 56 },
  ask: { height: 44, paddingLeft: 12, justifyContent: 'center' },
  digits: { fontVariant: ['tabular-nums'] },
  problem: { marginTop: 6, marginBottom: 4, lineHeight: 16 },
  terms: { marginTop: 48, marginBottom: 16, textAlign: 'center' },
  close: { alignSelf: 'center' },
});
