import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { QrCode } from '#/components/qr_code';
import { settings } from '#/config/settings';
import { greetingTexts } from './rules';

/** How paid greetings go, and who helps with them. */
export const showRules = () =>
  void showConfirmDialog(
    { title: '规则说明', content: <Rules />, singleButton: true, confirmText: '我知道了' },
    { dismissible: true },
  );

const Rules = () => (
  <View>
    {greetingTexts().rules.map(({ title, content }) => (
      <View key={title} style={s.rule}>
        <Txt size={14} weight={500} color={colors.ink}>
          {title.trim()}
        </Txt>
        <Txt size={12} color={colors.muted} style={s.words}>
          {content}
        </Txt>
      </View>
    ))}
    <Trainer />
  </View>
);

/** The last rule asks the matchmaker to scan this code. */
const Trainer = () => (
  <View style={s.trainer}>
    <QrCode text={`tel:${settings.serviceTelephone}`} size={92} />
    <Txt size={12} color={colors.bronze}>
      培训老师 {settings.serviceTelephone}
    </Txt>
    <Img src="images/live_official_tag.png" width={42} height={16} style={s.clear} />
  </View>
);

const s = sheet({
  rule: { marginBottom: 12, gap: 4 },
  words: { lineHeight: 18 },
  trainer: { marginTop: 8, marginBottom: 4, gap: 6, alignItems: 'center' },
  clear: { backgroundColor: 'transparent' },
});
