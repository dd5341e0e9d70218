import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Animated, StyleSheet, View, type ViewStyle } from 'react-native';
import { useRedraw } from '#/base/controller';
import { glide } from '#/base/motion';
import { useObs } from '#/base/observable';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Icon, type IconName } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Pages } from '#/base/views/pages';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { trackCompanyRoomRechargeBtnTap, trackRoomSwipePage } from '#/control/track/track_calls';
import type { CompanyRoomCall } from '#/features/calls/room/call_feature';
import { askToHangUp } from '#/features/calls/room/hang_up';
import type { CompanyRoomRechargeController } from '#/features/calls/room/recharge_feature';
import type { FeatureLayer } from '#/features/room/feature_views';
import type { RoomLayer, RoomLayerProps } from '#/features/room/frame/layers';
import { LeaveButton } from '#/features/room/frame/leave_button';
import type { RoomOnLiveItemController } from '#/features/room/people/on_live_item';
import type { RoomController } from '#/features/room/room_controller';
import { SeatPicture } from '#/features/room/seat_picture';
import { showChargeDialog, showExchange } from '#/features/wallet/charge_prompts';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { constructTime } from '#/utils/time_util';
import { CompanyRoomBottomBar } from './bottom_bar';
import { GiftRecordLayer, GiftRecordTab } from './gift_record';
import { PeerPill } from './peer_pill';
import { RechargeBar } from './recharge_bar';

const { top, bottom, width, height } = screen;
const whole = StyleSheet.absoluteFill as ViewStyle;
/** Free of the edge where the phone has no status bar. */
const head = top + w(6);
const underHead = top + w(175);

type OwnLayer = 'woman' | 'controls' | 'peer' | 'recharge' | 'giftRecord';

/** What lies over each other in a room for two, from the bottom to the top. */
export const layers: Record<OwnLayer, RoomLayer> & Partial<Record<FeatureLayer, RoomLayer>> = {
  woman: { place: whole, view: Woman, isFirst: true },
  controls: { place: whole, view: Controls, isFirst: true },
  peer: { place: { left: w(12), top: head + w(1) }, view: PeerPill, isFirst: true },
  recharge: { place: { left: w(12), top: head + w(45) }, view: RechargeBar },
  giftRecord: { place: whole, view: GiftRecordLayer },
  drawnGift: { place: { left: 0, top: 0 } },
  gifts: { place: { left: 0, bottom: 0 } },
  spineGift: { place: whole },
  giftTray: { place: { left: 0, top: underHead } },
  giftCombo: { place: { left: 0, top: underHead + w(45) } },
};

/** Sizes of the two pictures, in design units. */
const SMALL = { width: 90, height: 160 };
const FULL = { width: 375, height: (height / width) * 375 };

function Woman({ room }: RoomLayerProps) {
  const [seat] = room.onLiveUsersController.onLiveItems;
  useRedraw(seat);
  const user = seat?.onLiveUser?.publisher ?? room.roomInfo.creator;
  return seat && <SeatPicture seat={seat} {...FULL} instead={<Unseen {...FULL} user={user} />} />;
}

function Man({ room }: { room: RoomController }) {
  const [, seat] = room.onLiveUsersController.onLiveItems;
  const { companyUser: user } = room.call ?? {};
  const unseen = (
    <Unseen {...SMALL} user={user}>
      {seat && <Voice seat={seat} />}
      <Img src={user?.portrait} width={64} height={64} radius={32} placeholder="images/avatar_default.png" />
    </Unseen>
  );
  return <View style={s.man}>{seat && <SeatPicture seat={seat} {...SMALL} instead={unseen} isOnTop />}</View>;
}

/** Waves around the portrait of a user who speaks with the camera off. */
function Voice({ seat }: { seat: RoomOnLiveItemController }) {
  useRedraw(seat);
  return seat.onLiveUser?.hasSound && <Svga src="images/sound_wave_male.svga" style={s.voice} />;
}

interface UnseenProps {
  width: number;
  height: number;
  user?: UserInfo;
  children?: ReactNode;
}

/** A user whose camera is off. */
const Unseen = ({ user, children, ...size }: UnseenProps) => (
  <View style={[s.unseen, { width: w(size.width), height: w(size.height) }]}>
    <Img src={user?.portrait} blur={10} style={s.blurred} />
    <View style={[whole, s.veil]} />
    {children}
  </View>
);

const [CLEAR, CONTROLS] = [0, 1];

/** A swipe to the right hides all controls, so that only the woman's picture is left. */
function Controls({ room }: RoomLayerProps) {
  const [shown, setShown] = useState(CONTROLS);
  const turn = (page: number) => {
    setShown(page);
    trackRoomSwipePage(page);
  };
  return (
    <>
      <Pages start={CONTROLS} onPage={turn} style={whole}>
        <View />
        <ControlsPage room={room} />
      </Pages>
      <View style={[s.dots, { bottom: bottom + w(20) }]}>
        {[CLEAR, CONTROLS].map((page) => (
          <View key={page} style={[s.dot, page === shown && s.wide]} />
        ))}
      </View>
    </>
  );
}

