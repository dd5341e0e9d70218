/*
 * Shows the chosen area and age for marriage cards and lets the user change them. A tap opens a
 * selection, but its result comes back as the event `update_user_area_age`, which updates the rows
 * and is tracked. The page holds copies of what `SelectAgeAndAreaManager` knows and reads them
 * again when the configuration has loaded. Leaving emits `refresh_blind_date_data`, so that
 * listeners load cards by the new filters.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useEvent } from '#/base/controller';
import { emiter } from '#/base/events';
import { useBack, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Txt } from '#/base/views/txt';
import { FieldGroup, FieldRow } from '#/components/answers/field_row';
import { CommonHeaderWidget } from '#/components/common_header';
import { CONFIG_LOADED } from '#/control/config/remote_config';
import { trackFirstClickFilter } from '#/control/track/track_hall';
import { showAgeConditionSelect } from '#/features/whom_to_meet/age_condition_select';
import { showAreaConditionSelect } from '#/features/whom_to_meet/area_condition_select';
import { EVERYWHERE, SelectAgeAndAreaManager } from '#/features/whom_to_meet/select_age_and_area_manager';
import { getProvince } from '#/utils/user_texts';

const track = (event: string, mode: object) => maidianApi.upload(event, 'click', { ...mode });
/** The server's key ends in a blank. */
const trackFilled = (mode: 'age' | 'location') => track('blindcorne_screen_complete', { 'mode ': mode });

/** Filters for the marriage cards, which are loaded anew when the page closes. */
export default function BlindScollChoose() {
  const route = useRoute();
  // The getter is passed, not called, so React runs it for the first render only; later changes
  // come through the events below.
  const [selectArea, setArea] = useState(SelectAgeAndAreaManager.getSelectArea);
  const [selectAge, setAge] = useState(SelectAgeAndAreaManager.getSelectAge);
  // The event may carry the age, the area or both; a part that is missing or empty leaves its row
  // as it is and isn't tracked.
  useEvent('update_user_area_age', ({ friend_ages, friend_locations }) => {
    if (friend_ages) {
      setAge(friend_ages);
      trackFilled('age');
    }
    if (friend_locations) {
      // Both ways of saying "no limit" become `EVERYWHERE`, so the row has one wording for it;
      // other places are shortened by `getProvince`.
      setArea([EVERYWHERE, '不限'].includes(friend_locations) ? EVERYWHERE : getProvince(friend_locations));
      trackFilled('location');
    }
  });
  // The selection may differ once the configuration is there, so both rows are read anew. This
  // isn't a choice by the user and isn't tracked.
  useEvent(CONFIG_LOADED, () => {
    setArea(SelectAgeAndAreaManager.getSelectArea());
    setAge(SelectAgeAndAreaManager.getSelectAge());
  });

  const leave = () => {
    // A second press while the page is already closing would otherwise emit the refresh again and
    // close once more.
    if (!route.isCurrent) return;
    emiter.emit('refresh_blind_date_data', undefined);
    route.close();
  };
  // The system's back takes the same way as the header's, so the refresh isn't skipped.
  useBack(() => {
    leave();
    return true;
  });

  const choose = (mode: 'location' | 'age') => {
    // The current value is handed over as the starting point. The promise is not awaited, so the
    // click is tracked at once, even if the user then picks nothing.
    void (mode === 'location' ? showAreaConditionSelect(selectArea) : showAgeConditionSelect(selectAge));
    track('blindcorner_click_screen', { mode });
    trackFirstClickFilter();
  };
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="筛选" onBack={leave} />
      <View style={s.tip}>
        <Icon name="info-fill" size={16} color={colors.accent} />
        <Txt size={12} color={colors.accent} lines={2} style={s.words}>
          我们将根据你的筛选条件推荐征婚卡，若符合条件用户不足时，自动扩大推荐范围
        </Txt>
      </View>
      <FieldGroup title="基本筛选">
        <FieldRow title="TA的位置" value={selectArea} onPress={() => choose('location')} />
        <FieldRow title="TA的年龄" value={selectAge} onPress={() => choose('age')} />
      </FieldGroup>
    </View>
  );
}

const s = {
  ...sheet({
    tip: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 8,
      marginTop: 8,
      marginHorizontal: 16,
      paddingHorizontal: 14,
      paddingVertical: 10,
      borderRadius: 12,
      backgroundColor: colors.blush,
    },
    words: { flex: 1, lineHeight: 18 },
  }),
  ...StyleSheet.create({ page: { flex: 1, backgroundColor: colors.ground } }),
};
