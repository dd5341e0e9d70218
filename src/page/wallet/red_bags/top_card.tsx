import { useState } from 'react';
import { View } from 'react-native';
import type { ChangeType } from '#/api/pay_action';
import { nav } from '#/base/navigation';
import { numerals } from '#/base/numerals';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { ProfitBalanceModel } from '#/model/wallet';
import { isWomanWithoutRole } from '../me';

interface TopCardProps {
  from: ChangeType;
  /** Nothing until it has loaded. */
  balance?: ProfitBalanceModel;
}

const PICTURES = { coin: 'images/profit_detail_top.png', gold: 'images/activity_wallet_top.png' };
const RECORDS = { coin: 'cashWithdrawalProfit', gold: 'cashWithdrawalActivity' } as const;

/** The balance of a wallet, and its withdrawals. */
export function WalletTopCard({ from, balance }: TopCardProps) {
  const [isWoman] = useState(isWomanWithoutRole);
  const isLimited = isWoman && from === 'coin';
  const { money = '…', withdrawNum = '…', coldNum = '…', companyDrawMoney = '…', isWithdrawing } = balance ?? {};
  return (
    <View style={s.card}>
      <Img src={PICTURES[from]} fit="fill" style={s.ground} />
      <View style={s.row}>
        <Amount label={isLimited ? '钱包余额(元)' : '收益红包余额(元)'} value={money} />
        <View style={s.facts}>
          <Txt size={12} color={colors.white}>
            累计提现(元)：{withdrawNum}
          </Txt>
          <Txt size={12} color={colors.white} weight={isWithdrawing ? 700 : 400}>
            处理中(元)：{coldNum}
          </Txt>
        </View>
      </View>
      <View style={s.row}>
        {isLimited ? <Amount label="可提现金额(元)" value={companyDrawMoney} /> : <View />}
        <Tap
          guard
          role="button"
          hitSlop={8}
          onPress={() => nav.push('/money_record', { showType: RECORDS[from] })}
          style={s.records}
        >
          <Img src="images/profit_draw_bg.png" width={82} height={28} style={s.ground} />
          <Txt size={12} color={colors.white}>
            提现记录
          </Txt>
          <Img src="images/profit_wallet_next.png" width={10} height={10} style={s.clear} />
        </Tap>
      </View>
    </View>
  );
}

const Amount = ({ label, value }: { label: string; value: string }) => (
  <View style={s.amount}>
    <Txt size={14} color={colors.white}>
      {label}
    </Txt>
    <Txt size={34} color={colors.white} lines={1} adjustsFontSizeToFit style={s.number}>
      {value}
    </Txt>
  </View>
);

const s = sheet({
  card: {
    padding: 18,
    borderRadius: 20,
    overflow: 'hidden',
    gap: 8,
    backgroundColor: colors.accent, // until the picture has come
    boxShadow: shadows.float,
  },
  ground: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0, backgroundColor: 'transparent' },
  clear: { backgroundColor: 'transparent' },
  row: { flexDirection: 'row', alignItems: 'flex-end', justifyContent: 'space-between' },
  amount: { gap: 4 },
  number: { maxWidth: 180, lineHeight: 40, fontFamily: numerals },
  facts: { alignSelf: 'flex-start', alignItems: 'flex-end', gap: 7 },
  records: { width: 82, height: 28, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 2 },
});
