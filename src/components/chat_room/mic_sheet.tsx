import { type ReactElement, useState } from 'react';
import { FlatList, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { showSheet } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { NoData } from '#/base/views/no_data';
import { Panel } from '#/base/views/panel';
import { Txt } from '#/base/views/txt';
import { H_Tab, H_TabBar } from '#/components/tab/tab_bar';
import { H_TabBarView } from '#/components/tab/tab_bar_view';
import { TabController } from '#/components/tab/tab_controller';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import type { ChatRoomController } from './chat_room_feature';
import type { ChatViewProps } from './in_chat_room';
import { OwnStep } from './own_step';
import { ApplicantRow, SpeakerRow } from './user_item_card';

/** The queue for the mic of a chat room and the user's place in it. Its managers decide there who is heard. */
export const handleClickManagementBtn = (chat: ChatRoomController) =>
  showSheet(<ChatRequestJoinLiveWrap chat={chat} />, { full: true });

function ChatRequestJoinLiveWrap({ chat }: ChatViewProps) {
  useRedraw(chat);
  return (
    <Panel radius={20} style={s.panel}>
      {chat.currentUserIsManager ? (
        <ForManagers chat={chat} />
      ) : (
        <>
          <CurrentPlace chat={chat} />
          <Queue chat={chat} />
        </>
      )}
    </Panel>
  );
}

function ForManagers({ chat }: ChatViewProps) {
  const [controller] = useState(() => new TabController());
  return (
    <>
      <H_TabBar
        tabs={['上麦申请', '连麦管理'].map((title) => <H_Tab key={title} text={title} />)}
        controller={controller}
        labelColor={colors.ink}
        unselectedLabelColor={colors.faint}
        labelStyle={{ size: 16, weight: 600 }}
        unselectedLabelStyle={{ size: 15 }}
        indicator={{ color: colors.accent, width: 3 }}
      />
      <H_TabBarView controller={controller}>
        <Queue chat={chat} />
        <Speakers chat={chat} />
      </H_TabBarView>
    </>
  );
}

function CurrentPlace({ chat: { room } }: ChatViewProps) {
  const { newRequestJoinLiveUsersController: queue } = room;
  useRedraw(queue);
  const place = queue.isInJoinRequestLocation(Dadavav.instance.currentLogonUser?.id);
  return (
    <Txt size={16} weight={600} color={colors.ink} style={s.title}>
      {queue.requestUsers.length ? `当前排名${place > 0 ? ` ${place}` : ''}` : '当前无人等待'}
    </Txt>
  );
}

function Queue({ chat }: ChatViewProps) {
  const { newRequestJoinLiveUsersController: queue } = chat.room;
  useRedraw(queue);
  return (
    <View style={s.page}>
      <People
        users={queue.requestUsers}
        nobody="当前无人等待中呦~"
        row={(user, at) => <ApplicantRow chat={chat} user={user} place={at + 1} />}
      />
      <OwnStep chat={chat} />
    </View>
  );
}

function Speakers({ chat }: ChatViewProps) {
  const { onLiveUsersController: onMic } = chat.room;
  useRedraw(onMic);
  return (
    <People
      users={onMic.getOnLiveUsers().flatMap(({ publisher }) => publisher ?? [])}
      nobody="当前无人上麦呦~"
      row={(user) => <SpeakerRow chat={chat} user={user} />}
    />
  );
}

interface PeopleProps {
  users: readonly UserInfo[];
  nobody: string;
  row: (user: UserInfo, at: number) => ReactElement;
}

const People = ({ users, nobody, row }: PeopleProps) => (
  <FlatList
    data={users}
    keyExtractor={({ id }) => String(id)}
    renderItem={({ item, index }) => row(item, index)}
    ListEmptyComponent={<NoData text={nobody} top={24} />}
    style={s.page}
  />
);

const s = sheet({
  panel: { height: 440 },
  title: { paddingTop: 16, paddingBottom: 12, textAlign: 'center' },
  page: { flex: 1 },
});
