import { useState } from 'react';
import { View } from 'react-native';
import { countCharacters, firstCharacters } from '#/base/characters';
import { useModel } from '#/base/controller';
import { type Route, showDialog } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Input } from '#/base/views/input';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CloseMark } from '#/components/close_mark';
import { Card } from '#/components/dialog/card';
import { JhButton } from '#/components/jh_button';
import { Act } from '#/control/act';
import type { RoomController } from '../room_controller';
import { greetingOf, saveNotice } from './save_texts';

/** The editor for the room's notice. */
export const showEditRoomNotice = (room: RoomController) =>
  showDialog((route) => <EditRoomNotice room={room} route={route} />, { dismissible: false });

function EditRoomNotice({ room, route }: { room: RoomController; route: Route }) {
  const [text, setText] = useState(room.roomInfo.notice || greetingOf(room));
  const [isEdited, setEdited] = useState(false);
  const keyboard = useKeyboardHeight();
  const save = useModel(
    () =>
      new Act(async (written: string) => {
        if (await saveNotice(room, written)) route.close();
      }),
  );
  const most = room.kind.hasAuction ? 400 : 350;
  const change = (written: string) => {
    setText(written);
    setEdited(written !== '');
  };
  const button = (
    <JhButton
      text="发布公告"
      act={save}
      onPressed={() => isEdited && save.run(text)}
      isPale={!isEdited}
      width={260}
      style={s.save}
    />
  );
  return (
    <View style={{ marginBottom: keyboard }}>
      <Card width={320} buttons={button}>
        <View style={s.card}>
          <Txt size={18} weight={700} color={colors.ink}>
            直播间公告
          </Txt>
          <View style={s.box}>
            <Input
              autoFocus
              multiline
              aria-label="直播间公告"
              placeholder="请输入直播间公告"
              value={text}
              onChangeText={change}
              limit={(written) => firstCharacters(written, most)}
              style={s.input}
            />
            <Txt size={12} color={colors.faint} style={s.count}>
              {countCharacters(text)}/{most}
            </Txt>
          </View>
        </View>
        <Tap role="button" aria-label="关闭" hitSlop={6} onPress={() => route.close()} style={s.close}>
          <CloseMark />
        </Tap>
      </Card>
    </View>
  );
}

const s = sheet({
  card: { padding: 20, paddingBottom: 16, alignItems: 'center', gap: 16 },
  save: { alignSelf: 'center', marginBottom: 20 },
  box: { alignSelf: 'stretch', borderRadius: 12, padding: 12, backgroundColor: colors.ground },
  input: { height: 88, lineHeight: 22, textAlignVertical: 'top' },
  count: { alignSelf: 'flex-end', marginTop: 6 },
  close: { position: 'absolute', top: 12, right: 12 },
});
