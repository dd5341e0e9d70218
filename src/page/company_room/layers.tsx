import { StyleSheet, View, type ViewStyle } from 'react-native';
import { useRedraw } from '#/base/controller';
import { useObs } from '#/base/observable';
import { screen, sheet, w } from '#/base/screen';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { CompanyRoomCall } from '#/components/company_room/call_feature';
import { askToHangUp } from '#/components/company_room/hang_up';
import type { FeatureLayer } from '#/components/room/feature_views';
import { SeatPicture } from '#/components/room/seat_picture';
import type { RoomLayer, RoomLayerProps } from '#/components/room_page/layers';
import { constructTime } from '#/utils/time_util';
import { CompanyRoomBottomBar } from './bottom_bar';

const { top, bottom, width, height } = screen;
const whole = StyleSheet.absoluteFill as ViewStyle;
const underHead = top + w(175);

type OwnLayer = 'woman' | 'controls' | 'bottomBar';

/** What lies over each other in a room for two, from the bottom to the top. */
export const layers: Record<OwnLayer, RoomLayer> & Partial<Record<FeatureLayer, RoomLayer>> = {
  woman: { place: whole, view: Woman, isFirst: true },
  controls: { place: whole, view: Controls, isFirst: true },
  bottomBar: { place: { left: 0, bottom: bottom + w(48) }, view: CompanyRoomBottomBar },
  drawnGift: { place: { left: 0, top: 0 } },
  gifts: { place: { left: 0, bottom: 0 } },
  spineGift: { place: whole },
  giftTray: { place: { left: 0, top: underHead } },
  giftCombo: { place: { left: 0, top: underHead + w(45) } },
};

/** In design units. */
const SMALL = { width: 90, height: 160 };
const WHOLE = { width: 375, height: (height / width) * 375 };

function Woman({ room }: RoomLayerProps) {
  const [seat] = room.onLiveUsersController.onLiveItems;
  return seat && <SeatPicture seat={seat} {...WHOLE} user={seat.onLiveUser?.publisher ?? room.roomInfo.creator} />;
}

function Controls({ room }: RoomLayerProps) {
  const { call, onLiveUsersController: seats } = room;
  const [, man] = seats.onLiveItems;
  return (
    <>
      <Gradient colors={['rgba(0, 0, 0, 0.4)', 'rgba(0, 0, 0, 0)']} direction="down" style={s.shade} />
      <View style={[s.head, { marginTop: top }]}>
        <Tap role="button" aria-label="挂断" hitSlop={4} onPress={() => void askToHangUp(room)}>
          <Img src="images/close_room.png" width={37} height={37} style={s.clear} />
        </Tap>
      </View>
      <View style={s.row}>
        {call && room.role !== 'audience' && <CallTime call={call} />}
        <View style={s.man}>{man && <SeatPicture seat={man} {...SMALL} user={call?.companyUser} />}</View>
      </View>
    </>
  );
}

function CallTime({ call }: { call: CompanyRoomCall }) {
  useRedraw(call.peerSeat);
  const seconds = useObs(call.callSeconds);
  if (call.isPeerThere)
    return (
      <Txt size={16} weight={600} color="#ffffff">
        {constructTime(seconds)}
      </Txt>
    );
  return (
    <View style={s.waiting}>
      <Txt size={16} color="#e6e2ec">
        等待对方连接中…
      </Txt>
      <Txt size={11} color="#e6e2ec">
        (等待过程中不产生费用)
      </Txt>
    </View>
  );
}

const s = sheet({
  /** Words stay legible before a bright wall. */
  shade: { position: 'absolute', left: 0, top: 0, right: 0, height: 130 },
  head: { height: 37, paddingHorizontal: 12, flexDirection: 'row', justifyContent: 'flex-end' },
  row: { paddingTop: 12, paddingLeft: 12, paddingRight: 8, flexDirection: 'row', justifyContent: 'space-between' },
  man: { ...SMALL, marginLeft: 'auto', borderRadius: 12, overflow: 'hidden', backgroundColor: '#3a2a55' },
  waiting: { gap: 4 },
  clear: { backgroundColor: 'transparent' },
});
