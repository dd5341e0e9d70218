import { StyleSheet, View } from 'react-native';
import { roomAction } from '#/api/room_action';
import { useModel } from '#/base/controller';
import { screen, w } from '#/base/screen';
import { Curtain, WayBack } from '#/components/curtain';
import { Dadavav } from '#/model/dadavav';
import type { RoomInfo } from '#/model/room';
import { EndedLive } from './ended_live';
import { HostEnd, useHostEnd } from './host_end';
import type { Removal } from './host_prompts';
import { SongHall } from './song_hall';
import { Statistics } from './statistics';

interface HostLiveStopProps extends Removal {
  roomInfo: RoomInfo;
}

/** The host's page after a broadcast, with its statistics. */
export default function HostLiveStopPage({ roomInfo, ...removal }: HostLiveStopProps) {
  const mayHaveSongs = roomInfo.kind.hasSongRequests;
  const { data } = useModel(
    () => new EndedLive(roomInfo, mayHaveSongs ? roomAction.doLiveDataZuridAvuz : roomAction.doLiveData),
  );
  const back = useHostEnd(removal);
  if (!mayHaveSongs || !data?.songTimes)
    return (
      <HostEnd title="直播结束" onBack={back}>
        <Statistics data={data} />
      </HostEnd>
    );
  const portrait = Dadavav.instance.currentLogonUser?.portrait;
  return (
    <Curtain portrait={portrait}>
      <SongHall portrait={portrait} data={data} />
      <View style={s.bottom}>
        <WayBack guard name="返回大厅" onPress={back} />
      </View>
    </Curtain>
  );
}

const s = StyleSheet.create({
  bottom: { position: 'absolute', left: w(16), right: w(16), bottom: screen.bottom + w(28) },
});
