import { useEffect, useRef, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useModel } from '#/base/controller';
import { emiter } from '#/base/events';
import { useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { Curtain, Portrait, WayBack } from '#/components/curtain';
import { roomViews } from '#/features/room/shown_later';
import { Dadavav } from '#/model/dadavav';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';
import { getLiveTime } from '#/utils/time_util';
import { ageText, getPlaceInView } from '#/utils/user_texts';
import { EndedLive } from './ended_live';
import { type Removal, showRemoval } from './host_prompts';
import { KindTag } from './kind_tag';
import { OtherRooms } from './other_rooms';
import { Item, Items } from './statistics';

interface PrivateGuestStopProps extends Removal {
  /** Whether the host has ended the room, or the user has left its mic. */
  title: '直播结束' | '已退出专属相亲';
  roomInfo: RoomInfo;
  /** The user's record from the mic. */
  liveRoomUser?: LiveRoomOnLiveUser;
  showHostEvaluation: boolean;
  onliveTimeInSeconds: number;
}

/** A guest's page after the mic of a private room: how long it was, and rooms to go on to. */
export default function PrivateGuestStopPage({ title, roomInfo, liveRoomUser, ...more }: PrivateGuestStopProps) {
  const { showHostEvaluation, onliveTimeInSeconds, ...removal } = more;
  const route = useRoute();
  const [seconds] = useState(() => secondsSince(liveRoomUser?.publishStartTime));
  const { rooms } = useModel(() => new EndedLive(roomInfo));
  const latest = useRef(removal);
  useEffect(() => {
    const question = showHostEvaluation && roomViews.askForEvaluation(roomInfo, onliveTimeInSeconds);
    void Promise.allSettled([question]).then(() => showRemoval(latest.current, 'guest')); // above it
  }, [roomInfo, showHostEvaluation, onliveTimeInSeconds]);
  const back = () => {
    route.close(true);
    emiter.emit('live_dating.refresh_data');
  };
  const { nick, portrait } = roomInfo.creator ?? {};
  return (
    <Curtain portrait={portrait}>
      <ScrollView contentContainerStyle={s.content}>
        <Txt size={24} weight={600} color={colors.white}>
          {title}
        </Txt>
        <View style={s.card}>
          <KindTag room={roomInfo} />
          <Portrait src={portrait} size={76} />
          <Txt size={18} weight={600} color={colors.white} lines={1} style={s.nick}>
            {nick}
          </Txt>
          <Items>
            <Item name="连麦时长">{seconds === undefined ? ' ' : getLiveTime(seconds)}</Item>
          </Items>
        </View>
        <View style={s.space} />
        <OtherRooms rooms={rooms} heading="推荐直播" textOf={briefOf} onRefused={() => route.close()} />
        <View style={s.back}>
          <WayBack onPress={back} />
        </View>
      </ScrollView>
    </Curtain>
  );
}

const secondsSince = (time: number | undefined) =>
  time === undefined
    ? undefined
    : Math.max(0, Math.trunc((Dadavav.instance.getServerTimestampInMilliseconds() - time) / 1000));

/** "广东 | 28岁" */
function briefOf({ age, location = '' }: UserInfo): string {
  return [location && getPlaceInView(location), ageText(age)].filter(Boolean).join(' | ');
}

const s = {
  ...sheet({
    card: {
      alignSelf: 'stretch',
      marginTop: 28,
      paddingTop: 34,
      paddingBottom: 26,
      borderRadius: 20,
      alignItems: 'center',
      backgroundColor: colors.glass,
    },
    nick: { marginTop: 14, marginBottom: 22 },
    space: { flex: 1, minHeight: 28 },
    back: { alignSelf: 'stretch', marginTop: 24 },
  }),
  content: {
    minHeight: '100%',
    alignItems: 'center',
    paddingTop: screen.top + w(56),
    paddingHorizontal: w(16),
    paddingBottom: screen.bottom + w(28),
  } as const,
};
