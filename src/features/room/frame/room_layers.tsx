import type { ReactNode } from 'react';
import { StyleSheet, type ViewStyle } from 'react-native';
import { useRedraw } from '#/base/controller';
import { h, screen, w } from '#/base/screen';
import { lookOf } from '#/components/kind_looks';
import { BelowSeats, heightAboveChat } from '../below_seats';
import type { FeatureLayer, RoomViewProps } from '../feature_views';
import { JoinMic } from '../mic/join_mic';
import { LiveRoomManagement } from '../mic/live_room_management';
import { PublicMessageScreen } from '../public_screen/public_message_screen';
import { LiveRoomRecommendBtn } from '../recommended_rooms';
import { aboveBar, aboveMic, barBottom, besideMic, fitsAboveMic } from './bar_place';
import { BottomBar } from './bottom_bar';
import { InputMask, Later, type RoomLayer, type RoomLayerProps } from './layers';
import { TopBar } from './top_bar';

const { top } = screen;
const whole = StyleSheet.absoluteFill as ViewStyle;

type OwnLayer = 'background' | 'column' | 'recommendButton' | 'mic' | 'inputMask' | 'bottomBar';

interface RoomLook {
  Background: (props: RoomViewProps) => ReactNode;
  /** Above the seats. If it is higher than `TopBar`, `height` includes the difference. */
  Head?: (props: RoomViewProps) => ReactNode;
  /** The users on the mic. */
  Seats: (props: RoomViewProps) => ReactNode;
  /** Of the seats, in design units. */
  height: number;
  /** How far from the right pendants end that stand beside the way to the mic, in design units. */
  pendantsEnd?: number;
}

/**
 * What lies over each other in a room, from the bottom to the top. Features rely on the order. A kind of room that has
 * something else in one place puts it there:
 *
 *   const layers = roomLayers({ Background, Seats, height: 357 });
 *   export const ownLayers = { ...layers, cardRenewal: { ...layers.cardRenewal, view: PaidMinutesStrip } };
 */
export function roomLayers({
  Background,
  Head = TopBar,
  Seats,
  height,
  pendantsEnd = 68,
}: RoomLook): Record<OwnLayer | FeatureLayer, RoomLayer> {
  const stage = top + h(44) + w(21 + height);
  const underSeats = { left: w(5), top: top + w(85.5 + height) };
  const pendants = fitsAboveMic(stage) ? { right: w(10), bottom: aboveMic } : besideMic(pendantsEnd);
  return {
    background: { place: whole, view: Background, isFirst: true },
    column: { place: whole, view: ({ room }) => <Column room={room} Head={Head} Seats={Seats} />, isFirst: true },
    recommendButton: { place: { right: 0, top: top + w(276) }, view: Recommended },
    applications: { place: { left: 0, bottom: aboveBar } },
    mic: { place: { right: w(10), bottom: aboveBar }, view: Mic },
    burstLamps: { place: { ...pendants, bottom: pendants.bottom + h(54) } },
    activities: { place: pendants },
    heartMeter: { place: { left: 0, top: top + w(69 + height) } },
    cardRenewal: { place: underSeats, placeOverGifts: { top: top + w(35.5), zIndex: 1 } },
    renewalReward: { place: underSeats },
    privateReward: { place: underSeats },
    inputMask: { place: whole, view: InputMask },
    bottomBar: {
      place: { left: 0, bottom: barBottom },
      placeAbove: (keyboard) => ({ bottom: keyboard }),
      view: BottomBar,
    },
    quickPhrases: {
      place: { left: 0, bottom: barBottom + w(44) },
      placeAbove: (keyboard) => ({ bottom: keyboard + w(50) }),
    },
    privateStrip: {
      place: { left: 0, bottom: barBottom + w(60) },
      placeAbove: (keyboard) => ({ bottom: keyboard + w(110) }),
    },
    muteCountDown: { place: { left: 0, top: stage + h(5) }, placeAbove: () => ({ top: stage + h(5) - w(165) }) },
    spineGift: { place: whole },
    drawnGift: { place: { left: 0, top: 0 } },
    gifts: { place: { left: 0, bottom: 0 } },
    globalBanner: { place: { left: 0, top: top + w(35.5) } },
    hostTask: {
      place: { left: w(7), bottom: barBottom + w(56) }, // between the buttons' labels and the pendants, however long it is
      placeAbove: (keyboard) => ({ bottom: keyboard + w(110) }),
    },
    vehicle: { place: { left: 0, top: stage - w(188), width: w(375), height: w(300) } },
    entryBanner: { place: { left: 0, top: stage - w(28), width: w(375), height: w(80) } },
    otherRoomInvitation: {},
    giftCombo: { place: { left: 0, top: stage - w(6) } },
    giftTray: { place: { left: 0, top: stage - w(6) } },
    sayLove: { place: { left: 0, top: stage - w(350) } },
    redPacket: { place: { left: 0, top } },
    webPage: {},
    hostReward: {},
    winChance: { place: { left: -w(200), top: top + h(25) } },
  };
}

/** From the head of the room down to its chat. */
const Column = ({ room, Head, Seats }: Required<Pick<RoomLook, 'Head' | 'Seats'>> & RoomViewProps) => (
  <>
    <Head room={room} />
    <Seats room={room} />
    <Later>
      <BelowSeats room={room} height={heightAboveChat} fills>
        <PublicMessageScreen roomInfo={room.roomInfo} />
      </BelowSeats>
    </Later>
  </>
);

function Recommended({ room, page }: RoomLayerProps) {
  useRedraw(room); // the user may come to the mic
  return page.offersRooms && <LiveRoomRecommendBtn />;
}

function Mic({ room }: RoomLayerProps) {
  const Entry = room.isOwner ? LiveRoomManagement : JoinMic;
  return <Entry room={room} size={lookOf(room.roomInfo.roomType).micSize} />;
}
