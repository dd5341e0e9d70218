import { useState } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { TesmarCustomDatePicker } from '#/components/custom_date_picker';
import { Dadavav } from '#/model/dadavav';
import { twoDigits } from '#/utils/time_util';
import { KindMenu, type RecordKind, TITLES } from './kind_menu';
import { RecordList } from './record_list';
import { BillRows, WithdrawalRows } from './record_rows';

/** The first month with records. */
const FIRST = new Date(2019, 6, 1);

/** Income or expenses by month, or the withdrawals of a wallet. */
export default function RecordConsumption({ showType }: { showType: RecordKind }) {
  /** `count` grows with each choice, so that choosing the same again reloads it. */
  const [{ kind, month, count }, setChoice] = useState(() => ({ kind: showType, month: thisMonth(), count: 0 }));
  const [isMenuOpen, openMenu] = useState(false);
  const title = TITLES[kind];
  const choose = (choice: { kind?: RecordKind; month: Month }) => setChoice({ kind, count: count + 1, ...choice });
  const hasMonths = kind === 'billRecord' || kind === 'consumptionRecord';
  return (
    <View style={s.page}>
      <CommonHeaderWidget>
        <Tap role="button" aria-expanded={isMenuOpen} onPress={() => openMenu(!isMenuOpen)} style={s.title}>
          <Txt size={18} weight={600} color={colors.ink}>
            {title}
          </Txt>
          <Icon name={isMenuOpen ? 'caret-up-bold' : 'caret-down-bold'} size={12} color={colors.muted} />
        </Tap>
      </CommonHeaderWidget>
      <View style={s.rest}>
        {hasMonths && <MonthBar month={month} onChoose={(chosen) => choose({ month: chosen })} />}
        <RecordList
          key={count}
          make={() =>
            hasMonths
              ? new BillRows(kind === 'consumptionRecord', month.key)
              : new WithdrawalRows(kind === 'cashWithdrawalProfit' ? 'coin' : 'gold')
          }
          nobody={`暂时没有${title}`}
          end="没有更多数据了～"
          picture="images/record_place_hold.png"
        />
        <KindMenu
          isOpen={isMenuOpen}
          kind={kind}
          onChoose={(chosen) => {
            openMenu(false);
            choose({ kind: chosen, month: thisMonth() });
          }}
          onClose={() => openMenu(false)}
        />
      </View>
    </View>
  );
}

interface Month {
  /** "2026-01" */
  key: string;
  title: string;
}

function startOfThisMonth(): Date {
  const time = new Date(Dadavav.instance.getServerTimestampInMilliseconds());
  return new Date(time.getFullYear(), time.getMonth(), 1);
}

function monthOf(date: Date, write: (month: number) => string = String): Month {
  const [year, month] = [date.getFullYear(), date.getMonth() + 1];
  return { key: `${year}-${twoDigits(month)}`, title: `${year}年${write(month)}月` };
}

const thisMonth = () => monthOf(startOfThisMonth(), twoDigits);

function MonthBar({ month, onChoose }: { month: Month; onChoose: (month: Month) => void }) {
  const [isOpen, setOpen] = useState(false);
  const ask = async () => {
    setOpen(true);
    const last = startOfThisMonth();
    await TesmarCustomDatePicker.showDatePicker({
      currentTime: last,
      minTime: FIRST,
      maxTime: last,
      onConfirm: (date) => onChoose(monthOf(date)),
    });
    setOpen(false);
  };
  return (
    <Tap guard role="button" aria-label="选择月份" onPress={() => void ask()} style={s.month}>
      <Txt size={16} weight={500} color={colors.ink}>
        {month.title}
      </Txt>
      <Img src={`images/month_${isOpen ? 'up' : 'down'}_indicator.png`} width={18} height={18} style={s.clear} />
    </Tap>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  rest: { flex: 1 },
  title: { flex: 1, height: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 5 },
  month: {
    height: 50,
    paddingHorizontal: 20,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    backgroundColor: colors.ground,
  },
  clear: { backgroundColor: 'transparent' },
});
