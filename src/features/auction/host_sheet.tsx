/*
 * Shows the owner the hosts of the auction or the users in the room, and lets a tap appoint or
 * recall a host. Which of the two is shown is state of the sheet, and each has a HostList of its
 * own with the rows and the set of hosts. A tap goes to HostList.change, which alters the set only
 * after the server has agreed; the rows watch the list and then draw their button anew.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { showSheet } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { NoData } from '#/base/views/no_data';
import { PagedList } from '#/base/views/paged_list';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { jumpUtil } from '#/components/open_person';
import { SheetHead } from '#/components/sheet_head';
import { FramedPerson } from '#/features/avatar/framed_person';
import type { RoomController } from '#/features/room/room_controller';
import type { UserInfo } from '#/model/user';
import { type AuctionRoomManageType, HostList } from './host_list';

/** The owner of an auction's room chooses who may be its host. */
export const showHostList = (room: RoomController) =>
  void showSheet(<AuctionRoomManageWidget room={room} />, { full: true });

function AuctionRoomManageWidget({ room }: { room: RoomController }) {
  // Also serves as the key of the list below, so a switch throws the old list away and mounts a
  // new one.
  const [type, setType] = useState<AuctionRoomManageType>('show');
  return (
    <Panel style={s.panel}>
      {type === 'show' ? (
        <SheetHead
          title="主持人列表"
          action={
            <Tap role="button" onPress={() => setType('set')} style={s.invite}>
              <Txt size={14} color={colors.accent}>
                邀请好友
              </Txt>
            </Tap>
          }
        />
      ) : (
        <SheetHead
          title="房间在线用户"
          before={
            <Tap role="button" aria-label="返回" onPress={() => setType('show')} style={s.back}>
              <Img src="images/leading_back.png" width={30} height={30} />
            </Tap>
          }
        />
      )}
      <AuctionRoomManageList key={type} room={room} type={type} />
    </Panel>
  );
}

function AuctionRoomManageList({ room, type }: { room: RoomController; type: AuctionRoomManageType }) {
  // The type goes in only as the model is made, hence the key in the sheet: without it the title
  // would change over the rows of the other list. A new model takes its hosts from the auction's
  // record as it is then, not from the set of the list before.
  const list = useModel(() => new HostList(room, type));
  return (
    <PagedList
      data={list.users}
      empty={
        <NoData picture="images/noFriendsPlace.png" text={type === 'show' ? '暂无主持人' : '暂无在线用户'} top={60} />
      }
      row={(user, at) => <Person list={list} user={user} place={at + 1} />}
      footer={<View style={s.end} />}
      style={s.list}
    />
  );
}

interface PersonProps {
  list: HostList;
  user: UserInfo;
  /** From 1. */
  place: number;
}

function Person({ list, user, place }: PersonProps) {
  // Each row watches the list by itself, because the array of users stays the same when profiles
  // arrive or a host changes.
  useRedraw(list);
  const open = () => void jumpUtil.jumpToUserDataPage(user, { fromPage: 'auction_host_list' });
  return (
    <View style={s.row}>
      <Txt size={16} weight={600} color={colors.muted} style={s.place}>
        {place}
      </Txt>
      <FramedPerson user={user} jumpToSpecialFunc={open} />
      <Appointment list={list} user={user} />
    </View>
  );
}

/** Hosts can be recalled in their own list only. */
function Appointment({ list, user }: Omit<PersonProps, 'place'>) {
  // Asked anew at each drawing. In the list of hosts a recalled user keeps the row, and the button
  // turns from 撤销 to 设为主持, so a recall can be taken back there.
  const isHost = list.isHost(user);
  // Among the users in the room, hosts get no button, so a user who has just been appointed loses
  // it.
  if (isHost && list.type === 'set') return null;
  // All rows share one act, which tells its runs apart by user id. The id handed to ActWords ties
  // the words to the request for this user and not to that of another row.
  return (
    <Tap sinks role="button" onPress={() => list.change(user, isHost ? 'del' : 'add')} style={s.button}>
      <ActWords act={list.changing} to={user.id} color={colors.accent}>
        <Txt size={14} color={colors.accent}>
          {isHost ? '撤销' : '设为主持'}
        </Txt>
      </ActWords>
    </Tap>
  );
}

/**
 * The fixed height of the panel keeps the sheet from jumping when the lists are switched or one is
 * empty; the list fills what the head leaves. Digits of equal width keep the places in line from
 * row to row.
 */
const s = sheet({
  panel: { height: 562 },
  invite: { height: 56, paddingHorizontal: 16, justifyContent: 'center' },
  back: { height: 56, paddingHorizontal: 8, justifyContent: 'center' },
  list: { flex: 1 },
  end: { height: 12 },
  row: { height: 78, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 12 },
  place: { minWidth: 16, textAlign: 'center', fontVariant: ['tabular-nums'] },
  button: {
    minWidth: 64,
    height: 30,
    paddingHorizontal: 12,
    borderRadius: 15,
    borderWidth: 1,
    borderColor: colors.accent,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
