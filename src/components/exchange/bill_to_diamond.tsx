import { useRef, useState } from 'react';
import { Keyboard, View } from 'react-native';
import type { ChangeType } from '#/api/pay_action';
import { toastFailure, toastNoAnswer } from '#/api/request';
import { Logger } from '#/base/logger';
import { useRoute } from '#/base/navigation';
import { numerals } from '#/base/numerals';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Input, type InputHandle } from '#/base/views/input';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { useBalance } from '#/components/recharge/use_balance';
import { diamondsFor, exchangeDiamonds } from '#/control/wallet/exchange_diamonds';
import { showToastWidget } from '#/utils/toast/toast_util';

const SOURCES: Record<ChangeType, string> = { coin: '我的账户', gold: '现金红包' };

/** Turns wallet money into diamonds: a yuan gives ten. */
export function BillToDiamondWidget() {
  const route = useRoute();
  const keyboard = useKeyboardHeight();
  const input = useRef<InputHandle>(null);
  const [from, setFrom] = useState<ChangeType>('coin');
  const [typed, setTyped] = useState('');
  const money = useBalance()[from].yuan;
  const whole = Math.floor(Number(money));

  const type = (text: string) => {
    if (Number(text) <= Number(money)) return setTyped(text);
    tellTooMuch();
    setTyped(String(whole));
    input.current?.blur();
  };
  const exchange = async () => {
    const yuan = Number(typed);
    if (yuan > whole) return tellTooMuch();
    if (!yuan) return showToastWidget('请输入要兑换钻石的数量');
    Logger.info(`bill to diamond put num is ${yuan}`);
    Keyboard.dismiss();
    const answer = await exchangeDiamonds.run(yuan, from);
    if (!answer) return;
    if (answer.errorCode === 0) {
      showToastWidget(`成功兑换${answer.data?.diamonds}个钻石`);
      return void route.close();
    }
    if (answer.isUnknown) return answer.errorMsg ? toastFailure(answer) : toastNoAnswer();
    toastFailure(answer);
    setTyped('');
  };

  return (
    <View role="dialog" aria-label="兑换钻石" style={[s.card, { marginBottom: keyboard }]}>
      <View style={s.head}>
        <Img src="images/exchange_diamond_top_bg.png" width={300} height={104} style={s.ground} />
        <Txt size={18} weight={600} color="#ffecc4" style={s.title}>
          兑换钻石
        </Txt>
        <View style={s.sources}>
          {(['coin', 'gold'] as const).map((source) => (
            <Tap
              key={source}
              role="tab"
              aria-selected={source === from}
              onPress={() => setFrom(source)}
              style={s.source}
            >
              <Txt size={15} weight={600} color={colors.paper} style={source !== from && s.faded}>
                {SOURCES[source]}
              </Txt>
              <Img
                src={source === from ? 'images/exchange_diamond_bottom_choose.png' : undefined}
                width={15}
                height={7}
                style={s.clear}
              />
            </Tap>
          ))}
        </View>
      </View>
      <Txt size={15} weight={500} color="#e08a00" style={s.money}>
        余额：{money}元
      </Txt>
      <View style={s.row}>
        <Input
          ref={input}
          value={typed}
          onChangeText={type}
          limit={(text) => text.replace(/\D/g, '').replace(/^0+(?=\d)/, '')}
          inputMode="numeric"
          placeholder="输入兑换的金额"
          style={s.input}
        />
        <Txt size={15} color={colors.faint}>
          =
        </Txt>
        <Txt size={18} weight={700} color={colors.accent} lines={1} style={s.diamonds}>
          {diamondsFor(Number(typed))}
        </Txt>
        <Txt size={14} color={colors.accent}>
          钻石
        </Txt>
      </View>
      <View style={s.buttons}>
        <Tap role="button" onPress={() => route.close()} style={s.button}>
          <Txt size={16} color={colors.faint}>
            取消
          </Txt>
        </Tap>
        <View style={s.line} />
        <Tap role="button" onPress={exchange} style={s.button}>
          <ActWords act={exchangeDiamonds} color={colors.ink}>
            <Txt size={16} weight={600} color={colors.ink}>
              兑换
            </Txt>
          </ActWords>
        </Tap>
      </View>
    </View>
  );
}

const tellTooMuch = () => showToastWidget('请输入少于账户余额的数字');

const s = sheet({
  card: { width: 300, borderRadius: 16, overflow: 'hidden', backgroundColor: colors.paper },
  head: { height: 104, alignItems: 'center' },
  ground: { position: 'absolute', backgroundColor: 'transparent' },
  clear: { backgroundColor: 'transparent' },
  title: { marginTop: 16 },
  sources: { flexDirection: 'row', alignSelf: 'stretch', marginTop: 10 },
  source: { flex: 1, height: 48, alignItems: 'center', justifyContent: 'center', gap: 3 },
  faded: { opacity: 0.6 },
  money: { marginTop: 18, marginHorizontal: 25 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 50,
    marginTop: 10,
    marginHorizontal: 20,
    marginBottom: 22,
    paddingHorizontal: 14,
    borderRadius: 14,
    backgroundColor: colors.ground,
  },
  input: { flex: 1, minWidth: 0, height: 50 },
  diamonds: { marginLeft: 8, marginRight: 4, fontFamily: numerals, maxWidth: 92 },
  buttons: { flexDirection: 'row', borderTopWidth: 0.5, borderColor: colors.line },
  button: { flex: 1, height: 50, alignItems: 'center', justifyContent: 'center' },
  line: { width: 0.5, backgroundColor: colors.line },
});
