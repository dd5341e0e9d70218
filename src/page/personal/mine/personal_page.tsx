import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useModel } from '#/base/controller';
import { nav } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors, homeGround } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { jumpUtil } from '#/components/open_person';
import { CopiedUid } from '#/components/user_uid/copied_uid';
import { duvArurConfig } from '#/control/config/duvarur_config';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { click } from '#/control/track/event';
import { trackPersonalClickHead } from '#/control/track/track_personal';
import { UserIconWidget } from '#/features/avatar/user_icon';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import { ConfigUrlTool } from '#/model/config_url_tool';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { getAgeWithoutUnit } from '#/utils/user_texts';
import { PersonalEditWrap, PersonalIncomeWrap } from './cards';
import { EntryList } from './entry_list';
import { PersonalMatchMakerCenter } from './matchmaker_center';
import { PersonalPageState } from './personal_state';

/** Scrolled further than this, a bar with the user's name appears. */
const PASSED = w(40);

/** The user's own tab of the home page. */
export default function PersonalPage() {
  const state = useModel(() => new PersonalPageState());
  const [isScrolled, setScrolled] = useState(false);
  const me = Dadavav.instance.currentLogonUser;
  if (!me) return null;
  return (
    <Gradient colors={homeGround} direction="down" style={s.page}>
      <ScrollView
        showsVerticalScrollIndicator={false}
        scrollEventThrottle={32}
        onScroll={({ nativeEvent }) => setScrolled(nativeEvent.contentOffset.y > PASSED)}
        contentContainerStyle={s.content}
      >
        <PersonalBasicInfo me={me} isRecallTarget={state.isRecallTarget} />
        <PersonalMatchMakerCenter me={me} isMaster={state.isMaster} />
        <PersonalIncomeWrap />
        <PersonalEditWrap me={me} />
        <EntryList me={me} state={state} />
      </ScrollView>
      {isScrolled && <MinePageNav me={me} />}
    </Gradient>
  );
}

interface AboutProps {
  me: UserInfo;
  isRecallTarget: boolean;
}

function PersonalBasicInfo({ me, isRecallTarget }: AboutProps) {
  return (
    <Tap guard aria-label="查看资料" onPress={() => jumpUtil.jumpToUserDataPage(me.id)} style={s.head}>
      <UserIconWidget type="userRoleTypeMine" user={me} onTap={trackPersonalClickHead} />
      <View style={s.about}>
        <Txt size={20} weight={600} color={colors.ink} lines={1}>
          {me.nick}
        </Txt>
        <Txt size={12} color={colors.muted} lines={1}>
          {[getAgeWithoutUnit(me.age), me.location].filter(Boolean).join(' | ')}
        </Txt>
        <CopiedUid user={me} />
      </View>
      <View style={s.ways}>
        <ApplyButton me={me} isRecallTarget={isRecallTarget} />
        <View style={s.more}>
          <Txt size={12} color={colors.faint}>
            查看资料
          </Txt>
          <Img src="images/mine_right_arrow.png" width={16} height={16} style={s.clear} />
        </View>
      </View>
    </Tap>
  );
}

const MinePageNav = ({ me }: { me: UserInfo }) => (
  <View style={s.bar}>
    <Img src={me.portrait} width={22} height={22} radius={11} placeholder="images/avatar_default.png" />
    <Txt size={16} weight={600} color={colors.ink} lines={1} style={s.name}>
      {me.nick}
    </Txt>
  </View>
);

const trackRecall = click('recall_tast_click');

/** Invites users to become matchmakers. */
function ApplyButton({ me, isRecallTarget }: AboutProps) {
  // Despite its name, this switch hides the button.
  const isOff = DorvZTConfigManager.instance.isShowApplicationSwitch || duvArurConfig.isHighValueUser;
  if (me.role === 1 || isProfitHidden() || isOff) return null;
  const own = me.gender === Gender.female ? ['mine_apply_host', '申请红娘'] : ['yl_apply_icon', '申请月老'];
  const [picture, words] = isRecallTarget ? ['hn_recall', '欢迎回来'] : own;
  const apply = () => {
    if (!isRecallTarget) return void nav.push('/registered_h5_application');
    void nav.push('/headless_h5_page', { page_url: ConfigUrlTool.serviceUrl('/banner/202005/recall/index.html') });
    trackRecall();
  };
  return (
    <Tap guard sinks role="button" aria-label={words} onPress={() => withPhone('hongniang', apply)} style={s.apply}>
      <Img src={`images/${picture}.png`} width={57} height={57} style={s.clear} />
    </Tap>
  );
}

const s = {
  ...sheet({
    head: { flexDirection: 'row', alignItems: 'center', paddingVertical: 16, paddingLeft: 16, paddingRight: 12 },
    about: { flex: 1, marginHorizontal: 12, gap: 6 },
    clear: { backgroundColor: 'transparent' },
    name: { maxWidth: 240 },
    ways: { alignItems: 'flex-end', gap: 4 },
    more: { flexDirection: 'row', alignItems: 'center' },
    apply: { marginRight: 4 },
  }),
  page: { flex: 1 } as const,
  content: { paddingTop: screen.top + w(8), paddingBottom: screen.bottom + w(62 + 20) } as const,
  bar: {
    position: 'absolute',
    left: 0,
    right: 0,
    top: 0,
    paddingTop: screen.top,
    height: screen.top + w(44),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: w(6),
    backgroundColor: colors.card,
    boxShadow: `0 1px 0 ${colors.line}`,
  } as const,
};
