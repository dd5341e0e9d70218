import { ScrollView, View } from 'react-native';
import { useModel } from '#/base/controller';
import { nav } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { JhButton } from '#/components/jh_button';
import { Dadavav } from '#/model/dadavav';
import { AccountInfoState } from './account_info_state';

/** Tells the user what closing the account costs. */
export default function CancellationAccountInfoPage() {
  const state = useModel(() => new AccountInfoState());
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="申请注销账号" />
      <ScrollView style={s.list} contentContainerStyle={{ padding: w(24), paddingTop: w(12) }}>
        <Txt size={18} weight={500} color={colors.ink} style={s.warning}>
          你的账号将立即停用，如果您在30天内重新登录，它将被重新启用。若30天内未登录，您的数据将被永久删除。
        </Txt>
        <Loss text="身份、账户信息、会员、贵族等权限" />
        <Loss text="背包中的所有道具礼物" />
        <Loss text="账户钻石: " value={state.diamonds} />
        <Loss text="可提现金额: " value={state.money} />
        {Dadavav.instance.isMatchmaker() && (
          <>
            {!!state.apprentices && <Loss text="师徒关系: " value={state.apprentices} />}
            <Loss text="注销后，如果您本人使用其他账号申请成为红娘，仅可绑定官方师傅" />
          </>
        )}
      </ScrollView>
      <View style={[s.foot, { paddingBottom: w(20) + screen.bottom }]}>
        <Tap role="checkbox" aria-checked={state.isAgreed} onPress={state.toggle} style={s.agreement}>
          <Img src={`images/checkbox_${state.isAgreed ? 'checked' : 'normal'}.png`} width={18} height={18} />
          <Txt size={14} color={colors.muted}>
            我已阅读且同意《注销须知》
          </Txt>
        </Tap>
        <JhButton
          text="确认注销"
          onPressed={state.isAgreed ? () => void nav.push('cancellation_reasons') : undefined}
          kind="destructive"
          width={260}
        />
      </View>
    </View>
  );
}

const Loss = ({ text, value }: { text: string; value?: string }) => (
  <View style={s.loss}>
    <View style={s.dot} />
    <Txt size={14} color={colors.muted} style={s.words}>
      {text}
      {!!value && (
        <Txt weight={500} color={colors.danger}>
          {value}
        </Txt>
      )}
    </Txt>
  </View>
);

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  list: { flex: 1 },
  warning: { lineHeight: 27, marginBottom: 20 },
  loss: { flexDirection: 'row', marginBottom: 14 },
  dot: { width: 6, height: 6, marginTop: 8, marginRight: 10, borderRadius: 3, backgroundColor: colors.danger },
  words: { flex: 1, lineHeight: 22, fontVariant: ['tabular-nums'] },
  foot: { alignItems: 'center', paddingTop: 8 },
  agreement: { flexDirection: 'row', alignItems: 'center', gap: 8, height: 44, paddingHorizontal: 16, marginBottom: 6 },
});
