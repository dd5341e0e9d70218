import { Pressable, ScrollView } from 'react-native';
import { nav } from '#/base/navigation';
import { page } from '#/base/navigator/lazy_page';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { labs } from './labs';

/** Opens a lab page over the start page; the list of all where none is called so. */
export function openLab(name: string) {
  const load = labs[name];
  void nav.pushView(load ? page(load).view({}) : <LabList />, { transition: 'none' });
}

function LabList() {
  return (
    <ScrollView style={s.page} contentContainerStyle={s.content}>
      <Txt size={24} weight={600} color={colors.ink}>
        试验场
      </Txt>
      {Object.entries(labs).map(([name, load]) => (
        <Pressable key={name} style={s.row} onPress={() => nav.pushView(page(load).view({}))}>
          <Txt size={16} color={colors.ink}>
            {name}
          </Txt>
          <Txt size={18} color={colors.faint}>
            ›
          </Txt>
        </Pressable>
      ))}
    </ScrollView>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  content: { padding: 20, paddingTop: 40, gap: 12 },
  row: {
    height: 56,
    paddingHorizontal: 18,
    borderRadius: 16,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    backgroundColor: colors.paper,
    boxShadow: shadows.card,
  },
});
