import { View } from 'react-native';
import { useRedrawAt } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { PrivacyGlobalManager } from '#/control/home_tabs';
import { jumpToRoom } from '#/features/room/jump_to_room';
import type { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';

interface OtherRoomsProps {
  rooms: readonly RoomInfo[];
  /** Above the rooms, if there are any. */
  heading?: string;
  /** The words on a room's card; the host's name by default. */
  textOf?: (host: UserInfo) => string;
  /** Called if the user can't enter the tapped room. */
  onRefused?: () => void;
}

/** Three rooms to go on to. Users who have turned recommendations off see none. */
export function OtherRooms({ rooms, heading, ...how }: OtherRoomsProps) {
  useRedrawAt('config_global_privacy');
  if (PrivacyGlobalManager.instance.privacyState !== 'open') return null;
  return (
    <>
      {heading && rooms.length > 0 && (
        <Txt size={14} color={colors.pale} style={s.heading}>
          {heading}
        </Txt>
      )}
      <View style={s.rooms}>
        {[0, 1, 2].map((slot) => (
          <View key={slot} style={s.slot}>
            {rooms[slot] && <RecommendedRoom room={rooms[slot]} {...how} />}
          </View>
        ))}
      </View>
    </>
  );
}

interface RecommendedRoomProps extends Pick<OtherRoomsProps, 'textOf' | 'onRefused'> {
  room: RoomInfo;
}

function RecommendedRoom({ room, textOf = ({ nick }) => nick, onRefused }: RecommendedRoomProps) {
  const { creator, kind } = room;
  const enter = async () => {
    if (!(await jumpToRoom(room, 'guess_end'))) onRefused?.();
  };
  return (
    <Tap sinks role="button" aria-label={creator?.nick} onPress={enter} style={s.room}>
      <Img src={creator?.portrait} width={109} height={109} placeholder="images/avatar_default.png" style={s.face} />
      <Gradient colors={gradients.shade} direction="down" style={s.veil} />
      <Gradient colors={gradients.accent} style={s.live}>
        <Txt size={10} weight={700} color={colors.white}>
          {kind.isPrivate ? kind.title : 'LIVE'}
        </Txt>
      </Gradient>
      <Txt size={12} weight={500} color={colors.white} lines={1} style={s.host}>
        {creator && textOf(creator)}
      </Txt>
    </Tap>
  );
}

const s = sheet({
  heading: { marginBottom: 12 },
  rooms: { flexDirection: 'row', gap: 8, alignSelf: 'stretch' },
  slot: { width: 109, height: 109 },
  room: { borderRadius: 12, overflow: 'hidden' },
  face: { backgroundColor: colors.glass },
  veil: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0, pointerEvents: 'none' },
  live: { position: 'absolute', top: 6, right: 6, paddingHorizontal: 5, paddingVertical: 1.5, borderRadius: 8 },
  host: { position: 'absolute', left: 8, right: 8, bottom: 7 },
});
