/*
 * Shows a guide to the friends page over the current page unless the stored mark says it was
 * shown. The mark is set before the guide opens, so closing it unread also counts, and the caller
 * gets its answer without waiting for the guide to close.
 */
import { nav, useRoute } from '#/base/navigation';
import { ButtonGuide } from '#/components/button_guide';
import { click } from '#/control/track/event';
import { showQuestion } from '#/utils/dialog_util';
import { getShowContact, setShowContact } from '#/utils/prefs/home';

const trackSee = click('closefriend_closefriendsee');

/** Shows, once on each phone, where the friends page is. Tells whether it did. */
export async function guideToContacts(): Promise<boolean> {
  if (getShowContact()) return false;
  setShowContact();
  void showQuestion(<ContactGuide />, { dim: 0.56, safeArea: false });
  return true;
}

function ContactGuide() {
  const route = useRoute();
  const open = () => {
    trackSee();
    // Puts the friends page in the guide's place, so going back does not lead to the guide again.
    void nav.replace(route, '/friends_page');
  };
  return (
    <ButtonGuide
      icon="users-three-fill"
      top={30}
      right={32}
      picture="images/friends_guide.png"
      title="朋友都在这里"
      note="好友、粉丝和密友"
      go="去看看"
      onGo={open}
    />
  );
}
