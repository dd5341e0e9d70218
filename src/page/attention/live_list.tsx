import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Strip, useSeenInStrip } from '#/base/views/strip';
import { Txt } from '#/base/views/txt';
import { doingOf } from '#/components/presence';
import { trackAttentionClickLiveRoom, trackAttentionLiveInfoShow } from '#/control/track/track_dynamic';
import { UserAvatar } from '#/features/avatar/user_avatar';
import type { UserInfo } from '#/model/user';
import { ActionTokenUtil } from '#/utils/action_token_util';

const PERSON = 74;

/** The people whom the user follows and who are live. A tap enters the room. */
export function AttentionLiveList({ liveList }: { liveList: readonly UserInfo[] }) {
  const { seen, watch } = useSeenInStrip(PERSON);
  if (!liveList.length) return null;
  return (
    <Strip {...watch} style={s.row} contentContainerStyle={s.people}>
      {liveList.map((user, i) => (
        <Person key={user.id} user={user} position={i} isSeen={i < seen} />
      ))}
    </Strip>
  );
}

function Person({ user, position, isSeen }: { user: UserInfo; position: number; isSeen: boolean }) {
  const { roomId = '', liveId = '', roomType = '' } = user.liveinfo ?? {};
  const [actionToken] = useState(() => ActionTokenUtil.getRoomActionToken('attention_live'));
  useEffect(() => {
    if (isSeen && roomId)
      trackAttentionLiveInfoShow({ position, roomType, roomId, liveId, newActionToken: actionToken });
  }, [isSeen, position, roomType, roomId, liveId, actionToken]);
  return (
    <View style={s.person}>
      <UserAvatar
        user={user}
        size={56}
        showUserTag={false}
        showOnliveText={false}
        fromPage="acquaintance_page"
        actionToken={actionToken}
        maidianFunc={() => trackAttentionClickLiveRoom(roomType)}
      />
      <Txt size={12} color={colors.ink} lines={1} style={s.words}>
        {user.nick}
      </Txt>
      <Txt size={10} color={colors.faint} lines={1}>
        {doingOf(user)?.followed}
      </Txt>
    </View>
  );
}

const s = sheet({
  row: { flexGrow: 0, borderBottomWidth: 1, borderBottomColor: colors.line },
  people: { paddingHorizontal: 8, paddingTop: 14, paddingBottom: 12 },
  person: { width: PERSON, alignItems: 'center', gap: 3 },
  words: { marginTop: 4, maxWidth: 68 },
});
