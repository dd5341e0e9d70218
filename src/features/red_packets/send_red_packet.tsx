import { useState } from 'react';
import { Keyboard, View } from 'react-native';
import { payAction } from '#/api/pay_action';
import { toastNoAnswer } from '#/api/request';
import { here, nav, type Route, showSheet } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Input } from '#/base/views/input';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { SheetHead } from '#/components/sheet_head';
import { Act } from '#/control/act';
import { trackRedPacketClick, trackRedPacketSend, trackRedPacketSent } from '#/control/track/track_room';
import type { RoomController } from '#/features/room/room_controller';
import { showChargeDialog } from '#/features/wallet/charge_prompts';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { useBalance } from '#/features/wallet/recharge/use_balance';
import { noMoney, spend } from '#/features/wallet/spend';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Opens the sheet in which the user gives diamonds to the people on the mic. */
export const showRedPacketSheet = new Act(
  async (room: RoomController) => {
    const isHere = here();
    const balance = await ShowProgressHud.during(payAdapter.getMyBalance());
    trackRedPacketClick(room.roomInfo);
    if (!isHere()) return;
    if (!balance) return toastNoAnswer();
    void showSheet((route) => <SendRedPacket room={room} route={route} />, { full: true });
  },
  { to: (room) => room },
);

export const sendRedPacket = new Act(
  ({ roomInfo: { liveId = '' } }: RoomController, diamonds: number, parts: number) =>
    spend(`red packet of ${diamonds} in ${liveId}`, diamonds, () => payAction.sendRedPacket(liveId, diamonds, parts)),
  { to: (room) => room },
);

function SendRedPacket({ room, route }: { room: RoomController; route: Route }) {
  const [diamonds, setDiamonds] = useState('50');
  const [parts, setParts] = useState(() => String(room.getOnLiveUsersCount()));
  const { diamond } = useBalance();
  const keyboard = useKeyboardHeight();

  const recharge = () => {
    Keyboard.dismiss();
    void showChargeDialog();
  };
  const changeParts = (text: string) => {
    const most = room.getOnLiveUsersCount();
    const isTooMany = Number(text) > most;
    setParts(isTooMany ? String(most) : text);
    if (isTooMany) showToastWidget('发送的红包个数不能超过连麦人数');
  };
  const give = async () => {
    trackRedPacketSend(room.roomInfo);
    const missing = whatIsMissing(diamonds, parts);
    if (missing) return showToastWidget(missing);
    const answer = await sendRedPacket.run(room, Number(diamonds), Number(parts));
    if (!answer) return;
    if (answer.errorCode === 0) {
      nav.remove(route);
      return trackRedPacketSent(room.roomInfo, diamonds, parts);
    }
    showToastWidget(answer.errorMsg || '服务异常，请稍后重试');
    if (answer === noMoney) recharge();
  };

  return (
    <Panel foot={20} keyboard={keyboard}>
      <SheetHead
        title="拼手气红包"
        note={`钻石:${diamond?.num ?? '…'}`}
        action={
          <Tap role="button" onPress={recharge} style={s.recharge}>
            <Txt size={14} weight={500} color={colors.accent}>
              充值
            </Txt>
          </Tap>
        }
      />
      <View style={s.body}>
        <Field label="钻石数量" hint="最少发送20钻石" value={diamonds} onChange={setDiamonds} />
        <Field label="红包个数" hint="填写个数" value={parts} onChange={changeParts} />
        <View style={s.total}>
          <Txt size={12} color={colors.faint}>
            红包总额
          </Txt>
          <Txt size={40} weight={700} color={colors.ink} lines={1}>
            {diamonds || '0'}
            <Txt size={16} weight={500} color={colors.ink}>
              {' 钻石'}
            </Txt>
          </Txt>
        </View>
        <JhButton text="发钻石红包" act={sendRedPacket} to={room} onPressed={give} />
        <Txt size={12} color={colors.faint} style={s.rule}>
          实际收到的红包为同等数量的金币
        </Txt>
      </View>
    </Panel>
  );
}

/** Refuses only a total of 0. The server decides what is enough, and says so. */
function whatIsMissing(diamonds: string, parts: string): string | undefined {
  if (!diamonds) return '请输入要发送红包的钻石数';
  if (!Number(parts)) return '请输入要发送红包的个数';
  if (!Number(diamonds)) return '最少发送50钻石';
}

interface FieldProps {
  label: string;
  hint: string;
  value: string;
  onChange: (digits: string) => void;
}

const Field = ({ label, hint, value, onChange }: FieldProps) => (
  <View style={s.field}>
    <Txt size={16} color={colors.ink}>
      {label}
    </Txt>
    <Input
      aria-label={label}
      placeholder={hint}
      keyboardType="number-pad"
      value={value}
      onChangeText={onChange}
      limit={(text) => text.replace(/\D/g, '')}
      style={s.input}
    />
    <Txt size={16} color={colors.ink}>
      个
    </Txt>
  </View>
);

const s = sheet({
  recharge: { height: 56, paddingHorizontal: 20, justifyContent: 'center' },
  body: { paddingHorizontal: 20, gap: 12 },
  field: {
    height: 52,
    borderRadius: 12,
    paddingHorizontal: 16,
    gap: 8,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: colors.ground,
  },
  input: { flex: 1, height: 52, textAlign: 'right' },
  total: { alignItems: 'center', paddingVertical: 10 },
  rule: { textAlign: 'center' },
});
