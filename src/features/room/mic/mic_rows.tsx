import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Logger } from '#/base/logger';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { SexAgeTagWidget } from '#/components/tag/user_tags';
import { Gender } from '#/model/gender';
import type { RequestJoinLiveUser } from '#/model/invitation';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { UserInfo } from '#/model/user';
import { getKnownAge, getNameColor } from '#/utils/user_texts';
import { DeviceSwitch } from '../device_switch';
import type { RoomController } from '../room_controller';
import { changeSound } from './change_sound';

interface RequestProps {
  room: RoomController;
  request: RequestJoinLiveUser;
  /** In the queue, from 1. */
  place: number;
}

/** A user who asks the host for the mic. */
export function RequestRow({ room, request, place }: RequestProps) {
  const { user } = request;
  const { acceptance } = room.requestJoinLiveUsersController;
  return (
    <View style={s.row}>
      <Txt size={16} weight={700} color={colors.ink} style={s.place}>
        {place}
      </Txt>
      <Person user={user} secret="未知" />
      <JhButton
        text="接受"
        aria-label={`接受${user.nick}`}
        kind="soft"
        size="small"
        width={64}
        guard
        act={acceptance}
        to={user.id}
        onPressed={() => void acceptance.run(request)}
      />
    </View>
  );
}

interface OnLiveProps {
  room: RoomController;
  user: LiveRoomOnLiveUser;
}

/** A user on the mic, whom the host can mute and take off it. */
export function OnLiveRow({ room, user }: OnLiveProps) {
  const { publisher, muted } = user;
  if (!publisher) return null;
  const isHost = publisher.id === room.roomInfo.creatorId;
  const hangUp = async () => {
    if (!(await room.sayLove.mayTakeOff())) return;
    Logger.info(`kick off on live user: ${publisher.nick}, id: ${publisher.id}`);
    void room.moderation.kickUserOffLive(user);
  };
  return (
    <View style={s.row}>
      <Person user={publisher} secret="保密">
        {isHost && <HostBadge gender={room.roomInfo.creator?.gender} />}
      </Person>
      {!isHost && (
        <JhButton
          text="挂断"
          aria-label={`挂断${publisher.nick}`}
          kind="destructive"
          size="small"
          width={64}
          guard
          onPressed={hangUp}
        />
      )}
      <DeviceSwitch
        device="microphone"
        isOn={!muted}
        size={30}
        ground={colors.dusk}
        act={changeSound}
        to={publisher.id}
        role="switch"
        aria-label={`${publisher.nick}的麦克风`}
        aria-checked={!muted}
        hitSlop={6}
        onPress={() => changeSound.run(room, user)}
      />
    </View>
  );
}

function Person({ user, secret, children }: { user: UserInfo; secret: string; children?: ReactNode }) {
  return (
    <>
      <Img src={user.portrait} width={50} height={50} radius={25} placeholder="images/avatar_default.png" />
      <View style={s.about}>
        <Txt size={14} color={getNameColor(user)} lines={1}>
          {user.nick}
        </Txt>
        <View style={s.tags}>
          <SexAgeTagWidget age={getKnownAge(user)} gender={user.gender} height={14} secret={secret} />
          {children}
        </View>
      </View>
    </>
  );
}

const HostBadge = ({ gender }: { gender?: Gender }) => (
  <Gradient
    colors={gender === Gender.female ? gradients.accent : gradients.violet}
    direction="diagonal"
    style={s.badge}
  >
    <Txt size={10} color={colors.white}>
      {gender === Gender.male ? '月老' : '红娘'}
    </Txt>
  </Gradient>
);

const s = sheet({
  row: { height: 72, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 12 },
  place: { minWidth: 16, textAlign: 'center', fontVariant: ['tabular-nums'] },
  about: { flex: 1, gap: 6 },
  tags: { flexDirection: 'row', alignItems: 'center' },
  badge: { height: 14, paddingHorizontal: 6, borderRadius: 7, justifyContent: 'center' },
});
