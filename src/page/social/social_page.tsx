import { useEffect } from 'react';
import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { screen, sheet, w } from '#/base/screen';
import { colors, homeGround } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { trackFriendClickNews, trackNewsShow } from '#/control/track/track_social';
import { trackLinkRecordsOpen } from '#/control/track/track_visitors';
import { FriendsButton } from '#/features/conversations/friends_button';
import { MessageTabs } from '#/features/conversations/message_tabs';
import { ActivityBtnSwiper } from '#/features/pendants/activity_btn_swiper';
import { PendantsAt } from '#/features/pendants/page_pendants';
import { SocialPageState } from './social_page_state';

/** The tab of messages. */
export default function SocialPage() {
  useModel(() => new SocialPageState());
  useEffect(() => void trackNewsShow(), []);
  return (
    <Gradient colors={homeGround} direction="down" style={s.whole}>
      <MessageTabs
        headStyle={[s.head, { paddingTop: screen.top + w(8) }]}
        pageStyle={s.page}
        button={
          <View style={s.buttons}>
            <ActivityBtnSwiper pos={PendantsAt.messages} />
            <FriendsButton onOpen={trackFriendClickNews} />
          </View>
        }
        onTab={(name) => tracks[name]?.()}
      />
    </Gradient>
  );
}

/** By the tab that has been opened. */
const tracks: Record<string, (() => void) | undefined> = {
  message: trackNewsShow,
  join_live_record: trackLinkRecordsOpen,
};

const s = sheet({
  whole: { flex: 1 },
  head: { paddingLeft: 18, paddingRight: 10, paddingBottom: 8, minHeight: 52 },
  buttons: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  page: { borderTopLeftRadius: 20, borderTopRightRadius: 20, paddingTop: 6, backgroundColor: colors.card },
});
