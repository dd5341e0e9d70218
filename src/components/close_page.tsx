import { useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';

/** Closes a page that shows a camera's picture, from its upper right corner. */
export function ClosePage() {
  const page = useRoute();
  return (
    <Tap role="button" aria-label="关闭" hitSlop={6} onPress={() => page.close(false)} style={s.corner}>
      <Img src="images/setoff_icon.png" width={30} height={30} style={s.clear} />
    </Tap>
  );
}

const s = sheet({
  corner: {
    position: 'absolute',
    top: screen.top / w(1) + 8,
    right: 14,
    padding: 4,
    borderRadius: 20,
    backgroundColor: colors.shade,
  },
  clear: { backgroundColor: 'transparent' },
});
