import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Carousel } from '#/base/views/carousel';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { isProfitHidden } from '#/control/config/user_config_manager';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import type { WishListModel } from '#/model/wish_list';
import { showWishes } from './show_wishes';

/** The host's wishes, one at a time. A tap shows them all. */
function WishListWidget({ room: { roomInfo, wishes } }: RoomViewProps) {
  useRedraw(wishes);
  const { all } = wishes;
  const { kind } = roomInfo;
  const isLeftOut = isProfitHidden() && !kind.hasPictures && !kind.isPrivate; // voice rooms show nothing then
  if (!all.size || isLeftOut) return null;
  const { creatorId, roomType, liveId } = roomInfo;
  const open = () => {
    showWishes(creatorId);
    maidianApi.upload('wish_room_click', 'click', { room_type: String(roomType), live_id: String(liveId) });
  };
  return (
    <Tap sinks guard role="button" aria-label="心愿单" hitSlop={4} onPress={open} style={s.strip}>
      <View style={s.wishes}>
        <Carousel key={all.size} vertical loop everyMs={3000} style={s.wishes}>
          {[...all.values()].map((wish) => (
            <Wish key={wish.giftId} wish={wish} />
          ))}
        </Carousel>
      </View>
    </Tap>
  );
}

const Wish = ({ wish: { giftIcon, giftName, currentNum, expectNum } }: { wish: WishListModel }) => (
  <View style={s.wish}>
    <Img src={giftIcon} width={13} height={13} style={s.clear} />
    <Txt size={10} color={colors.white} lines={1} style={s.name}>
      {giftName}
    </Txt>
    <Txt size={10} color={colors.white}>
      {currentNum < expectNum ? `${currentNum}/${expectNum}` : '已完成'}
    </Txt>
  </View>
);

export const wishViews = { underAudience: WishListWidget } satisfies FeatureViews;

const s = sheet({
  strip: { height: 16, borderRadius: 8, overflow: 'hidden', backgroundColor: colors.shade },
  /** Taps go to the strip, swipes to the room. */
  wishes: { width: 92, height: 16, pointerEvents: 'none' },
  wish: {
    height: 16,
    paddingHorizontal: 6,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 3,
  },
  name: { flexShrink: 1 },
  clear: { backgroundColor: 'transparent' },
});
