import { View } from 'react-native';
import { showDialog } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { WechatUtil } from '#/features/chat/relation/wechat_util';

const BENEFITS = [
  ['three', '督导维权', '平台遭遇不公平事件，督导帮你维权'],
  ['two', '资源福利', '有资源和福利时，督导第一时间通知'],
  ['one', '问题解答', '平台遇到任何问题，督导帮你及时解答'],
] as const;

/** Asks matchmakers to add their supervisor before they withdraw. */
export const showOfficialNotice = () => showDialog(<CashDrawDialogPage />);

const CashDrawDialogPage = () => (
  <View role="dialog" aria-label="官方公告" style={s.card}>
    <Img src="images/cash_draw_dialog_head.png" width={300} height={122} style={s.head} />
    <View style={s.heading}>
      <View style={s.line} />
      <Txt size={18} weight={600} color={colors.ink}>
        官方公告
      </Txt>
      <View style={s.line} />
    </View>
    <Txt size={14} color={colors.muted} style={s.words}>
      为了平台的秩序，官方要求所有红娘/月老务必添加官方督导，请添加后提现
    </Txt>
    {BENEFITS.map(([icon, title, about]) => (
      <View key={icon} style={s.benefit}>
        <Img src={`images/cash_draw_${icon}.png`} width={40} height={40} style={s.clear} />
        <View style={s.about}>
          <Txt size={16} weight={600} color={colors.ink}>
            {title}
          </Txt>
          <Txt size={12} color={colors.faint} lines={1} adjustsFontSizeToFit>
            {about}
          </Txt>
        </View>
      </View>
    ))}
    <JhButton
      guard
      text="点我添加"
      onPressed={() => void WechatUtil.handleJumpToMiniProgram('wallet')}
      style={s.button}
    />
  </View>
);

const s = sheet({
  card: { width: 300, marginTop: 40, paddingBottom: 22, borderRadius: 20, backgroundColor: colors.card },
  head: { marginTop: -40, borderTopLeftRadius: 20, borderTopRightRadius: 20, backgroundColor: 'transparent' },
  clear: { backgroundColor: 'transparent' },
  heading: { marginTop: 16, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 10 },
  line: { width: 26, height: 1, backgroundColor: colors.off },
  words: { marginTop: 10, marginBottom: 8, marginHorizontal: 24, lineHeight: 21, textAlign: 'center' },
  benefit: { marginTop: 10, marginHorizontal: 20, flexDirection: 'row', alignItems: 'center', gap: 12 },
  about: { flex: 1, gap: 3 },
  button: { marginTop: 22, marginHorizontal: 24 },
});
