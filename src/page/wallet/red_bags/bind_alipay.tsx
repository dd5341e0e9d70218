import { useState } from 'react';
import { View } from 'react-native';
import { showDialog, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Input } from '#/base/views/input';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import type { Act } from '#/control/act';

interface BindProps {
  realName: string;
  bind: Act<[account: string], string>;
}

/** Asks for the Alipay account to which earnings are paid. */
export const showBindAlipay = (props: BindProps) => showDialog(<BindAlipay {...props} />, { dim: 0.3 });

function BindAlipay({ realName, bind }: BindProps) {
  const route = useRoute();
  const keyboard = useKeyboardHeight();
  const [account, setAccount] = useState('');
  const submit = async () => {
    const answer = await bind.run(account.trim());
    if (answer?.errorCode === 0) route.close();
  };
  return (
    <View role="dialog" aria-label="请绑定支付宝" style={[s.card, { marginBottom: keyboard }]}>
      {/* A tap on the texts or beside them closes the dialog. */}
      <Tap aria-label="关闭" onPress={() => route.close()} style={s.ground} />
      <View pointerEvents="none">
        <Txt size={18} weight={600} color={colors.ink} style={s.title}>
          请绑定支付宝
        </Txt>
        <Txt size={14} color={colors.faint} style={s.note}>
          请确保支付宝账号的实名信息与平台实名认证信息一致，否则绑定后无法提现。
        </Txt>
        <View style={s.row}>
          <Txt size={14} color={colors.muted} style={s.label}>
            真实姓名
          </Txt>
          <Txt size={16} color={colors.ink} lines={1} style={s.rest}>
            {realName}
          </Txt>
        </View>
      </View>
      <View style={s.row}>
        <Txt size={14} color={colors.muted} style={s.label}>
          支付宝
        </Txt>
        <Input
          value={account}
          onChangeText={setAccount}
          placeholder="请输入支付宝账号"
          autoCapitalize="none"
          autoCorrect={false}
          returnKeyType="send"
          onSubmitEditing={() => void submit()}
          style={s.input}
        />
      </View>
      <JhButton text="提交" isPale={!account} act={bind} onPressed={() => void submit()} style={s.button} />
    </View>
  );
}

const s = sheet({
  card: { width: 300, padding: 22, borderRadius: 20, backgroundColor: colors.card },
  title: { textAlign: 'center' },
  note: { marginTop: 10, marginBottom: 16, lineHeight: 20 },
  row: {
    height: 50,
    marginBottom: 10,
    paddingHorizontal: 14,
    borderRadius: 12,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: colors.ground,
  },
  label: { width: 68 },
  rest: { flex: 1 },
  input: { flex: 1, height: 50 },
  button: { marginTop: 12 },
  ground: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
});
