import { View } from 'react-native';
import { numerals } from '#/base/numerals';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { isToday } from '#/utils/time_util';

/** The header above the visits of a day: 今天, or 5 /3月 with `divider` between day and month. */
export function VisitDay({ time, divider = ' /' }: { time: number; divider?: string }) {
  const date = new Date(time);
  return (
    <View style={s.day}>
      {isToday(time) ? (
        <Txt size={18} weight={600} color={colors.ink}>
          今天
        </Txt>
      ) : (
        <Txt size={12} color={colors.faint}>
          <Txt size={20} weight={600} color={colors.ink} style={s.number}>
            {date.getDate()}
          </Txt>
          {`${divider}${date.getMonth() + 1}月`}
        </Txt>
      )}
    </View>
  );
}

const s = sheet({
  day: { height: 48, paddingTop: 12, paddingHorizontal: 16, justifyContent: 'center' },
  number: { fontFamily: numerals },
});
