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
  const s = useModel(() => new AccountInfoState());
  return (
    <View style={styles.page}>
      <CommonHeaderWidget title="申请注销账号" />
      <ScrollView style={styles.list} contentContainerStyle={{ padding: w(24), paddingTop: w(12) }}>
        <Txt size={18} weight={500} color={colors.ink} style={styles.warning}>
          你的账号将立即停用，如果您在30天内重新登录，它将被重新启用。若30天内未登录，您的数据将被永久删除。
        </Txt>
        <Loss text="身份、账户信息、会员、贵族等权限" />
        <Loss text="背包中的所有道具礼物" />
        <Loss text="账户钻石: " value={s.diamonds} />
        <Loss text="可提现金额: " value={s.money} />
        {Dadavav.instance.isMatchmaker() && (
          <>
            {!!s.apprentices && <Loss text="师徒关系: " value={s.apprentices} />}
            <Loss text="注销后，如果您本人使用其他账号申请成为红娘，仅可绑定官方师傅" />
          </>
        )}
      </ScrollView>
      <View style={[styles.foot, { paddingBottom: w(20) + screen.bottom }]}>
        <Tap role="checkbox" aria-checked={s.isAgreed} onPress={s.toggle} style={styles.agreement}>
          <Img src={`images/checkbox_${s.isAgreed ? 'checked' : 'normal'}.png`} width={18} height={18} />
          <Txt size={14} color={colors.muted}>
            我已阅读且同意《注销须知》
          </Txt>
        </Tap>
        <JhButton
          text="确认注销"
          onPressed={s.isAgreed ? () => void nav.push('cancellation_reasons') : undefined}
          kind="destructive"
          width={260}
        />
      </View>
    </View>
  );
}

const Loss = ({ text, value }: { text: string; value?: string }) => (
  <View style={styles.loss}>
    <View style={styles.dot} />
    <Txt size={14} color={colors.muted} style={styles.words}>
      {text}
      {!!value && (
        <Txt weight={500} color={colors.danger}>
          {value}
        </Txt>
      )}
    </Txt>
  </View>
);

const styles = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  list: { flex: 1 },
  warning: { lineHeight: 27, marginBottom: 20 },
  loss: { flexDirection: 'row', marginBottom: 14 },
  dot: { width: 6, height: 6, marginTop: 8, marginRight: 10, borderRadius: 3, backgroundColor: colors.danger },
  words: { flex: 1, lineHeight: 22, fontVariant: ['tabular-nums'] },
  foot: { alignItems: 'center', paddingTop: 8 },
  agreement: { flexDirection: 'row', alignItems: 'center', gap: 8, height: 44, paddingHorizontal: 16, marginBottom: 6 },
});
