import { View } from 'react-native';
import { useRoute } from '#/base/navigation';
import { screen, sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';

/** The bar at the top of a plain page: the way back, and what the page is called. */
export function CommonHeaderWidget({ title }: { title: string }) {
  const route = useRoute();
  return (
    <View style={[s.bar, { paddingTop: screen.top }]}>
      <View style={s.row}>
        <Tap guard role="button" aria-label="返回" onPress={() => route.close()} style={s.side}>
          <Img src="images/leading_back.png" width={30} height={30} />
        </Tap>
        <Txt size={18} weight={500} color="#000000" lines={1} style={s.title}>
          {title}
        </Txt>
        <View style={s.side} />
      </View>
    </View>
  );
}

const s = sheet({
  bar: { backgroundColor: '#f5f5f5' },
  row: { flexDirection: 'row', alignItems: 'center', height: 44 },
  side: { width: 46, height: 30, paddingHorizontal: 8 },
  title: { flex: 1, textAlign: 'center' },
});
