import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { sheet } from '#/base/screen';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { keyOfItem } from '#/base/views/row_track';
import { Txt } from '#/base/views/txt';
import { settings } from '#/config/settings';
import { RowRoom } from '#/features/room/public_screen/message_frame';
import { MessageItem } from '#/features/room/public_screen/message_item';
import { Dadavav } from '#/model/dadavav';
import { RoomInfo } from '#/model/room';
import { sampleRows, samples } from './public_screen_rows';

/** Every kind of row that a room's messages have, in its states, over something as restless as a video. */
export default function PublicScreenLab() {
  const [room] = useState(() => {
    Dadavav.instance.currentLogonUser = samples.host;
    return new RoomInfo({ roomId: '1', owner: samples.host.id, creator: samples.host, roomType: 'VOICE' });
  });
  return (
    <View style={s.page}>
      <Img src={`${settings.server}/sandbox/scene/west-lake-dusk`} style={s.whole} />
      <Gradient colors={['rgba(40, 12, 60, 0.35)', 'rgba(40, 12, 60, 0.6)']} direction="down" style={s.whole} />
      <ScrollView contentContainerStyle={s.rows}>
        <RowRoom value={room}>
          {Object.entries(sampleRows).map(([name, rows]) => (
            <View key={name} style={s.group}>
              <Txt size={12} color="rgba(255, 255, 255, 0.55)">
                {name}
              </Txt>
              {rows.map((row, i) => (
                <MessageItem key={keyOfItem(row, i)} row={row} />
              ))}
            </View>
          ))}
        </RowRoom>
      </ScrollView>
    </View>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: '#2a1638' },
  whole: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0 },
  rows: { padding: 7, paddingTop: 24, paddingBottom: 40 },
  group: { marginBottom: 12 },
});
