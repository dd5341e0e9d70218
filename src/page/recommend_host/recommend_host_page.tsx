import { useState } from 'react';
import { View } from 'react-native';
import { useBack, useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { H_TabBarView } from '#/components/tab/tab_bar_view';
import { TabController } from '#/components/tab/tab_controller';
import { TitleIndicator } from '#/components/tab/title_indicator';
import { JoinLiveInvitationManager } from '#/features/invitation/received_invitations';
import { RecommendHostWidget } from './guess_list';
import { InviteRecordWidget } from './invite_records_view';

const TITLES = ['猜你喜欢', '邀请记录'];

interface RecommendHostProps {
  /** The home tab from which it was opened. */
  currentIndex: number;
  /** 1 begins with the invitations. */
  initIndex: number;
}

/** Who is live now and may please the user, and who has invited him. */
export default function RecommendHost({ currentIndex, initIndex }: RecommendHostProps) {
  const route = useRoute();
  const [tabs] = useState(() => new TabController(initIndex === 1 ? 1 : 0));
  const leave = () => {
    route.close();
    JoinLiveInvitationManager.instance.removeRoomClosedInvitation();
    JoinLiveInvitationManager.instance.markAllInvitationRead();
  };
  useBack(() => {
    leave();
    return true;
  });
  return (
    <View style={s.page}>
      <View style={s.header}>
        <Tap guard role="button" aria-label="返回" onPress={leave} style={s.back}>
          <Img src="images/leading_back.png" width={30} height={30} />
        </Tap>
        <TitleIndicator
          controller={tabs}
          itemCount={TITLES.length}
          itemWidth={101.5}
          inActiveZoom={0.73}
          showUnderLine
          lineColor={colors.accent}
          itemBuilder={(index, scale) => (
            <Txt size={20} color={colors.ink} style={{ fontWeight: scale > 0.88 ? '600' : '400' }}>
              {TITLES[index]}
            </Txt>
          )}
        />
        <View style={s.back} />
      </View>
      <H_TabBarView controller={tabs}>
        <RecommendHostWidget currentIndex={currentIndex} />
        <InviteRecordWidget />
      </H_TabBarView>
    </View>
  );
}

const s = sheet({
  page: { flex: 1, paddingTop: screen.top / w(1), backgroundColor: colors.card },
  header: { height: 52, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  back: { width: 46, height: 44, alignItems: 'center', justifyContent: 'center' },
});
