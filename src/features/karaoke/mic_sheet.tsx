/*
 * Shows the queue for the mic in a sheet whose contents depend on the user's rank. Managers get
 * two tabs, the queue and the people on the mic; others get their own place above the same queue.
 * The outer view watches the chat, so a change of rank swaps the contents, while each list watches
 * the controller it reads from.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { showSheet } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { Panel } from '#/base/views/panel';
import { H_Tab, H_TabBar, sheetTabs } from '#/components/tab/tab_bar';
import { H_TabBarView } from '#/components/tab/tab_bar_view';
import { TabController } from '#/components/tab/tab_controller';
import { OwnPlace } from '#/features/room/mic/own_place';
import { PeopleList } from '#/features/room/mic/people_list';
import type { ChatViewProps } from './in_karaoke';
import type { ChatRoomController } from './karaoke_feature';
import { ApplicantRow, SpeakerRow } from './mic_rows';
import { OwnMicButton } from './own_mic_button';

/** The queue for the mic, with the user's place in it. Managers also see who is on the mic. */
export const handleClickManagementBtn = (chat: ChatRoomController) =>
  showSheet(<ChatRequestJoinLiveWrap chat={chat} />, { full: true });

function ChatRequestJoinLiveWrap({ chat }: ChatViewProps) {
  useRedraw(chat);
  return (
    <Panel style={s.panel}>
      {chat.currentUserIsManager ? (
        <ForManagers chat={chat} />
      ) : (
        <>
          <OwnPlace queue={chat.room.newRequestJoinLiveUsersController} />
          <Queue chat={chat} />
        </>
      )}
    </Panel>
  );
}

/**
 * The pages belong to the titles by position, so both have to keep the same order: the queue
 * first, then the speakers.
 */
function ForManagers({ chat }: ChatViewProps) {
  // Kept in state, as a new controller on each render would forget the chosen tab. The bar and the
  // pages share it.
  const [controller] = useState(() => new TabController());
  return (
    <>
      <H_TabBar
        tabs={['上麦申请', '连麦管理'].map((title) => <H_Tab key={title} text={title} />)}
        controller={controller}
        {...sheetTabs}
      />
      <H_TabBarView controller={controller}>
        <Queue chat={chat} />
        <Speakers chat={chat} />
      </H_TabBarView>
    </>
  );
}

/**
 * Until the queue is loaded, an empty list has no text, as nobody knows yet whether anyone waits.
 * `at` counts from 0 and places from 1, so the first applicant gets 0 + 1 = 1.
 */
function Queue({ chat }: ChatViewProps) {
  const { newRequestJoinLiveUsersController: queue } = chat.room;
  useRedraw(queue);
  return (
    <View style={s.page}>
      <PeopleList
        users={queue.requestUsers}
        nobody={queue.isLoaded ? '当前无人等待中呦~' : undefined}
        row={(user, at) => <ApplicantRow chat={chat} user={user} place={at + 1} />}
      />
      <OwnMicButton chat={chat} />
    </View>
  );
}

/**
 * A seat without a `publisher` yields an empty array, which `flatMap` drops: three seats of which
 * one has none give two rows.
 */
function Speakers({ chat }: ChatViewProps) {
  const { onLiveUsersController: onMic } = chat.room;
  useRedraw(onMic);
  return (
    <PeopleList
      users={onMic.getOnLiveUsers().flatMap(({ publisher }) => publisher ?? [])}
      nobody="当前无人上麦呦~"
      row={(user) => <SpeakerRow chat={chat} user={user} />}
    />
  );
}

const s = sheet({
  panel: { height: 440 },
  page: { flex: 1 },
});
