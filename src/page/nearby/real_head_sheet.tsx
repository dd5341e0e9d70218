/*
 * Shows a sheet about the certification behind the badge on a user's card, and lets the viewer ask
 * for the same. The portrait and name are those of the tapped user, while the state of the button
 * comes from the viewer, who is the logged-on user. A press is counted and then runs an Act around
 * the closure that `certification` returns. That closure asks the server how the viewer's face
 * stands, and only state 0 leads on to `certifyFace`; states 1 and 2 end in a toast.
 */
import { View } from 'react-native';
import { loginAction } from '#/api/login_action';
import { maidianApi } from '#/api/maidian';
import { toastFailure } from '#/api/request';
import { useModel } from '#/base/controller';
import { showSheet, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CloseMark } from '#/components/close_mark';
import { JhButton } from '#/components/jh_button';
import { Act } from '#/control/act';
import { certifyFace } from '#/features/certification/certify_face';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';
import { heOrShe } from '#/utils/user_texts';

/** Explains the badge beside a user's name, and how the user gets one. `position`: of the card in its list. */
export function showRealHead(user: UserInfo, position: number) {
  maidianApi.upload('homepagev2_realman', 'click');
  void showSheet(<QuelvarRealHeaderWidget user={user} position={position} />, { full: true });
}

/**
 * The first word of each pair is the key of its column and also part of the image's name: 'right'
 * leads to images/quelvar_real_head_right.png. A new entry therefore needs an image named to
 * match.
 */
const PRIVILEGES = [
  ['right', '真实可信'],
  ['makefriend', '更易交友'],
  ['first', '优先推荐'],
] as const;

function QuelvarRealHeaderWidget({ user, position }: { user: UserInfo; position: number }) {
  const route = useRoute();
  // The closure keeps the last known state between presses, so it has to outlive a redraw. A new
  // one for each drawing would start from -1 again.
  const certify = useModel(() => new Act(certification()));
  // If there is no logged-on user or no `faceInfo`, this is undefined, which is not 1, and the
  // button offers certification.
  const isCertified = Dadavav.instance.currentLogonUser?.faceInfo?.reality === 1;
  // The press is counted before the server is asked, so it counts even if the request is refused.
  const begin = () => {
    maidianApi.upload('homepagev2_realman_renzheng', 'click', { position });
    void certify.run();
  };
  return (
    <Panel foot={16} style={s.panel}>
      <Tap guard aria-label="关闭" onPress={() => route.close()} style={s.close}>
        <CloseMark />
      </Tap>
      <View style={s.portrait}>
        <Img src={user.portrait} placeholder="images/avatar_default.png" width={76} height={76} radius={38} />
        <View style={s.chip}>
          <Txt size={12} weight={500} color={colors.white}>
            真人头像
          </Txt>
        </View>
      </View>
      <View style={s.name}>
        <Txt size={18} weight={600} color={colors.ink} lines={1} style={s.nick}>
          {user.nick}
        </Txt>
        <Img src="images/base_assest_head_new.png" width={20} height={20} />
      </View>
      <Txt size={14} color={colors.muted} lines={1}>
        {heOrShe(user, '她')}已通过“真人头像认证”，正在使用认证特权
      </Txt>
      <View style={s.privileges}>
        {PRIVILEGES.map(([name, words]) => (
          <View key={name} style={s.privilege}>
            <Img src={`images/quelvar_real_head_${name}.png`} width={84} height={84} style={s.clear} />
            <Txt size={14} color={colors.ink}>
              {words}
            </Txt>
          </View>
        ))}
      </View>
      <JhButton
        text={isCertified ? '你已完成认证' : '我要认证'}
        act={certify}
        kind={isCertified ? 'quiet' : 'main'}
        width={260}
        onPressed={isCertified ? undefined : begin}
      />
      <Txt size={12} color={colors.faint} lines={1} style={s.note}>
        真人头像仅用于暖柚社交，不会用于其他用途
      </Txt>
    </Panel>
  );
}

/** A refusal that says nothing about the face: what the server has told before still holds. */
const UNCHANGED = 3603;

/** What the button does. Remembers the state of the face that the server has told last. */
function certification() {
  // -1 matches none of the three states below, so a press ends there quietly while nothing is
  // known. If an earlier answer gave 2, a later 3603 leaves it at 2 and the toast says 认证中 once
  // more.
  let reality = -1;
  return async () => {
    const answer = await loginAction.getAuthentication();
    maidianApi.upload('real_atteste_click', 'click');
    // A good answer without `reality` sets the state back to -1. No answer at all passes both
    // branches and falls back on the remembered state, as 3603 does. Other refusals show their
    // failure and leave that state as it was.
    if (answer?.errorCode === 0) reality = Number(answer.data?.reality ?? -1);
    else if (answer && answer.errorCode !== UNCHANGED) return toastFailure(answer);
    if (reality === 1) return showToastWidget('已完成认证');
    if (reality === 2) return showToastWidget('认证中');
    if (reality === 0) void certifyFace();
  };
}

/**
 * The chip's negative margin draws it up over the lower edge of the portrait. The close button
 * comes first in the panel, so it needs the `zIndex` to stay above what is drawn after it.
 */
const s = sheet({
  panel: { alignItems: 'center', paddingTop: 28 },
  close: { position: 'absolute', right: 6, top: 6, padding: 10, zIndex: 1 },
  portrait: { alignItems: 'center' },
  chip: {
    marginTop: -12,
    height: 20,
    paddingHorizontal: 8,
    borderRadius: 10,
    justifyContent: 'center',
    backgroundColor: colors.link,
  },
  name: { flexDirection: 'row', alignItems: 'center', gap: 4, marginTop: 12, marginBottom: 6, paddingHorizontal: 40 },
  nick: { flexShrink: 1 },
  privileges: { flexDirection: 'row', gap: 20, marginVertical: 24 },
  privilege: { alignItems: 'center', gap: 8 },
  clear: { backgroundColor: 'transparent' },
  note: { marginTop: 12 },
});
