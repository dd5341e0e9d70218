import { type RefObject, useEffect, useMemo, useRef, useState } from 'react';
import { PanResponder, View } from 'react-native';
import { useEvent, useRedraw } from '#/base/controller';
import type { Json } from '#/base/record';
import { h, screen, sheet, w } from '#/base/screen';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import type { WebPageHandle } from '#/base/views/web_page';
import { DraggableFloat } from '#/components/draggable_float';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { Pendants } from '#/features/pendants/activity_btn_swiper';
import { PendantsAt } from '#/features/pendants/page_pendants';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import { aboveBar, aboveMic, fitsAboveMic } from '#/features/room/frame/bar_place';
import { useHasTip } from '#/features/room/tip_turns';
import { ConfigUrlTool } from '#/model/config_url_tool';
import { tellPage } from './bridge/web_host';
import { BridgedPage } from './bridged_page';

const config = DorvZTConfigManager.instance;

/** In milliseconds: by then a room's streams have their first pictures, which a loading web page would delay. */
const FIRST_PICTURES = 1000;

/** Rooms over which the small web page floats. */
const WITH_PAGE: readonly (string | undefined)[] = ['/live_room', '/private_room'];

/** A small web page that floats over a room and can be dragged. */
function LiveRoomMiniWebview({ room }: RoomViewProps) {
  useRedraw(room);
  useRedraw(room.configController);
  useRedraw(room.gifts);
  const isTipThere = useHasTip('besideChat');
  const isTyping = useKeyboardHeight() > 0; // it would cover the text field
  const [isDue, setDue] = useState(false);
  useEffect(() => room.after(FIRST_PICTURES, () => setDue(true)), [room]);
  const isMeant = config.liveroomWebviewEnable && WITH_PAGE.includes(room.kind.page);
  if (!isDue || !isMeant || !fitsAboveMic(seatsEnd) || isProfitHidden()) return null;
  return (
    <DraggableFloat
      {...START}
      horizontalInset={12}
      bottomInset={150}
      size={SIZE}
      visible={!room.gifts.isOpen && !isTipThere && !isTyping && !room.muting.isCountingDown}
    >
      <RoomPage url={miniPageUrl(room)} />
    </DraggableFloat>
  );
}

const SIZE = { width: 60, height: 60 };
/** In points from the top of the screen. */
const seatsEnd = screen.top + h(44) + w(378);
// In design units from the top of the screen.
const belowSeats = seatsEnd / w(1) + 22;
const besideMic = (screen.height - aboveBar) / w(1) - SIZE.height;
const pendants = (screen.height - aboveMic) / w(1) - 70;
/** Below the seats, or on small screens beside the mic button, where it covers neither seats nor messages. */
const START =
  belowSeats + SIZE.height <= pendants ? { initialTop: belowSeats } : { initialTop: besideMic, initialInset: 70 };

/** The pendants of a room. For some kinds of room they are one web page. */
function RoomPendants({ room }: RoomViewProps) {
  useRedraw(room);
  useRedraw(room.configController);
  useRedraw(room.configController.roomWidgets);
  const { liveId: live_id, roomId: room_id, roomType: room_type } = room.roomInfo;
  const { list = [] } = room.configController.roomWidgets ?? {};
  if (!list.length || isProfitHidden()) return null;
  const params = { live_id, room_id, room_type, action_token: room.actionAgent.actionToken ?? '' };
  if (!config.showDuvarurWebview || !config.duvarurRoomTypes.includes(room_type ?? ''))
    return (
      <View style={s.box}>
        <Pendants list={list} pos={PendantsAt.room} params={params} />
      </View>
    );
  return (
    <View style={config.customSwiperItem ? s.wideBox : s.box}>
      <RoomDuvarurWebview params={params} />
    </View>
  );
}

export const webPageViews = { webPage: LiveRoomMiniWebview, activities: RoomPendants } satisfies FeatureViews;

const miniPageUrl = ({ role, roomInfo }: RoomViewProps['room']) =>
  ConfigUrlTool.serviceUrl(config.liveroomWebviewUrl, {
    userRoleInRoom: role === 'host' ? 1 : 0,
    liveId: roomInfo.liveId,
  });

/** The pendants as a web page. It is told of swipes and shows the next or the previous one. `params`: the room's ids. */
function RoomDuvarurWebview({ params }: { params: Json }) {
  const page = useRef<WebPageHandle>(null);
  const [url] = useState(() => ConfigUrlTool.serviceUrl(config.duvarurUrl, { ...params, pos: PendantsAt.room }));
  const swipes = useMemo(
    () =>
      PanResponder.create({
        onMoveShouldSetPanResponder: (_, { dx, dy }) => Math.abs(dx) > Math.abs(dy),
        onPanResponderTerminationRequest: () => false,
        onPanResponderRelease: (_, { dx }) => {
          const type = swipeOf(dx);
          if (type) tellPage(page.current, 'change_webview_carousel_data', { type });
        },
      }).panHandlers,
    [],
  );
  return (
    <View {...swipes} style={s.whole}>
      <RoomPage url={url} page={page} />
    </View>
  );
}

/** The page's number for a swipe: 1 to the right, 2 to the left. */
const swipeOf = (dx: number) => (dx > 10 ? 1 : dx < -10 ? 2 : undefined);

interface RoomPageProps {
  url: string;
  page?: RefObject<WebPageHandle | null>;
}

/** A small page over the room. It can't close anything, and is told when its data have changed. */
function RoomPage({ url: now, page: known }: RoomPageProps) {
  const own = useRef<WebPageHandle>(null);
  const page = known ?? own;
  const [url] = useState(now);
  useEvent('refresh-mini-webview-data', () => tellPage(page.current, 'refresh_mini_webview_data', { webId: 0 }));
  return <BridgedPage url={url} page={page} canCloseWebView={false} isSmall />;
}

const s = sheet({
  box: { width: 60, height: 70, alignItems: 'flex-end' },
  wideBox: { width: 110, height: 125 },
  whole: { flex: 1 },
});
