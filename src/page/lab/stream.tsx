import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { VideoWindow } from '#/base/views/video_window';
import { settings } from '#/config/settings';
import { PEOPLE } from './im_state';
import { ROOM, type Seat, StreamLabState } from './stream_state';
import { IconButton } from './ways';

type Who = { id: string; name: string; host: boolean };

/**
 * Two windows side by side (`?lab=stream&as=苏念`, `?lab=stream&as=陈默`) see and hear each other; the first name is the
 * host.
 */
export default function StreamLab() {
  const name = new URLSearchParams(globalThis.location?.search).get('as');
  const [me, setMe] = useState<Who | undefined>(() => people.find((person) => person.name === name));
  return me ? <Room me={me} /> : <Choose onChoose={setMe} />;
}

const people: Who[] = PEOPLE.map(({ id, name }, i) => ({ id, name, host: i === 0 }));

function Choose({ onChoose }: { onChoose: (who: Who) => void }) {
  return (
    <View style={[s.page, s.choose]}>
      <Txt size={24} weight={600} color={colors.ink}>
        以谁的身份进入？
      </Txt>
      <View style={s.faces}>
        {people.map((person) => (
          <Tap key={person.id} sinks style={s.face} onPress={() => onChoose(person)}>
            <Img src={`${settings.server}/sandbox/portrait/${person.id}.png`} width={84} height={84} radius={42} />
            <Txt size={14} color={colors.ink}>
              {person.name}
              {person.host && ' · 红娘'}
            </Txt>
          </Tap>
        ))}
      </View>
    </View>
  );
}

function Room({ me }: { me: Who }) {
  const lab = useModel(() => {
    const state = new StreamLabState(me, me.host);
    Object.assign(globalThis, { lab: state });
    return state;
  });
  return (
    <View style={s.page}>
      <View style={s.head}>
        <Txt size={20} weight={600} color={colors.ink} style={s.grow}>
          {ROOM.name}
        </Txt>
        <Txt size={14} color={colors.faint} testID="guests">
          {lab.inside ? `${lab.guests.size + 1}人在场` : '未连接'}
        </Txt>
      </View>
      <ScrollView contentContainerStyle={s.seats}>
        {lab.seats.map((seat) => (
          <SeatTile key={seat.streamId} seat={seat} onPress={lab.applaud} />
        ))}
        {lab.singing && <VideoWindow id={lab.songTexture} width={339} height={190} />}
        {!lab.seats.length && (
          <Txt size={14} color={colors.faint} style={s.nobody}>
            还没有人上麦
          </Txt>
        )}
      </ScrollView>
      <Txt size={10} lines={4} color={colors.faint} style={s.log}>
        {lab.log.slice(0, 4).join('\n')}
      </Txt>
      <View style={s.bar}>
        {lab.onMic ? (
          <>
            <IconButton icon="phone-slash-fill" name="下麦" onPress={lab.leaveMic} />
            <IconButton
              icon={lab.mic ? 'microphone-fill' : 'microphone-slash-fill'}
              name="话筒"
              onPress={lab.switchMic}
            />
            <IconButton
              icon={lab.camera ? 'video-camera-fill' : 'video-camera-slash-fill'}
              name="镜头"
              onPress={lab.switchCamera}
            />
            <IconButton icon="smiley-bold" name="心情" onPress={lab.changeMood} />
            <IconButton icon="music-notes-fill" name="唱歌" onPress={lab.sing} />
          </>
        ) : (
          lab.inside && <IconButton icon="phone-fill" name="上麦" onPress={lab.goOnMic} />
        )}
        <IconButton
          icon="sign-out-bold"
          name={lab.inside ? '离开' : '进入'}
          onPress={lab.inside ? lab.leave : lab.enter}
        />
      </View>
    </View>
  );
}

/** A tap on a user applauds. */
function SeatTile({ seat, onPress }: { seat: Seat; onPress: () => void }) {
  const speaks = seat.level > 1;
  return (
    <Tap style={[s.seat, speaks && s.speaking]} testID={`seat-${seat.userName}`} onPress={onPress}>
      <VideoWindow id={seat.textureId} width={158} height={210} />
      <View style={s.label}>
        <Txt size={14} weight={600} color={colors.gold}>
          {seat.userName}
        </Txt>
        <Txt size={12} lines={1} color={colors.gold}>
          {seat.extraInfo}
        </Txt>
        <View style={[s.level, { width: `${seat.level}%` }]} testID={speaks ? 'speaks' : undefined} />
      </View>
    </Tap>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  choose: { justifyContent: 'center', alignItems: 'center', gap: 28 },
  faces: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 20, paddingHorizontal: 20 },
  face: { width: 96, alignItems: 'center', gap: 8 },
  head: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 20, paddingTop: 28, paddingBottom: 12 },
  grow: { flex: 1 },
  seats: { flexDirection: 'row', flexWrap: 'wrap', gap: 11, paddingHorizontal: 18 },
  nobody: { width: '100%', textAlign: 'center', marginTop: 120 },
  seat: {
    borderRadius: 16,
    overflow: 'hidden',
    backgroundColor: colors.ink,
    borderWidth: 2,
    borderColor: 'transparent',
  },
  speaking: { borderColor: colors.accentSoft },
  label: { position: 'absolute', left: 0, right: 0, bottom: 0, padding: 8, backgroundColor: 'rgba(43, 26, 51, 0.4)' },
  level: { height: 3, marginTop: 4, borderRadius: 2, backgroundColor: colors.accentSoft },
  log: { height: 56, paddingHorizontal: 18 },
  bar: {
    margin: 14,
    borderRadius: 20,
    flexDirection: 'row',
    justifyContent: 'space-around',
    backgroundColor: colors.card,
    boxShadow: shadows.card,
  },
});
