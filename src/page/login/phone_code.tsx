/*
 * Asks for a phone number and then for its code, both in the place of one page. One
 * `PhoneCodeState` serves the two steps: they hold no text themselves, hand each key press to it
 * and draw what it gives back. The page around it chooses colours and titles, and its remaining
 * props go to the state as its host, with `submit` taking the finished proof.
 */
import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { useBack } from '#/base/navigation';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { BesideFields } from '#/base/views/beside_fields';
import { Img } from '#/base/views/img';
import { Input } from '#/base/views/input';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { CodeBoxes } from './code_boxes';
import { type PhoneCodeHost, PhoneCodeState } from './phone_code_state';
import { openRegionPicker } from './region_picker';

/**
 * Both looks need the same keys, since the steps take whichever they get without asking which it
 * is.
 */
const looks = {
  /** Over a dark picture. */
  light: {
    ink: colors.white,
    pale: colors.pale,
    line: colors.dim,
    arrow: 'images/phone_login_arrow.png',
    clear: 'images/login_phone_clean.png',
  },
  /** On white paper. */
  dark: {
    ink: colors.ink,
    pale: colors.faint,
    line: colors.off,
    arrow: 'images/phone_login_arrow_new.png',
    clear: 'images/login_phone_clean_new.png',
  },
};
/**
 * Taken from `dark`, so a key added there has to be added to `light` too, or `colours` no longer
 * fits the steps.
 */
type Look = (typeof looks)['dark'];

/**
 * What `PhoneCode` doesn't pick out by name reaches the state through `...host`. A new prop that
 * is just for the looks must be picked out there, or it ends up in the host.
 */
interface PhoneCodeProps extends PhoneCodeHost {
  title: string;
  /** Over the code, where that isn't the same. */
  codeTitle?: string;
  /**
   * A name and not the colours themselves, so that callers can't mix the two sets.
   */
  look: keyof typeof looks;
  /** The number may be from another country. */
  anyRegion?: boolean;
}

/** Asks for a phone number, then for the code that was sent to it. */
export function PhoneCode({ title, codeTitle = title, look, anyRegion, ...host }: PhoneCodeProps) {
  const state = useModel(() => new PhoneCodeState(host));
  const colours = looks[look];
  // Lets the step back lead from the code to the number before the page around it is left.
  useBack(() => state.goBack());
  return (
    <BesideFields style={s.page}>
      <Txt size={30} weight={600} color={colours.ink}>
        {state.step === 'phone' ? title : codeTitle}
      </Txt>
      {state.step === 'phone' ? (
        <PhoneStep state={state} look={colours} anyRegion={anyRegion} />
      ) : (
        <CodeStep state={state} look={colours} />
      )}
    </BesideFields>
  );
}

/**
 * The region shows where the page allows it and the configuration does too. The picker gets no
 * callback: the state learns of a new region from the event `change-phone-code`. The hint is a
 * space when there is nothing to say, which keeps its line and so the button in place. `isPale`
 * merely tells that the number isn't ready; `state.next` checks it again and says what is wrong.
 */
function PhoneStep({ state, look, anyRegion }: { state: PhoneCodeState; look: Look; anyRegion?: boolean }) {
  return (
    <>
      <View style={[s.line, { borderColor: look.line }]}>
        {anyRegion && DorvZTConfigManager.instance.countryCodeOpen && (
          <Tap role="button" aria-label="选择国家和地区" onPress={openRegionPicker} style={s.region}>
            <Txt size={20} weight={600} color={look.ink}>
              +{state.regionCode}
            </Txt>
            <Img src={look.arrow} width={16} style={s.arrow} />
          </Tap>
        )}
        <Input
          autoFocus
          value={state.phone}
          onChangeText={(text) => state.typePhone(text)}
          placeholder="输入手机号码"
          placeholderTextColor={look.pale}
          keyboardType="number-pad"
          textContentType="telephoneNumber"
          autoComplete="tel"
          size={20}
          color={look.ink}
          style={[s.number, state.phone !== '' && s.typed]}
        />
        {state.phone !== '' && (
          <Tap role="button" aria-label="清空" hitSlop={w(10)} onPress={() => state.clearPhone()}>
            <Img src={look.clear} width={20} />
          </Tap>
        )}
      </View>
      <Txt size={12} color={look.pale} style={s.hint}>
        {state.needsEleven ? '请输入11位手机号' : ' '}
      </Txt>
      <JhButton text="下一步" isPale={!state.canGoOn} onPressed={state.next} style={s.button} />
    </>
  );
}

/**
 * The button is pale while seconds are left and gets its colour back at 0. `state.retry` does its
 * own check, so a tap during the countdown asks for nothing.
 */
function CodeStep({ state, look }: { state: PhoneCodeState; look: Look }) {
  return (
    <>
      <Txt size={14} color={look.pale} style={s.sent}>
        {`已发送到：${state.number}`}
      </Txt>
      <CodeBoxes code={state.code} onChange={(code) => state.typeCode(code)} ink={look.ink} line={look.line} />
      <View style={s.gap} />
      <JhButton text={state.retryText} isPale={!!state.secondsLeft} onPressed={state.retry} style={s.button} />
    </>
  );
}

/**
 * `number` is as high as `line`, so a tap anywhere in the line's height reaches the field. `typed`
 * is added once there is text, which leaves the placeholder thin and without wide spacing.
 */
const s = sheet({
  page: { flex: 1, paddingTop: 124, paddingHorizontal: 36 },
  line: { flexDirection: 'row', alignItems: 'center', height: 56, marginTop: 36, borderBottomWidth: 1 },
  region: { flexDirection: 'row', alignItems: 'center', marginRight: 14 },
  arrow: { marginLeft: 4, transform: [{ rotate: '-90deg' }] },
  number: { flex: 1, height: 56, letterSpacing: 0 },
  typed: { fontWeight: 600, letterSpacing: 2 },
  hint: { marginTop: 10, lineHeight: 16 },
  sent: { marginTop: 12, letterSpacing: 0.3 },
  gap: { height: 40 },
  button: { marginTop: 18 },
});
