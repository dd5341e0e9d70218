import { type ReactNode, useRef, useState } from 'react';
import { Keyboard, View } from 'react-native';
import type { ChangeType } from '#/api/pay_action';
import { announce, toastFailure, toastNoAnswer } from '#/api/request';
import { Logger } from '#/base/logger';
import { useRoute } from '#/base/navigation';
import { numerals } from '#/base/numerals';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Input, type InputHandle } from '#/base/views/input';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Txt } from '#/base/views/txt';
import { ButtonRow } from '#/components/dialog/card';
import { wholeYuan, yuan } from '#/model/yuan';
import { digits } from '#/utils/common_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { diamondsFor, exchangeDiamonds } from '../exchange_diamonds';
import { useBalance } from '../recharge/use_balance';

interface CardProps {
  /** The wallet that pays. */
  from: ChangeType;
  /** Stands before its balance. */
  label: string;
  /** Sent after an exchange. */
  event: 'get_my_balance' | 'morva_pay_callback';
  /** The head of the card. */
  children: ReactNode;
}

/** The card of a dialog that turns whole yuan into diamonds. */
export function ExchangeCard({ from, label, event, children }: CardProps) {
  const route = useRoute();
  const keyboard = useKeyboardHeight();
  const input = useRef<InputHandle>(null);
  const [typed, setTyped] = useState('');
  const money = useBalance()[from];
  const most = money && wholeYuan(money.num);

  const type = (text: string) => {
    if (most === undefined || Number(text) <= most) return setTyped(text);
    tellTooMuch();
    setTyped(String(most));
    input.current?.blur();
  };
  const exchange = async () => {
    const amount = Number(typed);
    if (most === undefined) return toastNoAnswer();
    if (amount > most) return tellTooMuch();
    if (!amount) return showToastWidget('请输入要兑换钻石的数量');
    Logger.info(`bill to diamond put num is ${amount}`);
    Keyboard.dismiss();
    const answer = await exchangeDiamonds.run(amount, from);
    if (!answer) return;
    if (answer.errorCode !== 0) {
      toastFailure(answer);
      if (!answer.isUnknown) setTyped('');
      return;
    }
    showToastWidget(`成功兑换${answer.data?.diamonds}个钻石`);
    announce(event);
    route.close();
  };

  return (
    <View role="dialog" aria-label="兑换钻石" style={[s.card, { marginBottom: keyboard }]}>
      {children}
      <Txt size={16} weight={500} color={colors.amber} style={s.money}>
        {label}
        {yuan(money?.num)}元
      </Txt>
      <View style={s.row}>
        <Input
          ref={input}
          value={typed}
          onChangeText={type}
          limit={digits}
          inputMode="numeric"
          placeholder="输入兑换的金额"
          style={s.input}
        />
        <Txt size={16} color={colors.faint}>
          =
        </Txt>
        <Txt size={18} weight={700} color={colors.accent} lines={1} style={s.diamonds}>
          {diamondsFor(Number(typed))}
        </Txt>
        <Txt size={14} color={colors.accent}>
          钻石
        </Txt>
      </View>
      <ButtonRow
        buttons={[
          { title: '取消', onPress: () => route.close() },
          { title: '兑换', onPress: exchange, act: exchangeDiamonds },
        ]}
      />
    </View>
  );
}

const tellTooMuch = () => showToastWidget('请输入少于账户余额的数字');

const s = sheet({
  card: { width: 300, borderRadius: 20, overflow: 'hidden', backgroundColor: colors.card },
  money: { marginTop: 18, marginHorizontal: 20 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 50,
    marginTop: 10,
    marginHorizontal: 20,
    marginBottom: 22,
    paddingHorizontal: 14,
    borderRadius: 16,
    backgroundColor: colors.ground,
  },
  input: { flex: 1, height: 50 },
  diamonds: { marginLeft: 8, marginRight: 4, fontFamily: numerals, maxWidth: 92 },
});
