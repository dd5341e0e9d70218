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
import { openSocialPage } from './social_pages';

function count() {
  BadgeManager.instance.setBadgeCount('friendApplyUnread', 0); // applications are messages in the conversations beside it
  void ContactRedDotManager.getContactPoolCount();
}

/** Opens the page of the user's friends. A dot says that something there is new. */
export function FriendsButton({ onOpen }: { onOpen: () => void }) {
  const news = useBadges(ContactRedDotManager.all);
  useEffect(count, []);
  useEvent('change_social_tab', count);
  useEvent('fetch-all-badge-count', count);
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
