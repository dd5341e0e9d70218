/*
 * Leads the user to the settings for who may call, with a picture over the whole page. It opens on
 * two occasions: when the manager says that a guide is needed, or after three refused calls. Both
 * end in showCompanyCallPrivacySettingGuideView, which marks the guide as shown before opening it.
 * The manager keeps the count of refusals and `guideNeeded` between these calls.
 */
import { View } from 'react-native';
import { nav, useRoute } from '#/base/navigation';
import { h, screen, sheet, w } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { trackCompanyCallPrivacySettingGuideShow } from '#/control/track/track_calls';
import { UserCompanyCallPrivacySettingManager } from '#/control/user/call_privacy_manager';
import { thisLogin } from '#/features/login/this_login';
import { prompt } from '#/features/room/prompt';
import { showQuestion } from '#/utils/dialog_util';
import {
  hasShowCompanyCallPrivacySettingGuide,
  hasShowCompanyThreeRefuseCallPrivacySettingGuide,
  setShowCompanyCallPrivacySettingGuide,
  setShowCompanyThreeRefuseCallPrivacySettingGuide,
} from '#/utils/prefs/chat';

const manager = UserCompanyCallPrivacySettingManager.instance;
/**
 * Refusals add up until a call is answered or the guide's picture is tapped; both set the count
 * back to 0.
 */
const MANY_REFUSALS = 3;
/** The page of a refused call has closed after so many milliseconds. */
const CLOSES = 300;

/** After the user has opened a tab: shows the guide to the settings for calls, once. */
export async function guideToCallSettings() {
  if (DorvZTConfigManager.instance.imIsShowVideo !== 1) return;
  // Kept from before the request: if the user has moved to another page by the time the settings
  // arrive, the guide must not open there.
  const page = nav.current;
  if (!hasShowCompanyCallPrivacySettingGuide() && !manager.settingsLoaded) await manager.queryPrivacySettings();
  if (manager.guideNeeded && nav.current === page) showCompanyCallPrivacySettingGuideView(false);
}

/** Shows the guide after several refused calls. */
export function countRefusal() {
  manager.refusals++;
  thisLogin().after(CLOSES, () =>
    prompt(() => {
      // Read when the prompt runs, not when the call is refused, so a count that was reset in
      // between no longer opens the guide. The third refusal gives 3 >= 3 and passes.
      if (manager.refusals >= MANY_REFUSALS && !hasShowCompanyThreeRefuseCallPrivacySettingGuide())
        showCompanyCallPrivacySettingGuideView(true);
    }),
  );
}

function showCompanyCallPrivacySettingGuideView(afterRefusals: boolean) {
  trackCompanyCallPrivacySettingGuideShow(afterRefusals ? 2 : 1);
  // The guide after refusals sets both flags, the other one only this. A user who has seen the
  // first guide can therefore still get the one after refusals.
  setShowCompanyCallPrivacySettingGuide();
  if (afterRefusals) setShowCompanyThreeRefuseCallPrivacySettingGuide();
  // Storing the setting, even unchanged, ends the guide on the server. It ends on this phone even if that fails.
  if (manager.guideNeeded) void manager.setPrivacySetting(manager.currentItem.index);
  manager.guideNeeded = false;
  void showQuestion(<Guide />, { dim: 0.56, safeArea: false });
}

function Guide() {
  const route = useRoute();
  const choose = () => {
    manager.refusals = 0;
    // Replaces the guide, so that going back from the settings doesn't return to it.
    void nav.replace(route, '/privacy_call_video_setup_page');
  };
  return (
    <View style={s.page}>
      <Tap guard role="button" aria-label="设置谁可以给我打视频" onPress={choose} style={s.upper}>
        <Img src="images/img_video_call_privacy_setting_guide.png" width={375} height={164} style={s.clear} />
      </Tap>
      <Tap role="button" aria-label="关闭" onPress={() => route.close()} style={s.close} />
    </View>
  );
}

/**
 * Shared by the picture and the close area, which must start at the same height. The close area
 * comes later in the page and so lies over the picture's right corner, where a tap closes instead
 * of opening the settings.
 */
const TOP = h(197);
const s = {
  ...sheet({ clear: { backgroundColor: 'transparent' } }),
  page: { width: screen.width, height: screen.height } as const,
  upper: { paddingTop: TOP } as const,
  close: { position: 'absolute', top: TOP, right: w(14), width: w(44), height: w(44) } as const,
};
