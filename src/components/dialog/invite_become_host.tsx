import { userAction } from '#/api/user_action';
import { nav, type Route, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { Act } from '#/control/act';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { hostPlatform } from '#/platform/host';
import { showQuestion } from '#/utils/dialog_util';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';
import { ButtonRow, Card, CardHead } from './card';
import { showConfirmDialog } from './confirm_dialog';

/** Opens a room of the user's own. Only matchmakers can; others learn how to become one. */
export function goLive() {
  if (Dadavav.instance.isMatchmaker()) void nav.push('/open_room');
  else if (hostPlatform() === 'ios') void showConfirmDialog({ title: '申请开播权限请联系 [客服咨询]' });
  else void showInviteBecomeHost();
}

/** Asks a user who wants to open a room to become a matchmaker first. */
export const showInviteBecomeHost = () => showQuestion(<ModalInviteBecomeHostWidget />);

function ModalInviteBecomeHostWidget() {
  const dialog = useRoute();
  const buttons = [
    { title: '狠心拒绝', onPress: () => dialog.close() },
    { title: '开始赚钱', onPress: () => apply.run(dialog) },
  ] as const;
  return (
    <Card buttons={<ButtonRow buttons={buttons} />}>
      <CardHead src="images/invite_become_head.png" />
      <Txt size={18} weight={600} color={colors.ink} style={s.title}>
        申请成为红娘/月老
      </Txt>
      <Txt size={14} color={colors.faint} style={s.words}>
        {'随时随地开播，轻轻松松赚钱！\n兼职月入三千，全职月入过万'}
      </Txt>
    </Card>
  );
}

/** Opens the application, or a room if the server has made the user a matchmaker meanwhile. */
const apply = new Act(async (dialog: Route) => {
  const me = Dadavav.instance.currentLogonUser;
  if (!me) return;
  if (me.gender === Gender.male) return showToastWidget('您暂时不能申请成为月老');
  const asked = userAction.doGetCurrentUserInfo(me.session ?? '', 'ModalInviteBecomeHostWidget');
  const now = await ShowProgressHud.during(asked);
  if (!now) return;
  Dadavav.instance.changeUser((user) => {
    user.role = now.role;
  });
  void nav.replace(dialog, Dadavav.instance.isMatchmaker() ? '/open_room' : '/registered_h5_application');
});

const s = sheet({
  title: { marginTop: 6, textAlign: 'center' },
  words: { marginTop: 10, marginBottom: 24, lineHeight: 21, textAlign: 'center' },
});
