/*
 * Draws the two tab titles of a profile, marks the chosen one and reports the index of a tapped
 * one through `onChoose`. It holds no state: the chosen tab and the number of moments are read
 * from the page, so two copies of the row show the same.
 */
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { whoOf } from './profile_texts';
import type { UserDataPageState } from './user_data_state';

interface ProfileTabsProps {
  page: UserDataPageState;
  onChoose: (tab: number) => void;
}

export function ProfileTabs({ page, onChoose }: ProfileTabsProps) {
  const { userInfo, moments, tab } = page;
  // The space belongs to the number, so that no gap is left without one: 0 gives nothing, 7 gives
  // " 7", 99 gives " 99" and 100 gives " 99+".
  const count = moments.total > 99 ? ' 99+' : moments.total > 0 ? ` ${moments.total}` : '';
  return (
    <View role="tablist" style={s.tabs}>
      {[`关于${whoOf(userInfo)}`, `动态${count}`].map((title, i) => (
        <Tap key={title} role="tab" aria-selected={i === tab} onPress={() => onChoose(i)} style={s.tab}>
          <Txt size={18} weight={i === tab ? 600 : 400} color={i === tab ? colors.ink : colors.faint}>
            {title}
          </Txt>
          <View style={[s.dash, i === tab && s.chosen]} />
        </Tap>
      ))}
    </View>
  );
}

/**
 * In unscaled units; the page passes it through `w` when it works out the space below the tabs.
 */
export const TABS_HEIGHT = 50;

const s = sheet({
  tabs: { height: TABS_HEIGHT, paddingLeft: 4, flexDirection: 'row', backgroundColor: colors.card },
  tab: { paddingHorizontal: 12, height: TABS_HEIGHT, alignItems: 'center', justifyContent: 'center' },
  dash: { position: 'absolute', bottom: 6, width: 16, height: 3, borderRadius: 1.5 },
  chosen: { backgroundColor: colors.accent },
});
