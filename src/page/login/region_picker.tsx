import { useMemo, useRef, useState } from 'react';
import { type GestureResponderEvent, Keyboard, ScrollView, StyleSheet, View } from 'react-native';
import { emiter } from '#/base/events';
import { useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Input } from '#/base/views/input';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CloseMark } from '#/components/close_mark';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { CountryCodeModel } from '#/model/login';
import { showCustomDialog } from '#/utils/common_util';
import { byLetter, groupRegions, type RegionGroup, regionsOf } from './region_groups';

const ROW = 45;
const HEAD = 30;
const LETTER = 18;

/** Lets the user choose the calling code of a phone number, which "change-phone-code" then tells. */
export function openRegionPicker() {
  Keyboard.dismiss();
  void showCustomDialog(<CitySelectRoute />);
}

function CitySelectRoute() {
  const route = useRoute();
  const [text, setText] = useState('');
  const { commonlyUsedList, countryCodeList } = DorvZTConfigManager.instance;
  const regions = useMemo(() => byLetter(regionsOf(countryCodeList)), [countryCodeList]);
  const groups = useMemo(() => groupRegions([...regionsOf(commonlyUsedList), ...regions]), [commonlyUsedList, regions]);
  const found = text ? regions.filter(({ name }) => name.includes(text)) : [];

  const choose = ({ code }: CountryCodeModel) => {
    emiter.emit('change-phone-code', code);
    route.close();
  };
  return (
    <View style={[StyleSheet.absoluteFill, s.page, { paddingTop: screen.top, paddingBottom: screen.bottom }]}>
      <View style={s.bar}>
        <Txt size={18} color={colors.ink}>
          选择国家和地区
        </Txt>
        <Tap guard role="button" aria-label="关闭" onPress={() => route.close()} style={s.close}>
          <CloseMark />
        </Tap>
      </View>
      <View style={s.search}>
        <Img src="images/phone_code_search.png" width={20} height={20} />
        <Input value={text} onChangeText={setText} placeholder="搜索" style={s.input} />
      </View>
      {found.length > 0 ? (
        <ScrollView keyboardShouldPersistTaps="handled">
          {found.map((region) => (
            <Region key={`${region.tagIndex} ${region.name}`} region={region} choose={choose} />
          ))}
        </ScrollView>
      ) : (
        <IndexedList groups={groups} choose={choose} />
      )}
    </View>
  );
}

interface ListProps {
  groups: readonly RegionGroup[];
  choose: (region: CountryCodeModel) => void;
}

/** The head of a group stays in sight above it. A finger on the letters at the edge leads to their groups. */
function IndexedList({ groups, choose }: ListProps) {
  const list = useRef<ScrollView>(null);
  const [touched, setTouched] = useState<string>();

  const touch = ({ nativeEvent }: GestureResponderEvent) => {
    const at = Math.floor(nativeEvent.locationY / w(LETTER));
    const group = groups[at];
    if (!group || group.tag === touched) return;
    setTouched(group.tag);
    const above = groups.slice(0, at).reduce((sum, { regions }) => sum + HEAD + ROW * regions.length, 0);
    list.current?.scrollTo({ y: w(above), animated: false });
  };
  return (
    <View style={s.list}>
      <ScrollView ref={list} keyboardShouldPersistTaps="handled" stickyHeaderIndices={groups.map((_, i) => 2 * i)}>
        {groups.flatMap(({ tag, regions }) => [
          <View key={tag} style={s.head}>
            <Txt size={14} color={colors.faint} lines={1}>
              {tag === '★' ? '常用地区' : tag}
            </Txt>
          </View>,
          <View key={`${tag} regions`}>
            {regions.map((region) => (
              <Region key={region.name} region={region} choose={choose} />
            ))}
          </View>,
        ])}
      </ScrollView>
      <View style={s.edge}>
        <View
          onStartShouldSetResponder={() => true}
          onResponderGrant={touch}
          onResponderMove={touch}
          onResponderRelease={() => setTouched(undefined)}
          onResponderTerminate={() => setTouched(undefined)}
        >
          {groups.map(({ tag }) => (
            <View key={tag} style={s.letter} pointerEvents="none">
              <Txt size={12} weight={500} color={tag === touched ? colors.accent : colors.faint}>
                {tag.slice(0, 2)}
              </Txt>
            </View>
          ))}
        </View>
      </View>
      {touched !== undefined && (
        <View style={[StyleSheet.absoluteFill, s.middle]} pointerEvents="none">
          <View style={s.hint}>
            <Txt size={30} weight={600} color={colors.white}>
              {touched.slice(0, 2)}
            </Txt>
          </View>
        </View>
      )}
    </View>
  );
}

function Region({ region, choose }: { region: CountryCodeModel; choose: ListProps['choose'] }) {
  return (
    <Tap guard role="button" onPress={() => choose(region)} style={s.region}>
      <Txt size={18} color={colors.ink}>
        {region.name}
        <Txt color={colors.faint}> +{region.code}</Txt>
      </Txt>
    </Tap>
  );
}

const s = sheet({
  page: { backgroundColor: colors.white },
  bar: {
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: 0.5,
    borderColor: colors.line,
  },
  close: { position: 'absolute', left: 0, top: 0, paddingHorizontal: 8, paddingVertical: 7 },
  search: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 40,
    marginVertical: 10,
    marginHorizontal: 16,
    paddingHorizontal: 10,
    borderRadius: 20,
    backgroundColor: colors.ground,
  },
  input: { flex: 1, height: 40, marginLeft: 6 },
  list: { flex: 1 },
  head: { height: HEAD, paddingLeft: 30, justifyContent: 'center', backgroundColor: colors.ground },
  region: { height: ROW, paddingLeft: 30, justifyContent: 'center' },
  edge: { position: 'absolute', right: 0, top: 0, bottom: 0, justifyContent: 'center' },
  letter: { width: 30, height: LETTER, alignItems: 'center', justifyContent: 'center' },
  middle: { alignItems: 'center', justifyContent: 'center' },
  hint: {
    width: 72,
    height: 72,
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.shade,
  },
});
