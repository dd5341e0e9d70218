import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { scaled, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Layer } from '#/base/views/layer';
import { Svga } from '#/base/views/svga';
import { Toggle } from '#/base/views/toggle';
import { Txt } from '#/base/views/txt';
import { Gender } from '#/model/gender';
import type { RoomAutoInvites } from './auto_invite_feature';

const SIGNS = 'images/auto_invite_user_join_room_indicator';

/** Says that users are invited to a seat automatically. `isQuick`: a woman is waiting for a man. */
export const AutoInviteUserJoinRoomIndicator = ({ isQuick }: { isQuick: boolean }) => (
  <View style={s.calling}>
    <Txt size={10} color={colors.pale}>
      {isQuick ? '邀请速度x3' : '自动邀请中'}
    </Txt>
    <Svga src={`${SIGNS}${isQuick ? '_quick' : ''}.svga`} style={isQuick ? s.fastSigns : s.signs} />
  </View>
);

/** Behind a seat with quick invitations. */
export const AutoInviteUserJoinRoomBackground = () => (
  <Layer left={-9} top={-9} untouchable>
    <Svga src="images/auto_invite_user_background.svga" style={s.waves} />
  </Layer>
);

interface PrivateRoomIndicatorProps {
  invites: RoomAutoInvites;
  /** The gender that the seat is for. */
  gender: Gender.female | Gender.male;
  /** The width of the seat, in design units. */
  width: number;
}

/** The switch for automatic invitations, on a free seat of the host's private room. */
export function AutoInviteUserJoinPrivateRoomIndicator({ invites, gender, width }: PrivateRoomIndicatorProps) {
  useRedraw(invites);
  const isOn = invites.isWanted[gender];
  if (isOn === undefined || !invites.pauseFor(gender)) return null;
  return (
    <View style={[s.bar, scaled({ width })]}>
      <Txt size={12} color={colors.pale}>
        {isOn ? '自动邀请中' : '已关闭自动邀请'}
      </Txt>
      {isOn && <Svga src={`${SIGNS}.svga`} style={s.signs} />}
      <View style={s.gap} />
      <Toggle
        aria-label={gender === Gender.female ? '自动邀请女嘉宾' : '自动邀请男嘉宾'}
        value={isOn}
        onValueChange={(value) => invites.switch(gender, value)}
        trackColor={{ true: colors.good, false: colors.dim }}
      />
    </View>
  );
}

const s = sheet({
  calling: { height: 24, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 2 },
  signs: { width: 17, height: 17 },
  fastSigns: { width: 22, height: 17 },
  waves: { width: 195, height: 195 },
  bar: {
    height: 40,
    paddingHorizontal: 10,
    borderBottomLeftRadius: 12,
    borderBottomRightRadius: 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 2,
    backgroundColor: colors.shade,
  },
  gap: { flex: 1 },
});
