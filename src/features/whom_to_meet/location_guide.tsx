import { maidianApi } from '#/api/maidian';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CloseMark } from '#/components/close_mark';
import { ButtonRow, Card, CardHead } from '#/components/dialog/card';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Dadavav } from '#/model/dadavav';
import { permissions } from '#/platform/device/permissions';
import { hostPlatform } from '#/platform/host';
import { showQuestion } from '#/utils/dialog_util';
import { getLocationGuideDialogPopLastTime, setLocationGuideDialogPopLastTime } from '#/utils/prefs/login';
import { hasPassed } from '#/utils/time_util';
import { LocationUtil } from './location_util';

// Dialogs that lead to the system's settings for the location permission.

const THREE_DAYS = 259_200_000;

/** Before something is published with its place. */
export async function showNormalLocationGuideDialog() {
  maidianApi.upload('location_access_privacy_publish_pop_up', 'visit');
  const agrees = await showConfirmDialog({ title: '允许获取地理位置权限', confirmText: '去设置' });
  maidianApi.upload(`location_access_privacy_publish_${agrees ? 'click' : 'close'}`, 'click');
  if (agrees) await permissions.openSettings();
}

/** Beside the moments nearby, every three days at most. On Android only matchmakers are asked. */
export async function showCustomLocationGuideDialogPop() {
  if (hostPlatform() === 'android' && !Dadavav.instance.isMatchmaker()) return;
  if (await LocationUtil.getUserLocationPermission()) return;
  if (!hasPassed(THREE_DAYS, getLocationGuideDialogPopLastTime())) return;
  maidianApi.upload('location_access_privacy_nearby_momoments_pop_up', 'visit');
  setLocationGuideDialogPopLastTime(Date.now());
  void showQuestion(<LocationGuideDialog />);
}

function LocationGuideDialog() {
  const route = useRoute();
  const leave = () => {
    maidianApi.upload('location_access_privacy_nearby_momoments_close', 'click');
    route.close();
  };
  const openSettings = async () => {
    maidianApi.upload('location_access_privacy_nearby_momoments_click', 'click');
    await permissions.openSettings();
    route.close();
  };
  const buttons = [
    { title: '确定', onPress: leave },
    { title: '去设置', onPress: openSettings },
  ];
  return (
    <Card buttons={<ButtonRow buttons={buttons} />}>
      <CardHead src="images/location_guide_header.png" />
      <Tap role="button" aria-label="关闭" onPress={() => route.close()} style={s.close}>
        <CloseMark on="picture" />
      </Tap>
      <Txt size={18} weight={600} color={colors.ink} style={s.title}>
        开启位置权限
      </Txt>
      <Txt size={14} color={colors.muted} style={s.words}>
        为了给您推荐更优质的动态内容，建议您在设置中开启位置权限
      </Txt>
    </Card>
  );
}

const s = sheet({
  close: { position: 'absolute', right: 12, top: 12 },
  title: { textAlign: 'center', marginTop: 16 },
  words: { lineHeight: 22, textAlign: 'center', marginHorizontal: 28, marginTop: 10, marginBottom: 24 },
});
