/*
 * Draws an invitation to publish, and on a tap checks whether the user may. The checks run in
 * order and the first that fails ends the attempt, so the editor opens only when portraitCheck is
 * 1. The list that the caller passed in is refreshed afterwards.
 */
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { needWashWhite } from '#/control/risk_control_manager';
import { showQuickUploadAvatar } from '#/features/avatar/quick_upload_avatar';
import type { UserMoments } from '#/features/moments/user_moments';
import { Dadavav } from '#/model/dadavav';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Stands in the user's own empty list of moments, and leads to the editor. */
export const FirstMoment = ({ moments }: { moments: UserMoments }) => (
  <View style={s.whole}>
    <Tap sinks guard role="button" aria-label="发布动态" onPress={() => void publish(moments)} style={s.disc}>
      <Icon name="camera-fill" size={40} color={colors.accentSoft} />
    </Tap>
    <Txt size={16} weight={600} color={colors.ink}>
      发布你的第一条动态
    </Txt>
    <Txt size={14} color={colors.faint}>
      让更多人认识你
    </Txt>
  </View>
);

async function publish(moments: UserMoments) {
  const me = Dadavav.instance.currentLogonUser;
  if (!me || needWashWhite()) return;
  // Comes before the look at portraitCheck: a user whose picture is in review is asked to wait,
  // and not to upload another, whatever that field says.
  if (me.isAvatarInReview) return showToastWidget('头像急速审核中，审核通过就可以操作啦，还请耐心等待哦~');
  if (me.portraitCheck === 0) {
    showToastWidget('请先上传头像');
    return void showQuickUploadAvatar();
  }
  // The case of 0 has been dealt with above, so this stops any other value but 1, without a
  // message.
  if (me.portraitCheck !== 1) return;
  // The refresh has to wait for the push to resolve. It isn't awaited itself, so the event goes
  // out without waiting for the list.
  await nav.push('/dynamics/edit');
  void moments.refresh();
  maidianApi.upload('feed_show_publish', 'visit', { enter: 'homepage' });
}

const s = sheet({
  whole: { alignItems: 'center', paddingTop: 40, gap: 7 },
  disc: {
    width: 100,
    height: 100,
    marginBottom: 10,
    borderRadius: 50,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.blush,
  },
});
