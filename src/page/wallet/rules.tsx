import { ScrollView, View } from 'react-native';
import { activityAction } from '#/api/activity_action';
import type { ChangeType } from '#/api/pay_action';
import { toastFailure } from '#/api/request';
import { whileHere } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { CloseCorner } from '#/components/close_corner';
import { showQuestion } from '#/utils/dialog_util';
import { ShowProgressHud } from '#/utils/show_progress_hud';

const TITLES: Record<ChangeType, string> = { coin: '收益红包提现规则', gold: '活动红包提现规则' };

/** Shows the withdrawal rules of a wallet. */
export async function showWithdrawalRules(of: ChangeType) {
  const answer = await whileHere(ShowProgressHud.during(activityAction.doGetWithdrawRule(of)));
  if (!answer) return;
  const rules = answer.read((list) => list.map(String));
  if (rules?.length) void showQuestion(<CashDrawRulePage title={TITLES[of]} rules={rules} />);
  else if (!rules) toastFailure(answer);
}

const CashDrawRulePage = ({ title, rules }: { title: string; rules: readonly string[] }) => (
  <View role="dialog" aria-label={title} style={s.card}>
    <Txt size={18} weight={600} color={colors.ink} style={s.title}>
      {title}
    </Txt>
    <ScrollView showsVerticalScrollIndicator={false} bounces={false} contentContainerStyle={s.rules}>
      {rules.map((rule) => (
        <Txt key={rule} size={14} color={colors.muted} style={s.rule}>
          {rule}
        </Txt>
      ))}
    </ScrollView>
    <CloseCorner />
  </View>
);

const s = sheet({
  card: { width: 308, maxHeight: 440, borderRadius: 20, backgroundColor: colors.card },
  title: { marginTop: 22, marginBottom: 14, textAlign: 'center' },
  rules: { paddingHorizontal: 24, paddingBottom: 24, gap: 10 },
  rule: { lineHeight: 22 },
});
