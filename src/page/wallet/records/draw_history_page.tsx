import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { CommonHeaderWidget } from '#/components/common_header';
import { RecordList } from './record_list';
import { WithdrawalRows } from './record_rows';

/** The withdrawals of one wallet. */
export default function CashDrawHistoryPage({ showType }: { showType: 'profit' | 'activity' }) {
  const from = showType === 'profit' ? 'coin' : 'gold';
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="提现记录" />
      <RecordList make={() => new WithdrawalRows(from)} nobody="暂时没有提现记录" picture="images/no_application.png" />
    </View>
  );
}

const s = sheet({ page: { flex: 1, backgroundColor: colors.card } });
