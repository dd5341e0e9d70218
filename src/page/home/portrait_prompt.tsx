import { useRoute } from '#/base/navigation';
import { PortraitCard } from '#/components/dialog/portrait_prompt';
import { needWashWhite } from '#/control/risk_control_manager';
import { TrackEventIdUploadAvatar } from '#/control/track/track_avatar';
import { showQuickUploadAvatar } from '#/features/avatar/quick_upload_avatar';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { showQuestion } from '#/utils/dialog_util';
import { getAvatarToast, setAvatarToast } from '#/utils/prefs/profile';

/** Asks a man without a portrait to upload one, until it was answered once. Returns whether the question was shown. */
export async function offerPortrait(): Promise<boolean> {
  const me = Dadavav.instance.currentLogonUser;
  if (me?.gender !== Gender.male || !me.lacksPortrait || !getAvatarToast()) return false;
  TrackEventIdUploadAvatar.trackHeadMyPopSHow();
  await showQuestion(<HomePortraitPrompt />);
  setAvatarToast(false);
  return true;
}

function HomePortraitPrompt() {
  const route = useRoute();
  const upload = async () => {
    if (needWashWhite()) return;
    TrackEventIdUploadAvatar.trackHeadMyPopClick();
    if (await showQuickUploadAvatar({ source: 'data_head_way' })) route.close();
  };
  return <PortraitCard text="完善头像可大幅度提高曝光率" reward="可获上麦卡一张" onUpload={() => void upload()} />;
}
