import { ScrollView, View } from 'react-native';
import { useModel } from '#/base/controller';
import { toPage } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { askForRating } from '#/components/dialog/rating_pop';
import { LinkRow, SettingCard } from '#/components/setting_rows';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { UserConfigManager } from '#/control/config/user_config_manager';
import { Dadavav } from '#/model/dadavav';
import { hostPlatform } from '#/platform/host';
import { BlockInvitationStatusController, checkUpdate, offerLogout } from './setup_state';

/** The settings: the user's account, facts about the app, and the logout. */
export default function SetupPage() {
  useModel(() => new BlockInvitationStatusController());
  const { projectVersion, buildNumber } = Dadavav.instance;
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="设置" />
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={s.content}>
        <SettingCard title="账号">
          <LinkRow title="账号绑定" icon="images/account_bind.png" onPress={toPage('/accountBindpage')} />
          <LinkRow title="黑名单" icon="images/blackList.png" onPress={toPage('/pullBlackPage')} />
          <LinkRow title="隐私设置" icon="images/privacy.png" onPress={toPage('/privacySetupPage')} />
          {DorvZTConfigManager.instance.enableBeautyToAllUsers && (
            <LinkRow title="美颜设置" icon="images/settings_ic_beauty.png" onPress={toPage('/beautyRoom')} />
          )}
          <LinkRow
            title="网络诊断"
            icon="images/setup_network_diagnose.png"
            onPress={toPage('network_diagnose')}
            isLast
          />
        </SettingCard>
        <SettingCard title="关于">
          <LinkRow
            title="检查更新"
            icon="images/setup_update.png"
            value={`版本号：${projectVersion}`}
            onPress={() => void checkUpdate()}
          />
          <LinkRow title="用户协议" icon="images/setup_agreement.png" onPress={toPage('/terms')} />
          <LinkRow title="隐私协议" icon="images/setup_private.png" onPress={toPage('/privacy')} />
          {hostPlatform() === 'ios' && !UserConfigManager.instance.profitHidden && (
            <LinkRow title="给同城暖柚评分" icon="images/comment_app_start.png" onPress={() => void askForRating()} />
          )}
          <LinkRow title="关于同城暖柚" icon="images/setup_warning.png" onPress={toPage('/about')} isLast />
        </SettingCard>
        <SettingCard>
          <LinkRow title="安全中心" icon="images/safeAreaDetail.png" onPress={toPage('/safeAreaPage')} isLast />
        </SettingCard>
        <SettingCard>
          <Tap guard role="button" onPress={() => void offerLogout()} style={s.out}>
            <Img src="images/set_quit_new.png" width={16} height={16} style={s.clear} />
            <Txt size={16} color={colors.danger}>
              退出登录
            </Txt>
          </Tap>
        </SettingCard>
        <Txt size={12} color={colors.faint} style={s.version}>
          {`同城暖柚 version ${projectVersion} build ${buildNumber}`}
        </Txt>
      </ScrollView>
    </View>
  );
}

const s = {
  ...sheet({
    page: { flex: 1, backgroundColor: colors.ground },
    out: { height: 52, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 12 },
    clear: { backgroundColor: 'transparent' },
    version: { textAlign: 'center', marginTop: 4 },
  }),
  content: { paddingBottom: screen.bottom + w(24), gap: w(12) } as const,
};
