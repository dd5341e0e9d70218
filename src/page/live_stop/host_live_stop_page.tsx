import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { roomAction } from '#/api/room_action';
import { useModel } from '#/base/controller';
import { emiter } from '#/base/events';
import { useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { Curtain, Portrait, WayBack } from '#/components/curtain';
import { Dadavav } from '#/model/dadavav';
import type { RoomInfo } from '#/model/room';
import { EndedLive } from './ended_live';
import { type Removal, showNews, showRemoval } from './host_prompts';
import { SongHall } from './song_hall';
import { Statistics } from './statistics';

interface HostLiveStopProps extends Removal {
  roomInfo: RoomInfo;
}

/** What a host sees when her broadcast has ended: how it was. */
export default function HostLiveStopPage({ roomInfo, ...removal }: HostLiveStopProps) {
  const route = useRoute();
  const mayHaveSongs = roomInfo.kind.hasSongRequests;
  const { data } = useModel(
    () => new EndedLive(roomInfo, mayHaveSongs ? roomAction.doLiveDataZuridAvuz : roomAction.doLiveData),
  );
  const latest = useRef(removal);
  useEffect(() => {
    showRemoval(latest.current);
    void showNews(route);
  }, [route]);
  const back = () => {
    route.close(true);
    emiter.emit('live_dating.refresh_data');
  };
  const portrait = Dadavav.instance.currentLogonUser?.portrait;
  if (mayHaveSongs && data?.songTimes)
    return (
      <Curtain portrait={portrait}>
        <SongHall portrait={portrait} data={data} />
        <View style={s.bottom}>
          <WayBack guard name="返回大厅" onPress={back} />
        </View>
      </Curtain>
    );
  return (
    <Curtain portrait={portrait}>
      <View style={s.middle}>
        <Portrait src={portrait} size={104} />
        <View style={s.card}>
          <Statistics data={data} />
        </View>
        <View style={s.back}>
          <WayBack guard onPress={back} />
        </View>
      </View>
    </Curtain>
  );
}

const s = {
  ...sheet({
    card: {
      alignSelf: 'stretch',
      marginTop: 36,
      paddingVertical: 26,
      paddingHorizontal: 12,
      borderRadius: 20,
      backgroundColor: 'rgba(255, 255, 255, 0.14)',
    },
    back: { width: 200, marginTop: 44 },
  }),
  ...StyleSheet.create({
    middle: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: w(16), paddingBottom: w(96) },
    bottom: { position: 'absolute', left: w(16), right: w(16), bottom: screen.bottom + w(28) },
  }),
};
