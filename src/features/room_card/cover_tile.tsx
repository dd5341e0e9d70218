import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import type { CoverChange } from './cover_change';

/** The cover of the user's room: a tap changes it. `size` in design units. */
export function CoverTile({ cover, size }: { cover: CoverChange; size: number }) {
  useRedraw(cover);
  const name = cover.isInReview ? '审核中' : '更换封面';
  return (
    <Tap sinks role="button" aria-label={name} disabled={cover.isInReview} onPress={() => cover.choose()}>
      <Img src={cover.picture} width={size} height={size} radius={10} placeholder="images/avatar_default.png" />
      <Gradient colors={gradients.shade} direction="down" style={s.band}>
        <ActWords act={cover.sending}>
          <Txt size={12} color={colors.white}>
            {name}
          </Txt>
        </ActWords>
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
