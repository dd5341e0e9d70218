import { maidianApi } from '#/api/maidian';
import { nav, useRoute } from '#/base/navigation';
import { withQuery } from '#/base/query';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { UserConfigManager } from '#/control/config/user_config_manager';
import { Dadavav } from '#/model/dadavav';
import { openOutside } from '#/platform/device/open_outside';
import { showQuestion } from '#/utils/dialog_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { ButtonRow, Card, CardHead } from './card';

/** Asks users of iPhones whether they like the app, and opens the store or the page for complaints. */
export async function askForRating() {
  maidianApi.upload('ios_rating_setting_click', 'click');
  const addresses = UserConfigManager.instance.loadScoreForIosConfig();
  const likesIt = await showQuestion<boolean>(<AppScorePopWidget />, { dismissible: true });
  const answer = likesIt === undefined ? 'close' : `${likesIt ? 'positive' : 'negative'}_click`;
  maidianApi.upload(`ios_rating_popup_${answer}`, 'click');
  if (likesIt === undefined) return;
  await addresses;
  if (likesIt) await rate();
  else complain();
}

const LATER = '稍后再试!';

async function rate() {
  const address = UserConfigManager.instance.appleScoreModel?.appStoreUrl;
  if (!address) showToastWidget(LATER);
  else if (!(await openOutside(address))) showToastWidget('无法打开链接的url');
}

function complain() {
  const { jumpUrl, title, noTitle: type } = UserConfigManager.instance.appleScoreModel?.makeComplaints ?? {};
  if (!jumpUrl) return showToastWidget(LATER);
  const banner_activity_url = withQuery(jumpUrl, { uid: Dadavav.instance.currentLogonUser?.id });
  void nav.push('/banner_activity', { banner_activity_url, title, type });
}

function AppScorePopWidget() {
  const route = useRoute();
  const buttons = [
    { title: '去吐槽', guard: true, onPress: () => route.close(false) },
    { title: '去好评', guard: true, onPress: () => route.close(true) },
  ];
  return (
    <Card buttons={<ButtonRow buttons={buttons} />}>
      <CardHead src="images/comment_thumb_up.png" />
      <Txt size={16} weight={500} color={colors.ink} style={s.words}>
        喜欢同城暖柚吗？来评价一下吧
      </Txt>
    </Card>
  );
}

const s = sheet({ words: { margin: 22, textAlign: 'center' } });
