import type { ApiResponse } from '#/api/api_common';
import { faceDetectionAction } from '#/api/face_detection_action';
import { maidianApi } from '#/api/maidian';
import { countCharacters } from '#/base/characters';
import { nav, type Route } from '#/base/navigation';
import type { Json } from '#/base/record';
import { needWashWhite } from '#/control/risk_control_manager';
import { TrackEventIdUploadAvatar } from '#/control/track/track_avatar';
import { trackDataClickConfirm } from '#/control/track/track_personal';
import { showFaceDetectionFailDialog, takePhotoOfUser } from '#/features/avatar/quick_upload_avatar';
import { Dadavav } from '#/model/dadavav';
import { LONGEST_NICK } from '#/model/profile';
import { showToastWidget } from '#/utils/toast/toast_util';
import { ProfileDraft } from '../profile_draft';
import { fillIn, fillInAtFirst } from './fill_in/fill_in_sheet';
import { offerMoment } from './offer_moment';
import { type ProfilePhoto, photosOf, uploadAll } from './profile_photos';
import type { Question } from './questions';

declare module '#/base/events' {
  interface AppEvents {
    /** Answers from the fill-in sheet, by the server's keys. The editor saves them with the other changes. */
    'quick-edit-submit': Json;
  }
}

/** What the editor begins with. Links and other pages give the number. */
export enum EditPageShowType {
  none,
  /** The choice of a portrait. */
  uploadIcon,
  /** The choice of a photo for the album. */
  album,
  /** The questions, below the photos. */
  editInfo,
  /** The choice of a portrait for users who want to see their visitors. */
  visitorUpload,
}

export const NICK_TOO_LONG = `昵称字数不能大于${LONGEST_NICK}`;
/** The `source` of the bar on other users' profiles that invites to complete the own one. */
const FROM_TIP = 'homepage_tipbar';
/** Photos that the wall shows. */
const TILES = 6;
/** Percent that a first portrait adds to the profile's completion. */
const PORTRAIT = 15;
const NOT_UPLOADED = '上传图片失败，请重新上传';

/** The state of the profile editor. */
export class EditPageState extends ProfileDraft {
  /** The first is the portrait. */
  photos: readonly ProfilePhoto[] = photosOf(this.editedUser).map((url) => ({ url }));
  readonly avatarInReview = this.editedUser.isAvatarInReview;
  showNickTip = false;
  #photosChanged = false;
  readonly #before = photosOf(this.editedUser);

  constructor(
    route: Route,
    readonly showType: EditPageShowType,
    readonly source?: string,
  ) {
    super(route, '您的个人资料已经修改，\n退出前要保存吗？');
  }

  override onInit() {
    const { editedUser } = this;
    editedUser.friendVoice = editedUser.auditProfile?.friendVoice || editedUser.friendVoice;
    maidianApi.upload('information_show', 'visit');
    this.listen('quick-edit-submit', (answers) => this.change(answers));
    const { uploadIcon, visitorUpload, album } = EditPageShowType;
    const { showType, photos, source } = this;
    const isForPortrait = showType === uploadIcon || showType === visitorUpload;
    const isForAlbum = showType === album;
    if (source === FROM_TIP || !(isForPortrait || isForAlbum))
      this.after(500, () => fillInAtFirst(this.editedUser, source === FROM_TIP));
    this.after(400, () => {
      if (isForPortrait && !this.avatarInReview) void this.pickPhoto(0);
      if (isForAlbum) void this.pickPhoto(photos.length < TILES ? Math.max(1, photos.length) : 1);
    });
  }

  override get degree(): number {
    const isFirst = this.editedUser.defaultPortrait === 1 && !this.avatarInReview && !!this.photos[0]?.file;
    return Math.min(100, super.degree + (isFirst ? PORTRAIT : 0));
  }

  readonly pickPhoto = async (index: number) => {
    const { photos, source = 'data_head_way' } = this;
    if (needWashWhite()) return;
    TrackEventIdUploadAvatar.trackHeadDataClick();
    const present = photos[index];
    const isPortrait = index === 0 && !this.avatarInReview;
    const file = await takePhotoOfUser({
      uploadAvatarType: isPortrait ? 'modifyAvatar' : present ? 'modifyAlbum' : 'addAlbum',
      source,
      onDelete: index > 0 && present ? () => this.#setPhotos(photos.filter((one) => one !== present)) : undefined,
    });
    if (!file) return;
    const photo = { file, url: '' };
    this.#setPhotos(present ? photos.map((one) => (one === present ? photo : one)) : [...photos, photo]);
  };

  #setPhotos(photos: readonly ProfilePhoto[]) {
    this.photos = photos;
    this.#photosChanged = true;
    this.markChanged();
  }

  /** The nickname is saved by a page of its own. */
  readonly editNick = async () => {
    const nick = (await nav.push('edit_nick')) as string | undefined;
    if (!nick) return;
    this.editedUser.nick = nick;
    this.showNickTip = false;
    this.update();
  };

  readonly answer = async (question: Question) => {
    if (fillIn(this.editedUser, question.key)) return;
    const fields = await question.ask(this.editedUser);
    if (fields) this.change(fields);
  };

  override readonly save = async (): Promise<void> => {
    const { nick } = this.editedUser;
    if (!nick) return showToastWidget('请输入昵称');
    this.showNickTip = countCharacters(nick) > LONGEST_NICK;
    this.update();
    if (this.showNickTip) return showToastWidget(NICK_TOO_LONG);
    const answer = await this.saving.run();
    if (answer?.errorCode === 0) await this.#offerMoment(answer);
  };

  protected async send(): Promise<ApiResponse | undefined> {
    trackDataClickConfirm();
    const [portrait, ...album] = this.photos;
    if (!(await uploadAll(this.photos))) return void showToastWidget(NOT_UPLOADED);
    const albums = album.flatMap(({ url }) => url || []);
    if (!portrait?.file) return this.submit({ albums });
    const face = await faceDetectionAction.faceDetection(portrait.url);
    if (face.detectionResult) return this.submit({ albums, ai_gender: face.aiGender, portrait: portrait.url });
    void this.#askForFace();
  }

  /** No face was found in the new portrait: the user can choose another, or try again with this one. */
  async #askForFace() {
    const choice = await showFaceDetectionFailDialog();
    if (choice === 'sure') await this.save();
    if (choice === 'another') await this.pickPhoto(0);
  }

  /** Offers to post new photos as a moment, and closes the page. */
  async #offerMoment(answer: ApiResponse) {
    const isVisitor = this.showType === EditPageShowType.visitorUpload;
    showToastWidget(isVisitor ? '上传成功，加速审核中' : '用户信息更新成功');
    const me = Dadavav.instance.currentLogonUser;
    const photos = me && this.#photosChanged && me.defaultPortrait !== 1 ? photosOf(me) : [];
    const added = photos.filter((url) => url && !this.#before.includes(url));
    if (added.length) await offerMoment(added);
    this.finish(answer);
  }
}
