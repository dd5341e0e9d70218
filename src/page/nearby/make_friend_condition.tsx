import { useState } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { showSheet, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { type AgeRange, agesText } from '#/components/answers/ages';
import { JhButton } from '#/components/jh_button';
import { SheetHead } from '#/components/sheet_head';
import { showAgeConditionSelect } from '#/features/whom_to_meet/age_condition_select';
import { showAreaConditionSelect } from '#/features/whom_to_meet/area_condition_select';
import { SelectAgeAndAreaManager } from '#/features/whom_to_meet/select_age_and_area_manager';

export const showMakeFriendCondition = () => showSheet(<QuelvarMakeFirendConditionWidget />, { full: true });

/** Whom the list of people shows. Nothing is kept before "完成". */
function QuelvarMakeFirendConditionWidget() {
  const route = useRoute();
  const [ages, setAges] = useState<AgeRange>();
  const [area, setArea] = useState<string>();
  const shownAges = ages ? `${agesText(ages)}岁` : SelectAgeAndAreaManager.getSelectAge();
  const shownArea = area ?? SelectAgeAndAreaManager.getSelectArea();
  const finish = () => {
    SelectAgeAndAreaManager.choose({ ages, area });
    maidianApi.upload('homepagev2_choosewancheng', 'click');
    route.close();
  };
  return (
    <Panel foot={16}>
      <SheetHead title="推荐条件" onClose={() => route.close()} />
      <Row label="年龄" value={shownAges} onPress={() => void showAgeConditionSelect(shownAges, setAges, '选择年龄')} />
      <View style={s.hairline} />
      <Row
        label="征友地区"
        value={shownArea}
        onPress={() => void showAreaConditionSelect(shownArea, setArea, '选择征友地区')}
      />
      <JhButton text="完成" guard="own" width={260} onPressed={finish} style={s.finish} />
    </Panel>
  );
}

interface RowProps {
  label: string;
  value: string;
  onPress: () => void;
}

const Row = ({ label, value, onPress }: RowProps) => (
  <Tap guard role="button" onPress={onPress} style={s.row}>
    <View style={s.words}>
      <Txt size={14} color={colors.faint}>
        {label}
      </Txt>
      <Txt size={16} weight={500} color={colors.ink}>
        {value}
      </Txt>
    </View>
    <Icon name="caret-right-bold" size={14} color={colors.faint} />
  </Tap>
);

const s = sheet({
  row: { height: 72, paddingHorizontal: 20, flexDirection: 'row', alignItems: 'center' },
  words: { flex: 1, gap: 4 },
  hairline: { height: 1, marginHorizontal: 20, backgroundColor: colors.line },
  finish: { marginTop: 20, alignSelf: 'center' },
});
