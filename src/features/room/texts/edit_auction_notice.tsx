import { useState } from 'react';
import { useModel } from '#/base/controller';
import { type Route, showSheet, useBack } from '#/base/navigation';
import { givesUp } from '#/components/dialog/confirm_dialog';
import { Act } from '#/control/act';
import type { RoomController } from '../room_controller';
import { CountedInput } from './counted_input';
import { auctionTitleOf, greetingOf, saveAuctionNotice } from './save_texts';
import { TextSheet } from './text_sheet';

interface AuctionNotice {
  title?: string;
  notice?: string;
}

/** The editor for the notice of an auction. `now`: the present notice. */
export const showEditAuctionNotice = (room: RoomController, now: AuctionNotice = {}) =>
  showSheet((route) => <EditAuctionNotice {...{ room, route, now }} />, { full: true });

interface EditorProps {
  room: RoomController;
  route: Route;
  now: AuctionNotice;
}

function EditAuctionNotice({ room, route, now }: EditorProps) {
  const [title, setTitle] = useState(now.title || auctionTitleOf(room));
  const [notice, setNotice] = useState(now.notice || greetingOf(room));
  const [edited, setEdited] = useState({ title: false, notice: false });
  const save = useModel(
    () =>
      new Act(async (theme: string, written: string) => {
        if (await saveAuctionNotice(room, theme, written)) route.close();
      }),
  );
  const isEdited = edited.title || edited.notice;
  const leave = async () => {
    if (!isEdited || (await givesUp({ content: '您有未提交的内容是否放弃修改' }))) route.close();
  };
  useBack(() => {
    if (isEdited) void leave();
    return isEdited;
  });
  return (
    <TextSheet title="编辑公告" act={save} onCancel={leave} onConfirm={() => save.run(title, notice)}>
      <CountedInput
        aria-label="公告主题"
        placeholder="请输入公告主题"
        value={title}
        onChangeText={(text) => {
          setTitle(text);
          setEdited({ ...edited, title: text !== '' });
        }}
        {...{ most: 15, warnFrom: 10, height: 44 }}
      />
      <CountedInput
        autoFocus
        multiline
        aria-label="公告内容"
        placeholder="请描述下房间内正在进行的玩法，让进房用户能更快的参与～"
        value={notice}
        onChangeText={(text) => {
          setNotice(text);
          setEdited({ ...edited, notice: text !== '' });
        }}
        {...{ most: 400, warnFrom: 390, height: 182 }}
      />
    </TextSheet>
  );
}
