import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { type Tag, tags } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import type { CornerLabelModel } from '#/model/group';

const LOOKS: Record<number, Tag | undefined> = { 2: tags.plain, 3: tags.woman, 4: tags.woman };

interface LabelsProps {
  /** Undefined where one couldn't be read. */
  labelList: readonly (CornerLabelModel | undefined)[];
}

/** What a club is known for. */
export const BarTagWidget = ({ labelList }: LabelsProps) => (
  <View style={s.labels}>
    {labelList.filter(isLabel).map(({ labelType, labelName }) => {
      const { ground, ink } = LOOKS[labelType] ?? tags.man;
      return (
        <View key={`${labelType} ${labelName}`} style={[s.label, { backgroundColor: ground }]}>
          <Txt size={10} lines={1} color={ink}>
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
