import { useEffect } from 'react';
import { useEvent } from '#/base/controller';
import { sheet } from '#/base/screen';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { NewsDot } from '#/components/badge/news_dot';
import { useBadges } from '#/components/badge/use_badges';
import { BadgeManager } from '#/control/badge_manager';
import { ContactRedDotManager } from '#/control/contact_red_dots';
import { trackMaillistDatingClick } from '#/control/track/track_social';
import { untilDone } from '#/control/until_told';
import { thisLogin } from '#/features/login/this_login';
import { openSocialPage } from './social_pages';

/** Who wants to be his friend stands among the conversations: once the user sees those, only they count it. */
function ask() {
  BadgeManager.instance.setBadgeCount('friendApplyUnread', 0);
  return ContactRedDotManager.getContactPoolCount();
}

/** Leads to the user's friends, and says whether there is anything new among them. */
export function FriendsButton({ onOpen }: { onOpen: () => void }) {
  const news = useBadges(ContactRedDotManager.all);
  useEffect(() => void untilDone(thisLogin(), ask), []);
  useEvent('change_social_tab', ask);
  useEvent('fetch-all-badge-count', ask);
  const open = () => {
    onOpen();
    openSocialPage('/friends_page');
    trackMaillistDatingClick();
  };
  return (
    <Tap sinks guard="own" role="button" aria-label="好友" onPress={open} style={s.button}>
      <Icon name="users-three-fill" size={26} />
      {news > 0 && <NewsDot top={7} right={5} />}
    </Tap>
  );
}

const s = sheet({
  button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
});
