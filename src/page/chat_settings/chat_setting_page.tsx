import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { jumpUtil } from '#/components/open_person';
import { LinkRow, SettingCard, SwitchRow } from '#/components/setting_rows';
import { Blocking } from '#/control/user/blocking';
import { ReportModel } from '#/model/report';
import type { UserInfo } from '#/model/user';
import { ChatSettings } from './chat_settings';

/** The settings of a chat with another user. */
export default function ChatSettingPage({ userInfo }: { userInfo: UserInfo }) {
  const settings = useModel(() => new ChatSettings(userInfo.id));
  const blocking = useModel(() => new Blocking(userInfo.id));
  const report = () => {
    const report_model = new ReportModel({ reportScene: 2, toUid: userInfo.id });
    void nav.push('/report/report_center', { scenes: 'im', user_info: userInfo, report_model });
  };
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="聊天设置" />
      <View style={s.cards}>
        <SettingCard>
          <Tap
            guard
            role="button"
            onPress={() => jumpUtil.jumpToUserDataPage(userInfo.id, { fromPage: 'dynamic_detail' })}
            style={s.user}
          >
            <Img src={userInfo.portrait} width={52} height={52} radius={26} placeholder="images/avatar_default.png" />
            <Txt size={16} weight={600} color={colors.ink} lines={1} style={s.nick}>
              {userInfo.nick}
            </Txt>
            <Icon name="caret-right-bold" size={13} color={colors.faint} />
          </Tap>
        </SettingCard>
        <SettingCard>
          <SwitchRow title="消息免打扰" value={settings.isMuted} onChange={settings.mute} />
          <SwitchRow title="加入黑名单" value={blocking.isBlack} onChange={blocking.set} isLast />
        </SettingCard>
        <SettingCard>
          <LinkRow title="举报" onPress={report} isLast />
        </SettingCard>
      </View>
    </View>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  cards: { paddingTop: 12, gap: 12 },
  user: { flexDirection: 'row', alignItems: 'center', padding: 16, gap: 12 },
  nick: { flex: 1 },
});
