import { ScrollView, View } from 'react-native';
import { cornerAction } from '#/api/corner_action';
import { maidianApi } from '#/api/maidian';
import { toastFailure } from '#/api/request';
import { Controller, useModel, useRedraw } from '#/base/controller';
import { emiter } from '#/base/events';
import { nav } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { CommonHeaderWidget } from '#/components/common_header';
import { LinkRow, SettingCard, SwitchRow } from '#/components/setting_rows';
import { PrivacyGlobalManager } from '#/control/home_tabs';
import { untilDone, untilTold } from '#/control/until_told';
import { UserCompanyCallPrivacySettingManager } from '#/control/user/call_privacy_manager';
import { ShowProgressHud } from '#/utils/show_progress_hud';

const calls = UserCompanyCallPrivacySettingManager.instance;

/** The privacy settings. A switch moves once the server has accepted the change. */
export default function PrivacySetupPage() {
  const settings = useModel(() => new PrivacySettings());
  useRedraw(calls);
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="隐私" />
      <ScrollView contentContainerStyle={{ paddingBottom: screen.bottom + w(12) }}>
        <SettingCard title="内容推荐">
          <LinkRow
            title="谁可以给我打视频"
            hint="设置能对我打视频的用户"
            value={calls.settingsLoaded ? calls.currentItem.text : '…'}
            onPress={() => void nav.push('/privacy_call_video_setup_page')}
          />
          <SwitchRow
            title="个性化推荐"
            hint={settings.isPersonal ? '关闭后,将不会为你推荐可能感兴趣的内容' : '开启后,将为您推荐个性化内容'}
            value={settings.isPersonal}
            onChange={(on) => void ShowProgressHud.during(settings.recommend(on))}
          />
          <SwitchRow
            title="相亲吧通知好友"
            hint={
              settings.tellsFriends === false
                ? '开启后，你加入新的相亲吧后将通知你的好友'
                : '关闭后，你加入新的相亲吧后将不再通知你的好友'
            }
            value={settings.tellsFriends}
            onChange={(on) => void ShowProgressHud.during(settings.notify(on))}
            isLast
          />
        </SettingCard>
      </ScrollView>
    </View>
  );
}

class PrivacySettings extends Controller {
  /** Friends hear when the user joins a club. Undefined until the server has answered. */
  tellsFriends?: boolean;

  override onInit() {
    if (!calls.settingsLoaded) void untilDone(this, () => calls.queryPrivacySettings());
    void this.#load();
  }

  get isPersonal() {
    return PrivacyGlobalManager.instance.privacyState === 'open';
  }

  async #load() {
    this.tellsFriends = await untilTold(this, async () =>
      (await cornerAction.doGetNoticeSwitchStatus()).read(({ notice_switch: told }) => (told ?? 1) === 1),
    );
    this.update();
  }

  async recommend(on: boolean) {
    if (await PrivacyGlobalManager.instance.openPrivacy(on)) emiter.emit('config_global_privacy');
    this.update();
  }

  async notify(on: boolean) {
    const answer = await cornerAction.doUpdateCornerNotice(on ? 1 : 2);
    if (answer.errorCode !== 0) toastFailure(answer);
    else {
      maidianApi.upload('private_setting_join_group_suc_notify', 'click', { status: on ? 'on' : 'off' });
      this.tellsFriends = on;
    }
    this.update();
  }
}

const s = sheet({ page: { flex: 1, backgroundColor: colors.ground } });
