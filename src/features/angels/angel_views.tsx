import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { dealWithImage } from '#/base/picture_address';
import { screen, sheet, w } from '#/base/screen';
import { Img } from '#/base/views/img';
import type { FeatureViews, RoomViewProps, SeatViewProps } from '#/features/room/feature_views';
import type { GiftModel } from '#/model/gift';

/** The crown of the guest who leads the game, and the badges of angels. */
function AngelMark({ room: { angels }, seat }: SeatViewProps) {
  useRedraw(angels);
  useRedraw(seat);
  const { leads, level = 0 } = angels?.markOf(seat.onLiveUser?.publisher?.id) ?? {};
  const badge = BADGES[level];
  return (
    <>
      {leads && <Img src="images/imperial_crown.png" width={26} height={26} style={s.crown} />}
      {badge && <Img src={`images/${badge}.png`} width={62} height={16} style={s.badge} />}
    </>
  );
}

const BADGES: Record<number, string> = { 1: 'rank_first', 2: 'rank_second' };

export const angelViews = { seat: AngelMark } satisfies FeatureViews;

/** Over the film for an angel: the portraits of the angel and of the user who gave the most to them. */
export function AngelFaces({ room: { angels } }: RoomViewProps) {
  useRedraw(angels);
  const item = angels?.angelAvatarQueueGiftModel;
  if (!item) return null;
  const { bigAvatar, smallAvatar } = item.giftData as GiftModel;
  return (
    <View style={s.faces}>
      <Framed portrait={item.receiverAvatar} frame={bigAvatar} size={70} />
      <View style={s.small}>
        <Framed portrait={item.senderAvatar} frame={smallAvatar} size={42} />
      </View>
    </View>
  );
}

function Framed({ portrait, frame, size }: { portrait?: string; frame?: string; size: number }) {
  const [inside, around] = [portrait, frame].map((address) => dealWithImage(address, { width: 120, height: 120 }));
  if (!inside || !around) return null;
  const face = Math.round(size * FACE);
  const box = { width: w(size), height: w(size) };
  return (
    <View style={[s.framed, box]}>
      <Img src={inside} width={face} height={face} radius={face / 2} />
      <Img src={around} width={size} height={size} style={s.frame} />
    </View>
  );
}

/** The width of a portrait, as a share of its frame's. */
const FACE = 0.86;

const s = {
  ...sheet({
    crown: { position: 'absolute', left: 20, top: -1, backgroundColor: 'transparent' },
    badge: { position: 'absolute', left: 4, bottom: 41, backgroundColor: 'transparent' },
    small: { position: 'absolute', left: -18, bottom: -10 },
    framed: { alignItems: 'center', justifyContent: 'center' },
    frame: { position: 'absolute', left: 0, top: 0, backgroundColor: 'transparent' },
  }),
  faces: { position: 'absolute', top: screen.top + w(60), alignSelf: 'center' } as const,
};
