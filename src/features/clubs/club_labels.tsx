/*
 * Draws the small marks that belong to a club: its coloured labels, and the icon for a person's
 * role in it. Both choose their look from a table by number, and differ in what happens to a
 * number without an entry: a label falls back to a default colour, a role shows nothing.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { sheet } from '#/base/screen';
import { type Tag, tags } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { type CornerLabelModel, GroupRole } from '#/model/group';

/**
 * Types not listed, 1 or 5 for instance, get the colours of tags.man.
 */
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
      // The key joins type and name, so equal names under different types remain distinct to
      // React.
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

/**
 * TypeScript infers from this comparison that undefined is gone, which lets the map above
 * destructure each label.
 */
const isLabel = (label?: CornerLabelModel) => label !== undefined;

const ROLES: Record<number, string | undefined> = {
  [GroupRole.administrator]: 'images/corner_admin_icon.png',
  [GroupRole.owner]: 'images/corner_owner_icon.png',
};

/** Marks the owner and the administrators of a club. */
export function RoleMark({ role, style }: { role: number; style?: StyleProp<ViewStyle> }) {
  // A plain member has no entry, so the result is undefined and React draws nothing.
  const picture = ROLES[role];
  return picture && <Img src={picture} height={14} style={[s.clear, style]} />;
}

/**
 * Labels stay in one row without wrapping; what runs past its width is cut off.
 */
const s = sheet({
  labels: { flexDirection: 'row', gap: 4, height: 16, overflow: 'hidden' },
  label: { height: 16, paddingHorizontal: 7, borderRadius: 8, justifyContent: 'center' },
  clear: { backgroundColor: 'transparent' },
});
