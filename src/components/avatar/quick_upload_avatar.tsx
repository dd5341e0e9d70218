import { View } from 'react-native';
import { faceDetectionAction } from '#/api/face_detection_action';
import { maidianApi } from '#/api/maidian';
import { toastFailure } from '#/api/request';
import { uploadImageAction } from '#/api/upload_action';
import { userAction } from '#/api/user_action';
import { emiter } from '#/base/events';
import { showSheet, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { takeSquarePhoto } from '#/components/crop_picture/square_photo';
import { showPopAlter } from '#/components/dialog/pop_alter';
import { type ChooseUploadIconWay, TrackEventIdUploadAvatar } from '#/control/track/track_avatar';
import { Dadavav } from '#/model/dadavav';
import { AuditProfile } from '#/model/user_details';
import type { Picture } from '#/platform/media/pictures';
import { setAvatarToast } from '#/utils/prefs/profile';
import { forSameUser } from '#/utils/same_user';
import { showToastWidget } from '#/utils/toast/toast_util';

/** What led to it, for the statistics. */
export type UploadSource = 'data_head_way';

/** Offers to take or choose a portrait. True once it is handed in; the house looks at it before others see it. */
export async function showQuickUploadAvatar(source?: UploadSource): Promise<boolean> {
  void faceDetectionAction.setup();
  const photo = await takePhotoOfUser(source);
  return !!photo && handIn(photo.path, source);
}

/** Offers to take or choose a picture that shows the user. */
export async function takePhotoOfUser(source?: UploadSource): Promise<Picture | undefined> {
  const way = await showSheet<ChooseUploadIconWay>(<QuickUploadAvatar />, { full: true });
  if (!way) return;
  trackWay(way, source);
  return takeSquarePhoto(way, () => source && TrackEventIdUploadAvatar.trackHeadCropShow('data'));
}

function trackWay(way: ChooseUploadIconWay, source?: UploadSource) {
  const of = TrackEventIdUploadAvatar;
  if (way === 'camera') (source ? of.trackHeadWayCamera : of.trackHeadMyPopWayCamera)();
  else (source ? of.trackHeadWayPicture : of.trackHeadMyPopWayPicture)();
}

async function handIn(path: string, source?: UploadSource): Promise<boolean> {
  const url = await uploadImageAction.uploadImage(path);
  if (!url) {
    showToastWidget('上传头像失败，请重新上传');
    return false;
  }
  const face = await forSameUser(faceDetectionAction.faceDetection(url));
  const me = Dadavav.instance.currentLogonUser;
  if (!face || !me) return false;
  if (!face.detectionResult) return insist(path, source);
  const answer = await userAction.doCreate(me.id, face.aiGender, url);
  if (answer.errorCode !== 0) {
    toastFailure(answer);
    return false;
  }
  const user = Dadavav.instance.currentLogonUser ?? me;
  user.auditProfile = new AuditProfile({ ...user.auditProfile, auditPortrait: url });
  emiter.emit('current_user_info.update', user);
  showToastWidget('头像上传成功');
  maidianApi.upload('upload_avatar_success', 'visit', { from_page: 'null' });
  setAvatarToast(false);
  return true;
}

/** Nobody was found in the picture. Who says that he is there is believed after a while. */
async function insist(path: string, source: UploadSource = 'data_head_way'): Promise<boolean> {
  maidianApi.upload('portrait_ai_popup', 'visit');
  const choice = await showPopAlter({
    title: '提示',
    content: '系统似乎没能从照片中检测到您，上传本人清晰正面照脱单更快哦！',
    buttonList: [{ title: '重新上传' }, { title: '确认有我' }],
  });
  if (!choice) return false;
  const isSure = choice === '确认有我';
  maidianApi.upload(`portrait_ai_popup_${isSure ? 'confirm' : 'reupload'}`, 'click');
  return isSure ? handIn(path, source) : showQuickUploadAvatar(source);
}

function QuickUploadAvatar() {
  const route = useRoute();
  const row = (title: string, way?: ChooseUploadIconWay) => (
    <Tap guard role="button" onPress={() => route.close(way)} style={s.row}>
      <Txt size={16} color="#000000">
        {title}
      </Txt>
    </Tap>
  );
  return (
    <Panel radius={15}>
      <Txt size={18} weight={600} color="#333333" style={s.title}>
        添加头像
      </Txt>
      <Txt size={14} color={colors.faint} style={s.subtitle}>
        上传本人真实的个人正脸照
      </Txt>
      <Img src="images/avatar_sample.png" width={327} height={112} style={s.sample} />
      {row('从相册选择', 'picture')}
      <View style={s.line} />
      {row('拍照上传', 'camera')}
      <View style={s.band} />
      {row('取消')}
    </Panel>
  );
}

const s = sheet({
  title: { marginTop: 24, textAlign: 'center' },
  subtitle: { marginTop: 6, textAlign: 'center' },
  sample: { marginTop: 20, marginBottom: 12, alignSelf: 'center' },
  row: { height: 55, alignItems: 'center', justifyContent: 'center' },
  line: { height: 0.5, backgroundColor: '#e5e5e5' },
  band: { height: 7, backgroundColor: '#f7f7f7' },
});
