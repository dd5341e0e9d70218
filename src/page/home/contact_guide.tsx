import { View } from 'react-native';
import { nav, useRoute } from '#/base/navigation';
import { screen, sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { click } from '#/control/track/event';
import { showQuestion } from '#/utils/dialog_util';
import { getShowContact, setShowContact } from '#/utils/prefs/home';

const trackSee = click('closefriend_closefriendsee');

/** Shows, once on each phone, where the user finds his friends. Tells whether it did. */
export async function guideToContacts(): Promise<boolean> {
  if (getShowContact()) return false;
  setShowContact();
  void showQuestion(<ContactGuide />, { dim: 0.56, safeArea: false });
  return true;
}

/** The picture lies over the button that it shows. */
function ContactGuide() {
  const route = useRoute();
  const open = () => {
    trackSee();
    void nav.replace(route, '/friends_page');
  };
  return (
    <View style={{ width: screen.width, height: screen.height }}>
      <Tap role="button" aria-label="关闭" onPress={() => route.close()} style={s.rest} />
      <Tap guard role="button" aria-label="去看看好友" onPress={open} style={[s.guide, { top: screen.top }]}>
        <Img src="images/home_contact_guide_new.png" width={262} height={142} style={s.clear} />
      </Tap>
    </View>
  );
}

const s = sheet({
  rest: { position: 'absolute', left: 0, right: 0, top: 0, bottom: 0 },
  guide: { position: 'absolute', right: 0 },
  clear: { backgroundColor: 'transparent' },
});
