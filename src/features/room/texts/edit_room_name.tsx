import { useState } from 'react';
import { useModel } from '#/base/controller';
import { type Route, showSheet } from '#/base/navigation';
import { Act } from '#/control/act';
import type { RoomController } from '../room_controller';
import { CountedInput } from './counted_input';
import { saveRoomName } from './save_texts';
import { TextSheet } from './text_sheet';

/** The editor for the room's name. */
export const showEditRoomNameNotice = (room: RoomController) =>
  showSheet((route) => <EditRoomNameNotice room={room} route={route} />, { full: true });

function EditRoomNameNotice({ room, route }: { room: RoomController; route: Route }) {
  const [name, setName] = useState(room.roomInfo.showRoomName);
  const save = useModel(
    () =>
      new Act(async (written: string) => {
        if (await saveRoomName(room, written)) route.close();
      }),
  );
  return (
    <TextSheet title="房间名称" act={save} onCancel={() => route.close()} onConfirm={() => save.run(name)}>
      <CountedInput
        autoFocus
        aria-label="房间名称"
        placeholder="给房间起个名字吧"
        {...{ value: name, onChangeText: setName, most: 8, warnFrom: 5, height: 44 }}
      />
    </TextSheet>
  );
}
