import { type ReactNode, useEffect, useLayoutEffect, useState } from 'react';
import { Animated, Pressable, StyleSheet, View, type ViewStyle } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { glide } from '#/base/motion';
import { showSheet, useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { Gradient } from '#/base/views/gradient';
import { useRest } from '#/base/views/use_rest';
import { night } from '#/components/panel_look';
import type { RoomViewProps } from '#/features/room/feature_views';
import type { RoomController } from '#/features/room/room_controller';
import { LiveRoomMiniUserCardWebview } from '#/features/web/user_page';
import { GiftWallOpenType, type RoomGiftWallOpenPayload } from '#/model/gift_wall';
import { opened } from '#/utils/dialog_util';
import { PanelBanner } from '../banners/banner_views';
import { SendScrawlGiftWidget } from './drawing_views';
import { GiftCell } from './gift_cell';
import { Gifts } from './gift_grid';
import { GiftTabs, PageMark } from './gift_tabs';
import { GiftIntroduction, GiftWords } from './gift_words';
import { GiftWrapState } from './gift_wrap_state';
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

/** Fades in at its final place, so that it can be tapped at once, and sinks a little while it closes. */
function Rising({ when, children }: { when: boolean; children: ReactNode }) {
  const [depth] = useState(() => new Animated.Value(1));
  const [isThere, setThere] = useState(when);
  if (when && !isThere) setThere(true);
  useLayoutEffect(() => {
    if (when) glide(depth, { to: 0, ms: 70 });
    else glide(depth, { to: 1, ms: 140 }, () => setThere(false));
  }, [when, depth]);
  if (!isThere) return null;
  const translateY = when ? 0 : depth.interpolate({ inputRange: [0, 1], outputRange: [0, w(24)] });
  const opacity = depth.interpolate({ inputRange: [0, 1], outputRange: [1, 0] });
  return <Animated.View style={[s.edge, { opacity, transform: [{ translateY }] }]}>{children}</Animated.View>;
}

interface GiftWrapProps {
  room: RoomController;
  payload: RoomGiftWallOpenPayload;
  onClose: () => void;
}

/** The panel over whatever page is open. It goes with its room. */
function GiftSheet(props: Omit<GiftWrapProps, 'onClose'>) {
  const route = useRoute();
  return <GiftWrap {...props} onClose={() => route.close()} />;
}

function GiftWrap({ room, payload, onClose }: GiftWrapProps) {
  const panel = useModel(() => new GiftWrapState(room, payload, onClose));
  useRedraw(panel.wall);
  const isAtRest = useRest();
  const { drawing, sendToUsers } = panel;
  const [user, ...others] = sendToUsers;
  return (
    <View style={whole}>
      <Pressable aria-label="收起礼物" onPress={() => drawing || panel.close()} style={StyleSheet.absoluteFill} />
      {drawing && <SendScrawlGiftWidget drawing={drawing} />}
      <View>
        {isAtRest && user && !others.length && !drawing && (
          <LiveRoomMiniUserCardWebview
            type="wall"
            user={user}
            roomInfo={room.roomInfo}
            openType={panel.receivers.target ? GiftWallOpenType.sendToTargetUser : payload.giftWallOpenType}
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
          <Gifts panel={panel} Cell={GiftCell} emptyBag="images/gift_bag_place_hold.png" />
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

const whole: ViewStyle = {
  width: screen.width,
  height: screen.height,
  justifyContent: 'flex-end',
};

const s = sheet({
  edge: { position: 'absolute', left: 0, bottom: 0 },
  body: { borderTopLeftRadius: 20, borderTopRightRadius: 20, overflow: 'hidden' },
  pageMark: { height: 10, alignItems: 'center', justifyContent: 'center' },
});
