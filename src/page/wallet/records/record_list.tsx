import type { ComponentProps } from 'react';
import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { WithoutBottomWidget } from '#/base/views/list_ends';
import { Txt } from '#/base/views/txt';
import { RowsView } from '#/components/rows_view';
import type { BillRows, MoneyRecord, WithdrawalRows } from './record_rows';

interface ListProps extends Pick<ComponentProps<typeof RowsView>, 'nobody' | 'picture'> {
  /** Makes the list, once. To show another list, give the component another `key`. */
  make: () => BillRows | WithdrawalRows;
  /** Said below the last row. */
  end?: string;
}

export function RecordList({ make, end, ...rest }: ListProps) {
  const list = useModel<BillRows | WithdrawalRows>(make);
  const isOver = list.noMore && list.rows.length > 0;
  return (
    <RowsView list={list} row={Row} {...rest} {...(isOver && { footer: <WithoutBottomWidget showTip text={end} /> })} />
  );
}

const Row = ({ title, time, amount }: MoneyRecord) => (
  <View style={s.row}>
    <View style={s.words}>
      <Txt size={16} color={colors.ink} lines={1}>
        {title}
      </Txt>
      <Txt size={12} color={colors.faint}>
        {time}
      </Txt>
    </View>
    <Txt size={16} weight={600} color={colors.accent} lines={1}>
      {amount}
    </Txt>
  </View>
);

const s = sheet({
  row: {
    height: 65,
    marginHorizontal: 20,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    borderBottomWidth: 0.5,
    borderColor: colors.line,
  },
  words: { flex: 1, gap: 5 },
});
