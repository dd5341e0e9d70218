import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { showSheet } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { Dadavav } from '#/model/dadavav';
import { getProvince } from '#/utils/user_texts';
import { ConditionSheet } from './condition_sheet';
import { EVERYWHERE, SelectAgeAndAreaManager } from './select_age_and_area_manager';

/** Those with the most people first. */
const PROVINCES = `
北京 上海 广东 浙江 四川 江苏 山东 河南 云南 湖南 贵州 广西 河北 安徽 福建 辽宁 湖北
陕西 江西 重庆 山西 黑龙江 新疆 甘肃 吉林 内蒙古 天津 海南 青海 宁夏 西藏 香港 澳门 台湾`;
const AREAS = [EVERYWHERE, ...PROVINCES.trim().split(/\s/)];

const ROW = 42;
const ROWS = Math.ceil(AREAS.length / 3);
const room = (screen.height * 0.8) / w(ROW) - 3;
/** Where not all rows fit, the last is cut through, which shows that there are more. */
const shownRows = room < ROWS ? Math.floor(room - 0.5) + 0.5 : ROWS;

interface AreaProps {
  title?: string;
  /** The area that the opener shows; without it, the user's own. */
  initialText?: string;
  /** Takes the choice in place of all lists. `isNew` is false for one that was only confirmed. */
  onChosen?: (area: string, isNew: boolean) => void;
}

export const showAreaConditionSelect = (initialText?: string, onChosen?: AreaProps['onChosen'], title?: string) =>
  showSheet(<AreaConditionSelect initialText={initialText} onChosen={onChosen} title={title} />, { full: true });

/** The province of the people whom lists show. */
function AreaConditionSelect({
  title = '征友地区',
  initialText,
  onChosen = SelectAgeAndAreaManager.chooseArea,
}: AreaProps) {
  const [tapped, setTapped] = useState<string>();
  const shown = initialText || getProvince(Dadavav.instance.currentLogonUser?.friendLocations);
  const chosen = tapped ?? (AREAS.includes(shown) ? shown : EVERYWHERE);
  return (
    <ConditionSheet title={title} onConfirm={() => onChosen(chosen, tapped !== undefined)}>
      <ScrollView style={s.window} contentContainerStyle={s.grid}>
        {AREAS.map((area) => (
          <Tap
            key={area}
            sinks
            role="radio"
            aria-checked={area === chosen}
            onPress={() => setTapped(area)}
            style={s.cell}
          >
            <View style={[s.area, area === chosen && s.chosen]}>
              <Txt size={16} weight={area === chosen ? 500 : 400} color={area === chosen ? colors.accent : colors.ink}>
                {area}
              </Txt>
            </View>
          </Tap>
        ))}
      </ScrollView>
    </ConditionSheet>
  );
}

const s = sheet({
  window: { height: shownRows * ROW },
  grid: { flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: 16 },
  cell: { width: '33.333%', height: ROW, padding: 4 },
  area: { flex: 1, borderRadius: 12, alignItems: 'center', justifyContent: 'center' },
  chosen: { backgroundColor: colors.blush },
});
