/*
 * Shows a room's pendants in a small carousel and opens what a tapped one leads to. The room's
 * `burstLamps` controller owns the list and the countdown; the views only read them and are drawn
 * again when it reports a change. A tap first opens the target by its jump type and then records
 * the click.
 */
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import type { Json } from '#/base/record';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Carousel } from '#/base/views/carousel';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { visit } from '#/control/track/event';
import { giftBags } from '#/features/gifts/bag/new_user_introduce_manager';
import { followLink } from '#/features/links/follow';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import type { RoomController } from '#/features/room/room_controller';
import { WebPageDialog } from '#/features/web/web_page_dialog';
import type { BurstLampModel } from '#/model/burst_lamp';
import type { RoomInfo } from '#/model/room';
import { showToastWidget } from '#/utils/toast/toast_util';

/** The pendants of games, one after the other. */
function BurstLampSwiperWrap({ room }: RoomViewProps) {
  const { burstLamps } = room;
  // This also drives the countdown: `Lamp` doesn't listen itself, but is drawn anew with its
  // parent each time the controller counts.
  useRedraw(burstLamps);
  const { burstLamps: lamps } = burstLamps;
  // Has to stay below the hook, which React needs to run in each render.
  if (!lamps.length || isProfitHidden()) return null;
  // Another number of pendants mounts a new carousel, so no old position can point past the end.
  // The redraws of the countdown keep the key and don't disturb the sliding.
  return (
    <Carousel key={lamps.length} loop everyMs={3000} style={s.lamps}>
      {lamps.map((lamp) => (
        <Lamp key={`${lamp.id} ${lamp.picUrl} ${lamp.title}`} lamp={lamp} room={room} />
      ))}
    </Carousel>
  );
}

export const burstLampViews = { burstLamps: BurstLampSwiperWrap } satisfies FeatureViews;

/** What a tap opens. All other values follow a link. */
const [PAGE, NOTHING, GIFT_BAG] = [0, 1, 2];

function Lamp({ lamp, room }: RoomViewProps & { lamp: BurstLampModel }) {
  const { title, picUrl, multiple } = lamp;
  // Worked out anew in each render. Undefined means a pendant without a time limit, which gets no
  // time label, whereas 0 would still be shown.
  const seconds = room.burstLamps.secondsLeft(lamp);
  const tap = () => {
    // The click is recorded whatever this does, also for a pendant that opens nothing.
    open(lamp, room);
    trackClick(room.roomInfo, lamp);
  };
  return (
    <Tap guard sinks role="button" aria-label={title} onPress={tap} style={s.lamp}>
      <Img src={picUrl} width={34} height={34} fit="contain" style={s.clear} />
      {multiple !== 1 && (
        <View style={s.multiple}>
          <Txt size={10} weight={600} color={colors.white}>
            {multiple}倍
          </Txt>
        </View>
      )}
      {seconds !== undefined && (
        <View style={s.time}>
          <Txt size={10} weight={500} color={colors.white}>
            {seconds}秒
          </Txt>
        </View>
      )}
    </Tap>
  );
}

/**
 * The order matters: the first two types need no address, so they are settled before `jumpUrl` is
 * looked at. A `PAGE` without an address falls through to the toast, just like an unknown type
 * without one.
 */
function open({ jumpType, jumpUrl, height }: BurstLampModel, room: RoomController) {
  if (jumpType === NOTHING) return;
  if (jumpType === GIFT_BAG) return void giftBags().showNewUserIntroduceGiftBag('messagePage');
  // A height of 1 or less is passed on as 0: 0.6 becomes 0, while 400 stays 400.
  if (jumpType === PAGE && jumpUrl)
    void WebPageDialog.show(jumpUrl, { height: height > 1 ? height : 0, queryParams: aboutRoom(room) });
  else if (jumpUrl) followLink(jumpUrl);
  else showToastWidget('当前版本暂不支持打开此类型挂件，请升级版本后重试');
}

/**
 * Tells the web page which room it was opened from. It is built at the tap, so it carries the
 * action token of that moment.
 */
const aboutRoom = ({ roomInfo, actionAgent }: RoomController): Json => ({
  live_id: roomInfo.liveId,
  room_id: roomInfo.roomId,
  room_type: roomInfo.roomType,
  creator_id: roomInfo.creatorId,
  action_token: actionAgent.actionToken,
});

const trackClick = visit('pendant_lottery_click', (room: RoomInfo, { title }: BurstLampModel) => ({
  room_type: room.roomType,
  creator_id: room.creatorId,
  type: title,
}));

const s = sheet({
  lamps: { width: 60, height: 44 },
  lamp: { width: 60, height: 44, alignItems: 'center' },
  clear: { backgroundColor: 'transparent' },
  multiple: {
    position: 'absolute',
    top: 0,
    right: 0,
    height: 13,
    paddingHorizontal: 4,
    borderRadius: 6.5,
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
  time: {
    position: 'absolute',
    bottom: 0,
    minWidth: 44,
    height: 16,
    paddingHorizontal: 5,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.dusk,
  },
});
