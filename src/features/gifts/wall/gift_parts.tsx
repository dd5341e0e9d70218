import { useContext } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { PanelLook } from '#/components/panel_look';
import { Dadavav } from '#/model/dadavav';
import type { GiftModel } from '#/model/gift';

/** The size of a gift's picture, in design units. */
export const PICTURE = 60;

export const GiftPicture = ({ gift }: { gift: GiftModel }) => (
  <Img src={gift.icon} width={PICTURE} height={PICTURE} fit="contain" style={s.clear} />
);

const corners = sheet({
  cornerTopLeft: { top: 4, left: 4 },
  cornerTopRight: { top: 4, right: 4 },
  cornerBottomRight: { bottom: 4, right: 4 },
  cornerBottomLeft: { bottom: 4, left: 4 },
});

/** The server's marks in the corners of a gift's tile. */
export const Corners = ({ gift }: { gift: GiftModel }) =>
  Object.entries(corners).map(([name, place]) => {
    const mark = gift[name as keyof typeof corners];
    return mark ? <Img key={name} src={mark} height={14} fit="contain" style={[s.clear, s.mark, place]} /> : null;
  });

/** How many the backpack holds. */
export function HeldCount({ gift: { giftNum } }: { gift: GiftModel }) {
  const { badge } = useContext(PanelLook);
  if (giftNum <= 0) return null;
  return (
    <View style={[s.count, { backgroundColor: badge }]}>
      <Txt size={10} color={colors.white}>
        ×{giftNum > 99 ? '99+' : giftNum}
      </Txt>
    </View>
  );
}

/** When a gift in the backpack expires. */
export function Expiry({ gift: { giftExpire } }: { gift: GiftModel }) {
  const { alarm } = useContext(PanelLook);
  if (giftExpire <= 0) return null;
  return (
    <Txt size={10} lines={1} color={alarm}>
      {expiryText(giftExpire)}
    </Txt>
  );
}

/** "3-5  09:07 失效" in the phone's time zone, or an empty text after that time. `seconds`: since the epoch. */
function expiryText(seconds: number): string {
  const end = new Date(seconds * 1000);
  if (end.getTime() <= Dadavav.instance.getServerTimestampInMilliseconds()) return '';
  const two = (value: number) => String(value).padStart(2, '0');
  return `${end.getMonth() + 1}-${end.getDate()}  ${two(end.getHours())}:${two(end.getMinutes())} 失效`;
}

const s = sheet({
  clear: { backgroundColor: 'transparent' },
  mark: { position: 'absolute', maxWidth: 50 },
  count: {
    position: 'absolute',
    top: 5,
    right: 7,
    height: 14,
    paddingHorizontal: 4,
    borderRadius: 7,
    justifyContent: 'center',
  },
});
