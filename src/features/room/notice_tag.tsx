import { ScrollView, View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { showDialog } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CloseMark } from '#/components/close_mark';
import { Card } from '#/components/dialog/card';
import { lookOf } from '#/components/kind_looks';
import type { RoomInfo } from '#/model/room';
import { HeadTag } from './head_tag';

/** Shows the room's notice, or a greeting if the host has written none. */
export const RoomNoticeTag = ({ roomInfo }: { roomInfo: RoomInfo }) => (
  <HeadTag text="公告" icon="room_ic_notice" onPress={() => showNotice(roomInfo)} />
);

function showNotice({ notice, creator, roomType }: RoomInfo) {
  const where = lookOf(roomType).isBrief ? '' : '同城';
  const text = notice || `欢迎来到 ${creator?.nick ?? ''} 的${where}暖柚相亲交友直播间。`;
  void showDialog((route) => (
    <Card width={320}>
      <View style={s.card}>
        <Txt size={18} weight={700} color={colors.ink}>
          直播间公告
        </Txt>
        <ScrollView style={s.text} bounces={false}>
          <Txt size={14} color={colors.faint} style={s.words}>
            {text}
          </Txt>
        </ScrollView>
      </View>
      <Tap role="button" aria-label="关闭" hitSlop={6} onPress={() => route.close()} style={s.close}>
        <CloseMark />
      </Tap>
    </Card>
  ));
  maidianApi.upload('room_notice_click', 'click');
}

const s = sheet({
  card: { padding: 20, alignItems: 'center', gap: 16 },
  text: { width: 272, maxHeight: 300, flexGrow: 0 },
  words: { lineHeight: 22 },
  close: { position: 'absolute', top: 12, right: 12 },
});
