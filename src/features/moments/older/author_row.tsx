import type { ReactNode } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { AvatarTap } from '#/features/avatar/avatar_tap';
import { UserAvatar } from '#/features/avatar/user_avatar';
import { jumpToRoom } from '#/features/room/jump_to_room';
import type { DynamicInfo } from '#/model/moment';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';

interface AuthorRowProps extends Pick<AvatarTap, 'extraMap'> {
  moment: DynamicInfo;
  fromPage: string;
  /** The avatar doesn't show whether the author is live. */
  hidesLive?: boolean;
  /** After the name. */
  tag?: ReactNode;
  /** Below the name. */
  about: ReactNode;
  /** On the right. */
  end?: ReactNode;
  onPress?: () => void;
}

export function AuthorRow({ moment, fromPage, extraMap, hidesLive, tag, about, end, onPress }: AuthorRowProps) {
  const user = moment.user ?? NOBODY;
  return (
    <Tap onPress={onPress} disabled={!onPress} style={s.row}>
      <UserAvatar
        user={user}
        size={40}
        tagHeight={12}
        fromPage={fromPage}
        extraMap={extraMap}
        showOnliveText={false}
        showOnliveStatus={!hidesLive}
      />
      <View style={s.lines}>
        <View style={s.line}>
          <Txt size={16} weight={600} color={colors.ink} lines={1} style={s.nick}>
            {user.nick}
          </Txt>
          {tag}
        </View>
        <View style={s.line}>{about}</View>
      </View>
      {end}
    </Tap>
  );
}

const NOBODY = new UserInfo({});

const OPEN_KINDS = ['LIVE', 'SEVENROOM', 'SEVENFRIEND', 'VOICE', 'ANGEL'];

/** The author is live in a room that anybody may enter, and doesn't hide it. */
export function isWatchable({ user }: DynamicInfo): boolean {
  const { state, roomType = '' } = user?.liveinfo ?? {};
  return state === 1 && OPEN_KINDS.includes(roomType) && !user?.isHidingNoble;
}

export function watch({ user }: DynamicInfo, source: string) {
  const { liveId, roomId, roomType } = user?.liveinfo ?? {};
  void jumpToRoom(new RoomInfo({ liveId, roomId, roomType }), source);
}

export const WatchBadge = () => (
  <View style={s.watch}>
    <Txt size={12} color={colors.accent}>
      去围观
    </Txt>
    <Svga src="images/live_red.svga" style={s.live} />
  </View>
);

const s = sheet({
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: 16 },
  lines: { flex: 1, gap: 4 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  nick: { flexShrink: 1 },
  watch: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  live: { width: 18, height: 18 },
});
