import { useState } from 'react';
import { View } from 'react-native';
import { useEvent } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CONFIG_LOADED } from '#/control/config/remote_config';
import { trackFirstClickFilter } from '#/control/track/track_hall';
import { getProvince } from '#/utils/user_texts';
import { showAgeConditionSelect } from './age_condition_select';
import { showAreaConditionSelect } from './area_condition_select';
import { EVERYWHERE, SelectAgeAndAreaManager } from './select_age_and_area_manager';

/** Whose rooms a list shows: a tap on the area or the ages opens the choice. */
export function NearByChooseWidget() {
  const [selected, select] = useState<'area' | 'age'>('area');
  const [area, setArea] = useState(SelectAgeAndAreaManager.getSelectArea);
  const [ages, setAges] = useState(SelectAgeAndAreaManager.getSelectAge);
  useEvent('update_user_area_age', ({ friend_ages, friend_locations }) => {
    if (friend_ages) setAges(friend_ages);
    if (friend_locations)
      setArea([EVERYWHERE, '不限'].includes(friend_locations) ? EVERYWHERE : getProvince(friend_locations));
  });

  useEvent(CONFIG_LOADED, () => {
    setArea(SelectAgeAndAreaManager.getSelectArea());
    setAges(SelectAgeAndAreaManager.getSelectAge());
  });

  const choose = (condition: 'area' | 'age') => {
    select(condition);
    void (condition === 'area' ? showAreaConditionSelect(area) : showAgeConditionSelect(ages));
    trackFirstClickFilter();
  };
  return (
    <View style={s.bar}>
      <Chip text={area} isSelected={selected === 'area'} onPress={() => choose('area')} />
      <Chip text={ages} isSelected={selected === 'age'} onPress={() => choose('age')} />
    </View>
  );
}

function Chip({ text, isSelected, onPress }: { text: string; isSelected: boolean; onPress: () => void }) {
  return (
    <Tap sinks guard role="button" onPress={onPress} style={s.chip}>
      <Txt size={12} weight={600} color={isSelected ? colors.accent : colors.ink}>
        {text}
      </Txt>
      <Img src={`images/near_by_down_indicator${isSelected ? '_sel' : ''}.png`} width={10} height={10} />
    </Tap>
  );
}

const s = sheet({
  bar: { flexDirection: 'row', gap: 8 },
  chip: {
    height: 28,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 3,
    paddingLeft: 12,
    paddingRight: 9,
    borderRadius: 14,
    backgroundColor: colors.card,
    boxShadow: shadows.card,
  },
});
