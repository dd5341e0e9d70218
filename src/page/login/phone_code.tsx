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
type Look = (typeof looks)['dark'];

interface PhoneCodeProps extends PhoneCodeHost {
  title: string;
  /** Over the code, where that isn't the same. */
  codeTitle?: string;
  look: keyof typeof looks;
  /** The number may be from another country. */
  anyRegion?: boolean;
}

/** Asks for a phone number, then for the code that was sent to it. */
export function PhoneCode({ title, codeTitle = title, look, anyRegion, ...host }: PhoneCodeProps) {
  const s = useModel(() => new PhoneCodeState(host));
  const colours = looks[look];
  useBack(() => s.goBack());
  return (
    <BesideFields style={styles.page}>
      <Txt size={30} weight={600} color={colours.ink}>
        {s.step === 'phone' ? title : codeTitle}
      </Txt>
      {s.step === 'phone' ? (
        <PhoneStep s={s} look={colours} anyRegion={anyRegion} />
      ) : (
        <CodeStep s={s} look={colours} />
      )}
    </BesideFields>
  );
}

function PhoneStep({ s, look, anyRegion }: { s: PhoneCodeState; look: Look; anyRegion?: boolean }) {
  return (
    <>
      <View style={[styles.line, { borderColor: look.line }]}>
        {anyRegion && DorvZTConfigManager.instance.countryCodeOpen && (
          <Tap role="button" aria-label="选择国家和地区" onPress={openRegionPicker} style={styles.region}>
            <Txt size={20} weight={600} color={look.ink}>
              +{s.regionCode}
            </Txt>
            <Img src={look.arrow} width={16} style={styles.arrow} />
          </Tap>
        )}
        <Input
          autoFocus
          value={s.phone}
          onChangeText={(text) => s.typePhone(text)}
          placeholder="输入手机号码"
          placeholderTextColor={look.pale}
          keyboardType="number-pad"
          textContentType="telephoneNumber"
          autoComplete="tel"
          size={20}
          color={look.ink}
          style={[styles.number, s.phone !== '' && styles.typed]}
        />
        {s.phone !== '' && (
          <Tap role="button" aria-label="清空" hitSlop={w(10)} onPress={() => s.clearPhone()}>
            <Img src={look.clear} width={20} />
          </Tap>
        )}
      </View>
      <Txt size={12} color={look.pale} style={styles.hint}>
        {s.needsEleven ? '请输入11位手机号' : ' '}
      </Txt>
      <JhButton text="下一步" isPale={!s.canGoOn} onPressed={s.next} style={styles.button} />
    </>
  );
}

function CodeStep({ s, look }: { s: PhoneCodeState; look: Look }) {
  return (
    <>
      <Txt size={14} color={look.pale} style={styles.sent}>
        {`已发送到：${s.number}`}
      </Txt>
      <CodeBoxes code={s.code} onChange={(code) => s.typeCode(code)} ink={look.ink} line={look.line} />
      <View style={styles.gap} />
      <JhButton text={s.retryText} isPale={!!s.secondsLeft} onPressed={s.retry} style={styles.button} />
    </>
  );
}

const styles = sheet({
  page: { flex: 1, paddingTop: 124, paddingHorizontal: 36 },
  line: { flexDirection: 'row', alignItems: 'center', height: 56, marginTop: 36, borderBottomWidth: 1 },
  region: { flexDirection: 'row', alignItems: 'center', marginRight: 14 },
  arrow: { marginLeft: 4, transform: [{ rotate: '-90deg' }] },
  number: { flex: 1, minWidth: 0, height: 56, letterSpacing: 0 },
  typed: { fontWeight: 600, letterSpacing: 2 },
  hint: { marginTop: 10, lineHeight: 16 },
  sent: { marginTop: 12, letterSpacing: 0.3 },
  gap: { height: 40 },
  button: { marginTop: 18 },
});
