import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { CoverChange } from './cover_change';

/** The picture of a room, as its owner sees it: a tap changes it. `size` in design units. */
export function CoverTile({ cover, size }: { cover: CoverChange; size: number }) {
  useRedraw(cover);
  useRedraw(cover.sending);
  const isOnItsWay = cover.sending.isUnderWay();
  const name = cover.isInReview ? '审核中' : isOnItsWay ? '上传中…' : '更换封面';
  return (
    <Tap sinks role="button" aria-label={name} disabled={cover.isInReview || isOnItsWay} onPress={() => cover.choose()}>
      <Img src={cover.picture} width={size} height={size} radius={10} placeholder="images/avatar_default.png" />
      <Gradient colors={gradients.shade} direction="down" style={s.band}>
        <Txt size={12} color={colors.white}>
          {name}
        </Txt>
      </Gradient>
    </Tap>
  );
}

const s = sheet({
  band: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 32,
    paddingBottom: 6,
    borderBottomLeftRadius: 12,
    borderBottomRightRadius: 12,
    alignItems: 'center',
    justifyContent: 'flex-end',
  },
});
