import { View } from 'react-native';
import { type FaceDetection, faceDetectionAction } from '#/api/face_detection_action';
import { maidianApi } from '#/api/maidian';
import { toastFailure } from '#/api/request';
import { userAction } from '#/api/user_action';
import { emiter } from '#/base/events';
import { showSheet, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { portraitPicture } from '#/components/portrait_picture';
import { SheetHead } from '#/components/sheet_head';
import {
  type ChooseUploadIconWay,
  TrackEventIdUploadAvatar,
  trackFillInfoLoginLikeHelloHeadUpdateFail,
} from '#/control/track/track_avatar';
import { Dadavav } from '#/model/dadavav';
import type { Picture } from '#/platform/media/pictures';
import { setAvatarToast } from '#/utils/prefs/profile';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';
import { takeSquarePhoto } from './crop/square_photo';
import { putInReview, uploadPhoto } from './upload_photo';

declare module '#/base/events' {
  interface AppEvents {
    /** The user has handed in a portrait. */
    'close-avatar-upload-wrap': undefined;
  }
}

type UploadAvatarType = 'addAvatar' | 'addAlbum' | 'modifyAvatar' | 'modifyAlbum';

interface PhotoOffer {
  uploadAvatarType?: UploadAvatarType;
  title?: string;
  subtitle?: string;
  /** What led to it, for the statistics. */
  source?: string;
  fromPage?: string;
  /** Offers to take away the photo that is there now. */
  onDelete?: () => void;
  onCancel?: () => void;
}

/** Offers to take or choose a portrait. True once it is uploaded; others see it after its review. */
export async function showQuickUploadAvatar(offer: PhotoOffer = {}): Promise<boolean> {
  const photo = await takePhotoOfUser(offer);
  return !!photo && handIn(photo.path, offer);
}

/** Offers to take or choose a photo of the user, and gives it to the caller without uploading it. */
export async function takePhotoOfUser(offer: PhotoOffer = {}): Promise<Picture | undefined> {
  void faceDetectionAction.setup();
  const choice = await askPhotoWay(offer);
  if (!choice) return;
  const { source = '' } = offer;
  // These statistics count all rows but the camera as a choice of the album.
  if (source === 'head_page')
    TrackEventIdUploadAvatar.trackHeadPageChoosWay(choice === 'camera' ? 'camera' : 'picture');
  if (choice === 'delete') return void offer.onDelete?.();
  if (choice === 'cancel') return void offer.onCancel?.();

  const trackWay = WAYS[source] ?? OTHER_WAYS;
  const entrance = ENTRANCES[source];
  if (choice === 'picture') trackWay.picture();
  const photo = await takeSquarePhoto(choice, () => entrance && TrackEventIdUploadAvatar.trackHeadCropShow(entrance));
  if (choice === 'camera') trackWay.camera();
  return photo;
}

/** Asks where a photo of the user is to come from. */
export const askPhotoWay = (offer: PhotoOffer) => showSheet<Choice>(<QuickUploadAvatar {...offer} />, { full: true });

type Choice = ChooseUploadIconWay | 'delete' | 'cancel';

type TrackedWays = Record<ChooseUploadIconWay, () => void>;

/** By `source`: tell the statistics whether the photo comes from the album or the camera. */
const WAYS: Record<string, TrackedWays | undefined> = {
  data_head_way: {
    picture: TrackEventIdUploadAvatar.trackHeadWayPicture,
    camera: TrackEventIdUploadAvatar.trackHeadWayCamera,
  },
  head_page: {
    picture: TrackEventIdUploadAvatar.trackHeadPageWayPicture,
    camera: TrackEventIdUploadAvatar.trackHeadPageWayCamera,
  },
};
/** For the dialogs and cards that ask for a portrait. */
const OTHER_WAYS: TrackedWays = {
  picture: TrackEventIdUploadAvatar.trackHeadMyPopWayPicture,
  camera: TrackEventIdUploadAvatar.trackHeadMyPopWayCamera,
};

/** By `source`: the name of the way to the crop page in the statistics. */
const ENTRANCES: Record<string, string | undefined> = {
  head_page: 'head_page',
  data_head_way: 'data',
  personal: 'my_popup',
  homepage_popup: 'homepage_popup',
  recent: 'recent',
  head_mes: 'head_mes',
};

async function handIn(path: string, offer: PhotoOffer): Promise<boolean> {
  const face = await ShowProgressHud.during(handInPortrait(path));
  if (!face) return false;
  if (!face.detectionResult) return insist(path, offer);
  showToastWidget('头像上传成功');
  maidianApi.upload('upload_avatar_success', 'visit', { from_page: offer.fromPage ?? 'null' });
  return true;
}

/** Uploads a photo, and makes it the user's portrait if it shows a face. If that fails, the user is told why. */
export async function handInPortrait(path: string): Promise<FaceDetection | undefined> {
  const url = await uploadPhoto(path);
  const face = url && (await faceDetectionAction.faceDetection(url));
  const me = Dadavav.instance.currentLogonUser;
  if (!face || !me) return;
  if (!face.detectionResult) return face;
  const answer = await userAction.doCreate(me.id, face.aiGender, url);
  if (answer.errorCode !== 0) return void toastFailure(answer);
  const user = putInReview(url);
  if (!user) return;
  setAvatarToast(false);
  emiter.emit('current_user_info.update', user);
  emiter.emit('close-avatar-upload-wrap');
  return face;
}

/** No face was found: the user chooses another photo, or hands in this one again. After some failures it passes. */
async function insist(path: string, offer: PhotoOffer): Promise<boolean> {
  const { uploadAvatarType, source = 'data_head_way', fromPage } = offer;
  if (fromPage === 'register') trackFillInfoLoginLikeHelloHeadUpdateFail();
  const choice = await showFaceDetectionFailDialog();
  if (choice === 'sure') return handIn(path, offer);
  return choice === 'another' && showQuickUploadAvatar({ uploadAvatarType, source, fromPage });
}

/** `sure`: the user says that the photo shows them. */
export async function showFaceDetectionFailDialog(): Promise<'another' | 'sure' | undefined> {
  maidianApi.upload('portrait_ai_popup', 'visit');
  const isSure = await showConfirmDialog({
    title: '提示',
    content: '系统似乎没能从照片中检测到您，上传本人清晰正面照脱单更快哦！',
    cancelText: '重新上传',
    confirmText: '确认有我',
  });
  if (isSure === undefined) return;
  maidianApi.upload(`portrait_ai_popup_${isSure ? 'confirm' : 'reupload'}`, 'click');
  return isSure ? 'sure' : 'another';
}

function QuickUploadAvatar({ uploadAvatarType = 'addAvatar', title, subtitle, onDelete }: PhotoOffer) {
  const route = useRoute();
  const row = (label: string, choice: Choice, color = colors.ink) => (
    <Tap guard role="button" onPress={() => route.close(choice)} style={s.row}>
      <Txt size={16} color={color}>
        {label}
      </Txt>
    </Tap>
  );
  return (
    <Panel>
      <SheetHead
        title={title ?? (uploadAvatarType.startsWith('add') ? '添加头像' : '修改头像')}
        note={subtitle ?? '上传本人真实的个人正脸照'}
      />
      <Img src={portraitPicture('avatar_sample')} width={327} height={112} style={s.sample} />
      {onDelete && row('删除', 'delete', colors.danger)}
      {onDelete && <View style={s.line} />}
      {row('从相册选择', 'picture')}
      <View style={s.line} />
      {row('拍照上传', 'camera')}
      <View style={s.band} />
      {row('取消', 'cancel')}
    </Panel>
  );
}

const s = sheet({
  sample: { marginTop: 20, marginBottom: 12, alignSelf: 'center' },
  row: { height: 55, alignItems: 'center', justifyContent: 'center' },
  line: { height: 0.5, backgroundColor: colors.off },
  band: { height: 7, backgroundColor: colors.ground },
});
