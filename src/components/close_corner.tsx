import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';

/** Closes the card that it lies on, from the upper right corner. */
export function CloseCorner() {
  const route = useRoute();
  return (
    <Tap guard role="button" aria-label="关闭" onPress={() => route.close()} style={s.corner}>
      <Img src="images/private_toast_close.png" width={20} height={20} style={s.clear} />
    </Tap>
  );
}

const s = sheet({
  corner: {
    position: 'absolute',
    top: 2,
    right: 2,
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
  },
  clear: { backgroundColor: 'transparent' },
});
