import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { Tap } from '#/base/views/tap';
import { CloseMark } from './close_mark';

/** Closes the card that it lies on, from the upper right corner. */
export function CloseCorner() {
  const route = useRoute();
  return (
    <Tap guard role="button" aria-label="关闭" onPress={() => route.close()} style={s.corner}>
      <CloseMark />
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
});
