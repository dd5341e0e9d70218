/*
 * Opens the message tabs in a sheet over the current page. The exported function hands `look` on
 * to the wrapper around them, and the page inside gives the tabs their head style and the friends
 * button.
 */
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { trackCloseFriendNews } from '#/control/track/track_social';
import { SocialOnLiveWrap } from '#/features/chat/social_on_live_wrap';
import { showSheetOverPage } from '#/utils/dialog_util';
import { FriendsButton } from './friends_button';
import { MessageTabs } from './message_tabs';

/** The user's conversations over an open room. */
export const showMessageCentre = (look: { suppressMessagePopTips?: boolean } = {}) =>
  showSheetOverPage(
    <SocialOnLiveWrap {...look}>
      <ImLiveRoomIndexPage />
    </SocialOnLiveWrap>,
  );

/**
 * Passes no `all`, so these are the default tabs of `MessageTabs`.
 */
const ImLiveRoomIndexPage = () => (
  <View style={s.page}>
    <MessageTabs headStyle={s.head} button={<FriendsButton onOpen={trackCloseFriendNews} />} />
  </View>
);

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  head: { height: 54, paddingLeft: 18, paddingRight: 10, borderBottomWidth: 0.5, borderColor: colors.line },
});
