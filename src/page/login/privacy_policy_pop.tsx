import { ScrollView, StyleSheet, View } from 'react-native';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { openPrivacy, openTerms } from './consent_dialog';

const SOFT = colors.muted;
const POINTS = [
  '我们非常重视您的个人信息和隐私保护。为了消息推送与安全风控，我们可能申请设备权限，收集设备信息、硬件地址、唯一设备识别码、日志信息、已安装应用列表和手机号码；为了下载和缓存文件，我们可能申请存储权限。我们会依法收集、使用和共享这些信息。',
  '为了在您的动态中展示所在位置，或为您扩大推荐范围，我们可能申请位置权限。',
  '上述权限，以及摄像头、麦克风、相册、存储和定位等敏感权限，均不会默认或强制开启。',
  '未经您的同意，我们不会出售或出租您的任何信息。',
  '您可以查询、更正和删除您的个人信息，我们也提供账号注销和投诉渠道。',
];

/** Tells what the app needs to know of its user, before anything else. There is no way round it. */
export function PrivacyPolicyPop({ callback }: { callback: () => void }) {
  return (
    <View style={[StyleSheet.absoluteFill, s.layer]}>
      <View style={[s.card, { maxHeight: screen.height * 0.72 }]}>
        <Txt size={18} weight={600} color={colors.ink} style={s.title}>
          个人信息保护指引
        </Txt>
        <ScrollView style={s.body}>
          <Txt size={14} color={SOFT} style={s.words}>
            感谢您使用同城暖柚，欢迎您点击查看
            <Txt role="link" color={colors.accent} onPress={openTerms}>
              《同城暖柚用户服务协议》
            </Txt>
            和
            <Txt role="link" color={colors.accent} onPress={openPrivacy}>
              《同城暖柚用户隐私政策》
            </Txt>
            ，如您同意，请点击“同意”并接受我们的服务，感谢您的信任！
          </Txt>
          {POINTS.map((point, i) => (
            <Txt key={point} size={14} color={SOFT} style={s.words}>
              {`${i + 1}. ${point}`}
            </Txt>
          ))}
          <View style={{ height: w(16) }} />
        </ScrollView>
        <JhButton text="同意并继续" guard onPressed={callback} style={s.agree} />
      </View>
    </View>
  );
}

const s = sheet({
  layer: { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.shade },
  card: { width: 311, borderRadius: 20, backgroundColor: colors.card },
  title: { marginTop: 26, textAlign: 'center' },
  body: { marginTop: 14, marginHorizontal: 24, flexGrow: 0, flexShrink: 1 },
  words: { lineHeight: 23, marginBottom: 10 },
  agree: { margin: 24, marginTop: 10 },
});