function ControlsPage({ room }: { room: RoomController }) {
  const { call, giftRecord, recharge } = room;
  return (
    <>
      <Gradient colors={[colors.shade, 'transparent']} direction="down" style={s.shade} />
      <View style={[s.head, { marginTop: head }]}>
        <LeaveButton room={room} name="挂断" onPress={() => void askToHangUp(room)} />
      </View>
      {recharge && (
        <MakingRoom recharge={recharge}>
          <View style={s.left}>
            {call && room.role !== 'audience' && <CallTime call={call} />}
            <Purse room={room} />
          </View>
          <Man room={room} />
        </MakingRoom>
      )}
      {giftRecord && <GiftRecordTab giftRecord={giftRecord} />}
      <View style={[s.bar, { bottom: bottom + w(48) }]}>
        <CompanyRoomBottomBar room={room} />
      </View>
    </>
  );
}

/** Moves the row down while the countdown of diamonds is shown above it. */
function MakingRoom({ recharge, children }: { recharge: CompanyRoomRechargeController; children: ReactNode }) {
  const isMoved = useObs(recharge.shouldShowRechargeTips);
  const translateY = useRef(new Animated.Value(0)).current;
  useEffect(() => glide(translateY, { to: isMoved ? w(46) : 0, ms: 200 }), [isMoved, translateY]);
  return <Animated.View style={[s.row, { transform: [{ translateY }] }]}>{children}</Animated.View>;
}

function Purse({ room: { roomInfo } }: { room: RoomController }) {
  const recharge = () => {
    void showChargeDialog();
    const { roomId, liveId, creatorId } = roomInfo;
    const uid = Dadavav.instance.currentLogonUser?.id;
    trackCompanyRoomRechargeBtnTap({ uid, room_id: roomId, live_id: liveId, owner_id: creatorId });
  };
  return (
    <View style={s.purse}>
      <PurseButton name="充值" icon="diamond-fill" onPress={recharge} />
      <PurseButton name="兑换" icon="arrows-left-right-bold" onPress={() => void showExchange()} />
    </View>
  );
}

const PurseButton = ({ name, icon, onPress }: { name: string; icon: IconName; onPress: () => void }) => (
  <Tap sinks guard="own" role="button" hitSlop={5} onPress={onPress} style={s.coin}>
    <Icon name={icon} size={13} color={colors.gold} />
    <Txt size={12} weight={500} color={colors.white}>
      {name}
    </Txt>
  </Tap>
);

function CallTime({ call }: { call: CompanyRoomCall }) {
  useRedraw(call.peerSeat);
  const seconds = useObs(call.callSeconds);
  if (call.isPeerThere)
    return (
      <Txt size={16} weight={600} color={colors.white}>
        {constructTime(seconds)}
      </Txt>
    );
  return (
    <View style={s.waiting}>
      <Txt size={16} color={colors.white}>
        等待对方连接中…
      </Txt>
      <Txt size={12} color={colors.white}>
        (等待过程中不产生费用)
      </Txt>
    </View>
  );
}

const s = sheet({
  /** Words stay legible before a bright wall. */
  shade: { position: 'absolute', left: 0, top: 0, right: 0, height: 210 },
  head: { height: 37, paddingHorizontal: 12, flexDirection: 'row', justifyContent: 'flex-end' },
  row: { paddingTop: 12, paddingLeft: 12, paddingRight: 8, flexDirection: 'row', justifyContent: 'space-between' },
  left: { gap: 8 },
  man: { ...SMALL, borderRadius: 12, overflow: 'hidden', backgroundColor: colors.dusk },
  unseen: { overflow: 'hidden', alignItems: 'center', justifyContent: 'center' },
  /** A blur pales towards the edges. */
  blurred: { position: 'absolute', top: -20, right: -20, bottom: -20, left: -20 },
  veil: { backgroundColor: colors.shade },
  voice: { position: 'absolute', left: 0, top: 35, width: 90, height: 90 },
  waiting: { gap: 4 },
  purse: { flexDirection: 'row', gap: 8 },
  coin: {
    height: 30,
    paddingHorizontal: 9,
    borderRadius: 15,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    backgroundColor: colors.shade,
  },
  bar: { position: 'absolute', left: 0 },
  dots: {
    position: 'absolute',
    left: 0,
    right: 0,
    flexDirection: 'row',
    justifyContent: 'center',
    gap: 5,
    pointerEvents: 'none',
  },
  dot: { width: 5, height: 5, borderRadius: 2.5, backgroundColor: colors.card, opacity: 0.6 },
  wide: { width: 20, opacity: 1 },
});
