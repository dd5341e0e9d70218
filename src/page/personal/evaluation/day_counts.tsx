import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { EvaluationTags } from '#/features/evaluation/evaluation_items';
import { type Day, isBad, isGood } from './evaluation_state';

/** The ratings of one day. */
export const DayCounts = ({ day: { goodNum, badNum, date, labelList } }: { day: Day }) => (
  <>
    <Count kind="good" words={`好评（${goodNum}个）`} date={date} />
    <EvaluationTags tags={labelList.filter(isGood)} />
    <Count kind="bad" words={`差评（${badNum}个）`} />
    <EvaluationTags tags={labelList.filter(isBad)} />
  </>
);

const Count = ({ kind, words, date }: { kind: 'good' | 'bad'; words: string; date?: string }) => (
  <View style={s.count}>
    <Img src={`images/evaluation_${kind}_on.png`} width={28} height={28} style={s.clear} />
    <Txt size={16} weight={600} color={colors.ink} style={s.words}>
      {words}
    </Txt>
    <Txt size={14} color={colors.faint}>
      {date}
    </Txt>
  </View>
);

const s = sheet({
  count: { marginTop: 8, flexDirection: 'row', alignItems: 'center', gap: 4 },
  clear: { backgroundColor: 'transparent' },
  words: { flex: 1 },
});
