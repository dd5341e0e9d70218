import { View } from 'react-native';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Txt } from '#/base/views/txt';
import { onliveOf } from '#/components/presence';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { UserInfo } from '#/model/user';
import { Pulsing } from './pulsing';

interface OnliveBgProps {
  user: UserInfo;
  /** Of the avatar, in design units. */
  size: number;
  showOnliveText?: boolean;
  /** A smaller mark. */
  isLargeAvatar?: boolean;
  onliveTextSize?: number;
}

/** A pulsing light around the portrait of a user who is live, with a label that tells in which kind of room. */
export function OnliveBgWidget(props: OnliveBgProps) {
  const { user, size, showOnliveText = true, isLargeAvatar = false, onliveTextSize = 10 } = props;
  const onlive = onliveOf(user);
  if (!onlive) return null;
  // The newer home page has lights of its own and smaller marks.
  const isNew = DorvZTConfigManager.instance.isHomePageOptimizeRecommend;
  const [ground, side] = isNew ? [onlive.newGround, 18] : [onlive.ground, 20];
  const mark = w(isLargeAvatar ? side - 4 : side);
  return (
    <View style={s.whole}>
      <Pulsing>
        <Img src={ground} width={size} height={size} fit="fill" />
      </Pulsing>
      <View style={s.row}>
        <Gradient colors={onlive.colors} style={[s.chip, showOnliveText && s.words]}>
          <Svga src={onlive.svga} style={{ width: mark, height: mark }} />
          {showOnliveText && (
            <Txt size={onliveTextSize} weight={600} color={colors.white} style={s.label}>
              {onlive.label}
            </Txt>
          )}
        </Gradient>
      </View>
    </View>
  );
}

const s = sheet({
  whole: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0, pointerEvents: 'none' },
  /** Below the chin, on the ring. May be wider than the portrait. */
  row: { position: 'absolute', left: -20, right: -20, bottom: -6, alignItems: 'center' },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 16,
    borderRadius: 8,
    boxShadow: `0 0 0 1px ${colors.white}`,
  },
  words: { paddingRight: 5 },
  label: { marginHorizontal: 1 },
});
