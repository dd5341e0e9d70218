import { useState } from 'react';
import { ScrollView } from 'react-native';
import { nav } from '#/base/navigation';
import { page } from '#/base/navigator/lazy_page';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import '#/control/start/connections';
import { labs } from './labs';

/** The lab page of the name; without one, the list of them all. */
export default function LabPage({ name }: { name: string }) {
  const load = Object.hasOwn(labs, name) ? labs[name] : undefined;
  const [lab] = useState(() => load && page(load).view({}));
  return lab ?? <LabList />;
}

function LabList() {
  return (
    <ScrollView style={s.page} contentContainerStyle={s.content}>
      <Txt size={24} weight={600} color={colors.ink}>
        试验场
      </Txt>
      {Object.keys(labs).map((name) => (
        <Tap key={name} sinks style={s.row} onPress={() => nav.push('/lab', { name })}>
          <Txt size={16} color={colors.ink}>
            {name}
          </Txt>
          <Txt size={18} color={colors.faint}>
            ›
          </Txt>
        </Tap>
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
