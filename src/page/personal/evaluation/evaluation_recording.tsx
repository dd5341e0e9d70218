import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { CommonHeaderWidget } from '#/components/common_header';
import { RowsView } from '#/components/rows_view';
import { DayCounts } from './day_counts';
import { EvaluationDays } from './evaluation_lists';

/** The ratings of a matchmaker by days. */
export default function EvaluationRecording() {
  const list = useModel(() => new EvaluationDays());
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="评价记录" />
      <RowsView
        list={list}
        nobody="还没有评价记录"
        hint="嘉宾下麦后的评价会出现在这里"
        row={(day) => (
          <View style={s.day}>
            <DayCounts day={day} />
          </View>
        )}
      />
    </View>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  day: {
    marginHorizontal: 16,
    marginTop: 10,
    paddingHorizontal: 16,
    paddingTop: 6,
    paddingBottom: 12,
    borderRadius: 16,
    backgroundColor: colors.card,
    boxShadow: shadows.card,
  },
});
