import { useState } from 'react';
import { FlatList, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { showSheet } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { NoData } from '#/base/views/no_data';
import { Panel } from '#/base/views/panel';
import { H_Tab, H_TabBar } from '#/components/tab/tab_bar';
import { H_TabBarView } from '#/components/tab/tab_bar_view';
import { TabController } from '#/components/tab/tab_controller';
import type { RoomController } from '../room_controller';
import { OnLiveRow, RequestRow } from './mic_rows';

/** Shows the host who applies for the mic, and who is on it. */
export const showMicManagement = (room: RoomController) => showSheet(<ShowBottomWrap room={room} />, { full: true });

function ShowBottomWrap({ room }: { room: RoomController }) {
  const { requestJoinLiveUsersController: applicants, onLiveUsersController: onMic } = room;
  const [controller] = useState(() => new TabController());
  useRedraw(applicants);
  useRedraw(onMic);
  return (
    <Panel style={s.panel}>
      <H_TabBar
        tabs={[`上麦申请 ${applicants.requestUsers.length}`, `连麦管理 ${onMic.getOnLiveUsersCount()}`].map((title) => (
          <H_Tab key={title} text={title} />
        ))}
        controller={controller}
        labelColor={colors.ink}
        unselectedLabelColor={colors.faint}
        labelStyle={{ size: 16, weight: 600 }}
        unselectedLabelStyle={{ size: 16, weight: 400 }}
        indicator={{ color: colors.accent, width: 3, length: 14 }}
      />
      <View style={s.pages}>
        <H_TabBarView controller={controller}>
          <FlatList
            data={applicants.requestUsers}
            keyExtractor={({ user }) => String(user.id)}
            renderItem={({ item, index }) => <RequestRow room={room} request={item} place={index + 1} />}
            ListEmptyComponent={<NoData picture="images/no_application.png" text="暂时没人申请" top={70} />}
          />
          <FlatList
            data={onMic.getOnLiveUsers()}
            keyExtractor={({ publisher }) => String(publisher?.id)}
            renderItem={({ item }) => <OnLiveRow room={room} user={item} />}
          />
        </H_TabBarView>
      </View>
    </Panel>
  );
}

const s = sheet({ panel: { paddingTop: 6 }, pages: { height: 360 } });
