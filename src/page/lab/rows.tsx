import { useRef, useState } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { type ListHandle, PagedList } from '#/base/views/paged_list';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';

const LINES = ['在吗？', '周末一起去爬山吧，山顶能看到整个西湖。', '今天的晚霞特别好看，想第一个发给你。', '晚安。'];
const rows = Array.from({ length: 10_000 }, (_, i) => ({ id: i + 1, text: (LINES[i % 4] ?? '').repeat(1 + (i % 3)) }));

/** A list long enough to see whether it keeps up with a finger. */
export default function Rows() {
  const list = useRef<ListHandle>(null);
  const [refreshed, setRefreshed] = useState(0);
  return (
    <View style={s.page}>
      <View style={s.bar}>
        <Txt size={18} weight={600} color={colors.ink} style={s.title} testID="title">
          一万行 · 刷新{refreshed}次
        </Txt>
        <Tap onPress={() => list.current?.toTop()}>
          <Txt size={16} color={colors.accent}>
            顶部
          </Txt>
        </Tap>
        <Tap onPress={() => list.current?.toEnd()}>
          <Txt size={16} color={colors.accent}>
            底部
          </Txt>
        </Tap>
      </View>
      <PagedList
        ref={list}
        data={rows}
        row={({ id, text }) => (
          <View style={s.row} testID="row">
            <Txt size={14} color={colors.faint}>
              {id}
            </Txt>
            <Txt size={16} color={colors.ink} style={s.text}>
              {text}
            </Txt>
          </View>
        )}
        onRefresh={async () => {
          await new Promise((done) => setTimeout(done, 300));
          setRefreshed((times) => times + 1);
        }}
        noMore
      />
    </View>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  bar: { flexDirection: 'row', alignItems: 'center', gap: 20, height: 44, paddingHorizontal: 16 },
  title: { flex: 1 },
  row: {
    flexDirection: 'row',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 14,
    backgroundColor: colors.card,
    borderBottomWidth: 1,
    borderBottomColor: colors.line,
  },
  text: { flex: 1, lineHeight: 22 },
});
