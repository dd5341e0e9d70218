/*
 * Shows a room's gift panel in one of two places and puts its parts together. `GiftPanelPlace`
 * follows `openIn` and the payload of `room.gifts`: an effect opens the sheet, while the panel on
 * the page is drawn here and fades in and out. In both places `GiftWrap` builds a `GiftWrapState`
 * from the payload and hands it to the parts, which read and change it. Closing runs back through
 * `onClose` to the sheet's route or to `room.gifts`, where `openIn` is cleared.
 */
import { type ReactNode, useEffect, useLayoutEffect, useState } from 'react';
import { Animated, Pressable, StyleSheet, View, type ViewStyle } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { glide } from '#/base/motion';
import { showSheet } from '#/base/navigation';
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
import { GiftWarpScrawlHead } from './drawing_head';
import { SendScrawlGiftWidget } from './drawing_views';
import { GiftCell } from './gift_cell';
import { Gifts } from './gift_grid';
import { GiftTabs, PageMark } from './gift_tabs';
import { GiftIntroduction, GiftWords } from './gift_words';
import { GiftWrapState } from './gift_wrap_state';
import { ReceiverPopup, ReceiversHeader } from './receivers_view';
import { PanelBar } from './sending_bar';

/** Shows the gift panel where it is open: on the room's page, or in a sheet that closes with the room. */
export function GiftPanelPlace({ room }: RoomViewProps) {
  const { gifts } = room;
  useRedraw(gifts);
  const { openIn, giftWallOpenPayload: payload } = gifts;
  // A sheet is opened by a call, not drawn here, so it needs an effect. The cleanup closes it when
  // `openIn` changes or this view goes away.
  useEffect(() => {
    if (openIn !== 'sheet' || !payload) return;
    const { answer, close } = opened(() =>
      showSheet((route) => <GiftWrap room={room} payload={payload} onClose={() => route.close()} />, {
        full: true,
        dim: 0,
      }),
    );
    // `onSheetClosed` is an arrow function, so it keeps its `this` here. It checks `openIn`
    // itself, so a late answer doesn't close a panel on the page.
    void answer.then(room.gifts.onSheetClosed);
    return close;
  }, [room, openIn, payload]);
  // The payload stays set after closing, which gives the panel its content while it fades out.
  // Before the first opening nothing is drawn.
  return (
    payload && (
      <Rising when={openIn === 'room'}>
        <GiftWrap room={room} payload={payload} onClose={() => gifts.hiddenGiftWallByTree()} />
      </Rising>
    )
  );
}

/** Fades in at its final place, so that it can be tapped at once, and sinks a little while it closes. */
function Rising({ when, children }: { when: boolean; children: ReactNode }) {
  // 0 is fully open, 1 is gone.
  const [depth] = useState(() => new Animated.Value(1));
  const [isThere, setThere] = useState(when);
  // Set while drawing, so that React draws again at once and the children are there without an
  // empty frame. `!isThere` keeps this from repeating forever.
  if (when && !isThere) setThere(true);
  // The children are dropped only when the closing glide has ended. Dropping them as soon as
  // `when` turns false would cut off the fade.
  useLayoutEffect(() => {
    if (when) glide(depth, { to: 0, ms: 70 });
    else glide(depth, { to: 1, ms: 140 }, () => setThere(false));
  }, [when, depth]);
  if (!isThere) return null;
  // Only closing moves the panel: at a depth of 0.5 it has sunk by `w(12)` and is half
  // transparent.
  const translateY = when ? 0 : depth.interpolate({ inputRange: [0, 1], outputRange: [0, w(24)] });
  const opacity = depth.interpolate({ inputRange: [0, 1], outputRange: [1, 0] });
  const pointerEvents = when ? 'auto' : 'none'; // a tap on a gift pays at once
  return (
    <Animated.View style={[s.edge, { opacity, transform: [{ translateY }], pointerEvents }]}>{children}</Animated.View>
  );
}

interface GiftWrapProps {
  room: RoomController;
  payload: RoomGiftWallOpenPayload;
  onClose: () => void;
}

/** The gift panel, as high as the screen: a tap beside it closes it. */
function GiftWrap({ room, payload, onClose }: GiftWrapProps) {
  const panel = useModel(() => new GiftWrapState(room, payload, onClose));
  // The lists belong to the room and not to the panel, so without this `GiftWrap` wouldn't redraw
  // when gifts arrive.
  useRedraw(panel.wall);
  const isAtRest = useRest();
  const { drawing, sendToUsers } = panel;
  // Set with exactly one receiver. With none or several it is undefined, and the user card is left
  // out.
  const [onlyReceiver] = sendToUsers.length === 1 ? sendToUsers : [];
  // Later children lie over earlier ones, so the area that closes the panel comes first. While
  // `drawing` is set a tap there does nothing, so a stray tap doesn't discard the drawing; the
  // head gets `panel.close` instead.
  return (
    <View style={whole}>
      <Pressable aria-label="收起礼物" onPress={() => drawing || panel.close()} style={StyleSheet.absoluteFill} />
      {drawing && <SendScrawlGiftWidget drawing={drawing} />}
      <View>
        {isAtRest && onlyReceiver && !drawing && (
          <LiveRoomMiniUserCardWebview
            type="wall"
            user={onlyReceiver}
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

/**
 * `Rising` fixes only its left and bottom edges and takes its size from its content, so the panel
 * must bring the screen's size along.
 */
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
