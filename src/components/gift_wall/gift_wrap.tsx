import { type ReactNode, useEffect, useLayoutEffect, useState } from 'react';
import { Animated, Pressable, StyleSheet, View, type ViewStyle } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { glide } from '#/base/motion';
import { showSheet, useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { PanelBanner } from '#/components/gift_banners/banner_views';
import { NotLoaded } from '#/components/not_loaded';
import type { RoomViewProps } from '#/components/room/feature_views';
import { LiveRoomMiniUserCardWebview } from '#/components/web/user_page';
import type { RoomController } from '#/control/room/room_controller';
import { type RoomGiftWallOpenPayload, RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import { opened } from '#/utils/dialog_util';
import { SendScrawlGiftWidget } from './drawing_views';
import { GiftGrid } from './gift_grid';
import { GiftTabs, PageMark } from './gift_tabs';
import { GiftIntroduction, GiftWords } from './gift_words';
import { GiftWrapState } from './gift_wrap_state';
import { night } from './night';
import { ReceiverPopup, ReceiversHeader } from './receivers_view';
import { PanelBar } from './sending_bar';
import { GiftWarpScrawlHead } from './template_picker';

/** The gift panel over the page of a room. */
export function GiftPanel({ room }: RoomViewProps) {
  const { gifts } = room;
  useRedraw(gifts);
  const { isGiftWallOpened: isOpen, giftWallOpenPayload: payload, sheet } = gifts;
  useEffect(() => {
    if (!sheet) return;
    const { answer, close } = opened(() =>
      showSheet(<GiftSheet room={room} payload={sheet} />, { full: true, dim: 0 }),
    );
    void answer.then(() => room.gifts.closeBackpack());
    return close;
  }, [room, sheet]);
  return (
    payload && (
      <Rising when={isOpen}>
        <GiftWrap room={room} payload={payload} onClose={() => gifts.hiddenGiftWallByTree()} />
      </Rising>
    )
  );
}

/** Comes up a little, at once, and sinks before it goes. */
function Rising({ when, children }: { when: boolean; children: ReactNode }) {
  const [depth] = useState(() => new Animated.Value(1));
  const [isThere, setThere] = useState(when);
  if (when && !isThere) setThere(true);
  useLayoutEffect(() => {
    if (when) glide(depth, { to: 0, ms: 70 });
    else glide(depth, { to: 1, ms: 140 }, () => setThere(false));
  }, [when, depth]);
  if (!isThere) return null;
  const translateY = depth.interpolate({ inputRange: [0, 1], outputRange: [0, w(24)] });
  const opacity = depth.interpolate({ inputRange: [0, 1], outputRange: [1, 0] });
  return <Animated.View style={[s.edge, { opacity, transform: [{ translateY }] }]}>{children}</Animated.View>;
}

interface GiftWrapProps {
  room: RoomController;
  payload: RoomGiftWallOpenPayload;
  onClose: () => void;
}

/** On shorter screens, what stands above the panel would cover faces. */
const isTall = screen.height > w(750);

/** The panel over whatever page is open. It goes with its room. */
function GiftSheet(props: Omit<GiftWrapProps, 'onClose'>) {
  const route = useRoute();
  return <GiftWrap {...props} onClose={() => route.close()} />;
}

function GiftWrap({ room, payload, onClose }: GiftWrapProps) {
  const panel = useModel(() => new GiftWrapState(room, payload, onClose));
  useRedraw(panel.wall);
  const { drawing, sendToUsers } = panel;
  const [user, ...others] = sendToUsers;
  return (
    <View style={whole}>
      <Pressable aria-label="收起礼物" onPress={() => drawing || panel.close()} style={StyleSheet.absoluteFill} />
      {drawing && <SendScrawlGiftWidget drawing={drawing} />}
      <View>
        {isTall && user && !others.length && !drawing && (
          <LiveRoomMiniUserCardWebview
            type="wall"
            user={user}
            roomInfo={room.roomInfo}
            openType={payload.giftWallOpenType}
          />
        )}
        {drawing ? <GiftWarpScrawlHead drawing={drawing} onClose={panel.close} /> : <GiftIntroduction panel={panel} />}
        <Gradient
          role="dialog"
          aria-label="礼物"
          direction="down"
          colors={night.ground}
          style={[s.body, { paddingBottom: screen.bottom }]}
        >
          <GiftWords panel={panel} />
          <ReceiversHeader panel={panel} />
          <GiftTabs panel={panel} />
          <Gifts panel={panel} />
          <View style={s.pageMark}>
            <PageMark panel={panel} />
          </View>
          <PanelBar panel={panel} />
          <ReceiverPopup receivers={panel.receivers} />
        </Gradient>
        <PanelBanner room={room} />
      </View>
    </View>
  );
}

/** The grid, or why there is none. */
function Gifts({ panel }: { panel: GiftWrapState }) {
  const { gifts, tab, wall } = panel;
  if (gifts.length) return <GiftGrid panel={panel} />;
  if (wall.phase === 'failed')
    return <NotLoaded what="礼物" retry={() => wall.loadGiftListData()} look={night} style={s.nothing} />;
  if (wall.phase === 'loading') return <Waiting />;
  return (
    <View style={s.nothing}>
      {tab === Tab.bag && <Img src="images/gift_bag_place_hold.png" width={120} height={120} style={s.clear} />}
      <Txt size={13} color={night.faint}>
        {tab === Tab.bag ? '空空如也' : '暂无礼物'}
      </Txt>
    </View>
  );
}

const Waiting = () => (
  <View aria-busy aria-label="加载中" style={s.waiting}>
    {Array.from({ length: 8 }, (_, i) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: all are the same
      <View key={i} style={s.cell}>
        <View style={s.picture} />
        <View style={s.words} />
      </View>
    ))}
  </View>
);

const whole: ViewStyle = {
  width: screen.width,
  height: screen.height,
  justifyContent: 'flex-end',
};

const s = sheet({
  edge: { position: 'absolute', left: 0, bottom: 0 },
  body: { borderTopLeftRadius: 18, borderTopRightRadius: 18, overflow: 'hidden' },
  clear: { backgroundColor: 'transparent' },
  pageMark: { height: 10, alignItems: 'center', justifyContent: 'center' },
  nothing: { height: 240, alignItems: 'center', justifyContent: 'center', gap: 12 },
  waiting: { height: 240, flexDirection: 'row', flexWrap: 'wrap' },
  cell: { width: 93.75, height: 120, alignItems: 'center' },
  picture: { marginTop: 10, width: 56, height: 56, borderRadius: 16, backgroundColor: night.tile },
  words: { marginTop: 10, width: 44, height: 10, borderRadius: 5, backgroundColor: night.tile },
});
