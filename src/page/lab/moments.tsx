import { useEffect } from 'react';
import { View } from 'react-native';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';

/** Ways to moments. */
const WAYS: readonly [title: string, page: string, args: Record<string, unknown>][] = [
  ['下班路上', '/near_action_page', { type: 1, topicCode: '5', topicName: '下班路上' }],
  ['杭州', '/near_action_page', { type: 2, locationName: '浙江·杭州' }],
  ['全部', '/near_action_page', {}],
  ['发布动态', '/dynamics/edit', {}],
];

export default function Moments() {
  useEffect(() => void nav.prepare('/new_dynamics/detail'), []);
  return (
    <View style={s.page}>
      {WAYS.map(([title, page, args]) => (
        <Tap key={title} role="link" onPress={() => void nav.push(page, args)} style={s.way}>
          <Txt size={16} color={colors.ink}>
            {title}
          </Txt>
        </Tap>
      ))}
    </View>
  );
}

const s = sheet({
  page: { flex: 1, gap: 10, padding: 20, backgroundColor: colors.ground },
  way: { height: 52, justifyContent: 'center', paddingHorizontal: 16, borderRadius: 14, backgroundColor: colors.paper },
});
