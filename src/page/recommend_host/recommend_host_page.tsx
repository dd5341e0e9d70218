/*
 * Joins the recommended users and the received invitations as two tabs under one header. A single
 * `TabController` links the tab bar with the pages below it. Leaving through the header or the
 * back key also tidies up the invitations.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { useBack, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { CommonHeaderWidget } from '#/components/common_header';
import { H_Tab, H_TabBar, pageTabs } from '#/components/tab/tab_bar';
import { H_TabBarView } from '#/components/tab/tab_bar_view';
import { TabController } from '#/components/tab/tab_controller';
import { JoinLiveInvitationManager } from '#/features/invitation/received_invitations';
import { RecommendHostWidget } from './guess_list';
import { InviteRecordWidget } from './invite_records_view';

/**
 * The order has to match that of the children of `H_TabBarView`, as both are picked by index.
 */
const TITLES = ['猜你喜欢', '邀请记录'];

interface RecommendHostProps {
  /** The home tab from which it was opened. */
  currentIndex: number;
  /** 1 begins with the invitations. */
  initIndex: number;
}

/** Recommended users, and the invitations to rooms that the user has received. */
export default function RecommendHost({ currentIndex, initIndex }: RecommendHostProps) {
  const route = useRoute();
  // Created once, so a later change of `initIndex` does not move the tab; any value but 1 begins
  // with the first.
  const [tabs] = useState(() => new TabController(initIndex === 1 ? 1 : 0));
  // Tidying waits until the user leaves, so closed rooms and unread marks stay visible while the
  // page is open.
  const leave = () => {
    route.close();
    JoinLiveInvitationManager.instance.removeRoomClosedInvitation();
    JoinLiveInvitationManager.instance.markAllInvitationRead();
  };
  // The back key takes the same way as the header's button, so that the tidying is not skipped.
  useBack(() => {
    leave();
    return true;
  });
  return (
    <View style={s.page}>
      <CommonHeaderWidget onBack={leave}>
        <View style={s.tabs}>
          <H_TabBar tabs={TITLES.map((title) => <H_Tab key={title} text={title} />)} controller={tabs} {...pageTabs} />
        </View>
      </CommonHeaderWidget>
      <H_TabBarView controller={tabs}>
        <RecommendHostWidget currentIndex={currentIndex} />
        <InviteRecordWidget />
      </H_TabBarView>
    </View>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  /** As high as a title. */
  tabs: { flex: 1, height: 41, marginTop: -1, alignSelf: 'flex-start', alignItems: 'center' },
});
