import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import type { CornerLabelModel } from '#/model/group';

const COLORS: Record<number, string | undefined> = { 2: '#f7b500', 3: colors.accentSoft, 4: colors.accentSoft };

interface LabelsProps {
  /** As its record has them: one that can't be read is nothing. */
  labelList: readonly (CornerLabelModel | undefined)[];
  /** Words in colour instead of white ones on it. */
  isPlain?: boolean;
}

/** What a club is known for. */
export const BarTagWidget = ({ labelList, isPlain = false }: LabelsProps) => (
  <View style={s.labels}>
    {labelList.filter(isLabel).map(({ labelType, labelName }) => {
      const color = COLORS[labelType] ?? '#13d4ff';
      return (
        <View key={`${labelType} ${labelName}`} style={[s.label, { backgroundColor: isPlain ? `${color}1f` : color }]}>
          <Txt size={10} lines={1} color={isPlain ? color : colors.white}>
            {labelName}
          </Txt>
        </View>
      );
    })}
  </View>
);

const isLabel = (label?: CornerLabelModel) => label !== undefined;

const s = sheet({
  labels: { flexDirection: 'row', gap: 4, height: 16, overflow: 'hidden' },
  label: { height: 16, paddingHorizontal: 7, borderRadius: 8, justifyContent: 'center' },
});
