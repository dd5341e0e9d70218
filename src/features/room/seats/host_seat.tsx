import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { Layer } from '#/base/views/layer';
import { HostRoleLevelTag } from '#/components/tag/user_tags';
import { FeaturesAt } from '../feature_views';
import type { RoomController } from '../room_controller';
import { SeatPicture } from '../seat_picture';
import { Away } from './away';
import { GiftArea } from './gift_area';
import { LiveRuleTips } from './live_rule_tips';
import { AddFriendBtn, QuickGiftBtn } from './seat_buttons';

const SIZE = 176;

/** The host's window. While the host is away it shows the portrait. */
export function HostStreamInfoLayoutWidget({ room }: { room: RoomController }) {
  const [seat] = room.onLiveUsersController.onLiveItems;
  useRedraw(room);
  useRedraw(seat);
  if (!seat) return null;
  const { creator } = room.roomInfo;
  const host = seat.onLiveUser;
  const isBlank = room.kind.isPrivate && !host && !seat.streamTempBroken;
  return (
    <View style={s.window} testID="seat-0">
      {!isBlank && <SeatPicture seat={seat} width={SIZE} height={SIZE} user={host?.publisher ?? creator} />}
      {!host && seat.streamTempBroken && <Away />}
      {host && (
        <GiftArea room={room} user={host.publisher}>
          {creator && (
            <Layer left={5} bottom={11} untouchable>
              <HostRoleLevelTag user={creator} />
            </Layer>
          )}
          <Layer top={5} right={5}>
            {creator && <QuickGiftBtn room={room} user={creator} />}
          </Layer>
          <FeaturesAt place="seat" room={room} seat={seat} />
          <Layer right={5} bottom={5}>
            <AddFriendBtn room={room} seat={seat} />
          </Layer>
          {room.role === 'host' && room.kind.hasMatchmaker && (
            <Layer right={1} bottom={9}>
              <LiveRuleTips room={room} />
            </Layer>
          )}
        </GiftArea>
      )}
    </View>
  );
}

const s = sheet({
  window: { width: SIZE, height: SIZE, borderRadius: 12, overflow: 'hidden' },
});
