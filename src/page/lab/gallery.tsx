import { type ComponentType, lazy, Suspense } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors, shadows, sizes } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { PagedList } from '#/base/views/paged_list';
import { Txt } from '#/base/views/txt';

const section = (title: string, load: () => Promise<{ default: ComponentType }>) => ({ title, Content: lazy(load) });

const SECTIONS = [
  section('卡片', () => import('./gallery/cards')),
  section('头像', () => import('./gallery/users')),
  section('标签与角标', () => import('./gallery/badges')),
  section('文字', () => import('./gallery/texts')),
  section('图片', () => import('./gallery/pictures')),
  section('点按', () => import('./gallery/taps')),
  section('轮播与翻页', () => import('./gallery/turning')),
  section('滚轮', () => import('./gallery/wheels')),
  section('输入', () => import('./gallery/typing')),
  section('动画与媒体', () => import('./gallery/media')),
  section('弹窗', () => import('./gallery/dialogs')),
  section('面板与图片弹窗', () => import('./gallery/sheets')),
  section('看照片', () => import('./gallery/photos')),
  section('标签栏', () => import('./gallery/tabs')),
  section('选择地区、年龄与日期', () => import('./gallery/choices')),
  section('小零件', () => import('./gallery/small')),
  section('相亲吧', () => import('./gallery/clubs')),
  section('列表', () => import('./gallery/lists')),
];

/** The views of `src/base/views` and `src/components` in their states. */
export default function Gallery() {
  return (
    <View style={s.page}>
      <PagedList
        data={SECTIONS}
        header={
          <View style={s.head}>
            <Gradient colors={['#ffdbe6', '#f1e6ff']} style={s.sky} />
            <Gradient colors={['rgba(247, 245, 250, 0)', colors.ground]} direction="down" style={s.sky} />
            <Txt size={sizes.large} weight={700} color={colors.ink}>
              组件
            </Txt>
            <Txt size={sizes.label} color={colors.muted}>
              每个页面都用得上的小零件
            </Txt>
          </View>
        }
        row={({ title, Content }) => (
          <View style={s.card}>
            <Txt size={sizes.heading} weight={600} color={colors.ink}>
              {title}
            </Txt>
            <Suspense fallback={<View style={s.waiting} />}>
              <Content />
            </Suspense>
          </View>
        )}
        noMore
      />
    </View>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  sky: { position: 'absolute', left: 0, right: 0, top: 0, height: 230 },
  head: { paddingHorizontal: 16, paddingTop: 44, paddingBottom: 8, gap: 4 },
  card: {
    marginHorizontal: 12,
    marginVertical: 6,
    padding: 16,
    gap: 14,
    borderRadius: 16,
    backgroundColor: colors.card,
    boxShadow: shadows.card,
  },
  waiting: { height: 120 },
});
