import { useState } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { DateTimePickerAdapter } from '#/base/views/date_picker_adapter';
import { Picker } from '#/base/views/picker';
import { PickerDataAdapter, StringPickerAdapter, StringPickerColumn } from '#/base/views/picker_adapters';
import { Txt } from '#/base/views/txt';
import { Button } from './kit';

const AGES = Array.from({ length: 43 }, (_, i) => `${i + 18}岁`);
const JOBS = [
  { 教育: ['人民教师', '幼教', '校长', '培训师'] },
  { 医疗: ['医生', '护士/护理', '宠物医疗'] },
  { 设计: ['设计', '摄影婚庆'] },
  '自由职业',
];

export default function Wheels() {
  const [answer, setAnswer] = useState('生日：1998-06-18');
  const [birthday] = useState(
    () =>
      new Picker({
        adapter: new DateTimePickerAdapter({
          minValue: new Date(1960, 0, 1),
          maxValue: new Date(2007, 5, 15),
          value: new Date(1998, 5, 18),
        }),
        hideHeader: true,
        height: 180,
        columnPadding: 4,
        onSelect: ({ adapter }) => setAnswer(`生日：${adapter.toString().slice(0, 10)}`),
      }),
  );
  const ask = (title: string, adapter: Picker['adapter']) =>
    new Picker({
      adapter,
      title,
      popOnConfirm: true,
      resetFollowingColumns: adapter instanceof PickerDataAdapter,
      onConfirm: () => setAnswer(`${title}：${adapter.getSelectedValues().join(' ')}`),
    }).showModal();
  return (
    <View style={s.whole}>
      {birthday.makePicker()}
      <Txt size={16} color={colors.ink} testID="picked" style={s.answer}>
        {answer}
      </Txt>
      <View style={s.row}>
        <Button
          name="年龄"
          run={() =>
            ask(
              '年龄',
              new StringPickerAdapter([new StringPickerColumn(AGES, '24岁'), new StringPickerColumn(AGES, '35岁')]),
            )
          }
        />
        <Button name="职业" run={() => ask('职业', new PickerDataAdapter(JOBS))} />
      </View>
    </View>
  );
}

const s = sheet({
  whole: { gap: 12 },
  answer: { textAlign: 'center' },
  row: { flexDirection: 'row', justifyContent: 'center', gap: 12 },
});
