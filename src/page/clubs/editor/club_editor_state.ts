import { blindBarAction } from '#/api/blind_bar_action';
import { toastFailure } from '#/api/request';
import { uploadImageAction } from '#/api/upload_action';
import { Controller } from '#/base/controller';
import { nav, type Route } from '#/base/navigation';
import { showBottomPop } from '#/components/dialog/bottom_pop';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Act } from '#/control/act';
import { TrackEventIdUploadAvatar } from '#/control/track/track_avatar';
import { takeSquarePhoto } from '#/features/avatar/crop/square_photo';
import { loadClub } from '#/features/clubs/club_facts';
import { HOME } from '#/features/room/room_pages';
import type { Group } from '#/model/group';
import type { Picture } from '#/platform/media/pictures';
import { getDraft, setDraft } from '#/utils/prefs/chat';
import { showToastWidget } from '#/utils/toast/toast_util';

export const LONGEST_NAME = 10;
export const LONGEST_INTRO = 100;
const IN_REVIEW = 1;
/** Milliseconds until the form says that all of it is reviewed. */
const GLANCE = 200;

/** The form that creates or edits a club. The staff reviews each change before others see it. */
export class ClubEditorState extends Controller {
  /** What the user has chosen or typed. Until then the club's own values are shown. */
  photo?: Picture;
  #typedName?: string;
  #typedIntro?: string;
  details: 'awaited' | 'here' | 'missing';

  readonly saving = this.own(new Act(() => (this.mode === 'create' ? this.#create() : this.#edit())));

  constructor(
    readonly route: Route,
    readonly mode: string,
    readonly club: Group,
  ) {
    super();
    this.details = mode === 'create' ? 'here' : 'awaited';
    this.#typedIntro = getDraft(this.#draft) || undefined;
  }

  /** Kept on the phone, as Android may end the app while its gallery is open. */
  get #draft() {
    return `club ${this.club.gid ?? ''}`;
  }

  override onInit() {
    if (this.mode !== 'create') return void this.load();
    this.after(
      GLANCE,
      () => void tell('相亲吧资料审核', '您所提供的相亲吧头像、名称、简介都需要人工审核，请认真填写。'),
    );
  }

  readonly load = async () => {
    this.details = (await loadClub(this.club)) ? 'here' : 'missing';
    this.update();
  };

  get isPortraitInReview() {
    return this.club.portraitAuditStatus === IN_REVIEW;
  }
  get isNameInReview() {
    return this.club.gnameAuditStatus === IN_REVIEW;
  }
  get isIntroInReview() {
    return this.club.groupDescAuditStatus === IN_REVIEW;
  }

  get portrait(): string {
    return (this.isPortraitInReview ? this.club.portraitAudit : this.club.portrait) ?? '';
  }
  get name(): string {
    return this.#typedName ?? (this.isNameInReview ? this.club.gnameAudit : this.club.gname) ?? '';
  }
  get intro(): string {
    return this.#typedIntro ?? (this.isIntroInReview ? this.club.groupDescAudit : this.club.groupDesc);
  }

  readonly typeName = (text: string) => {
    this.#typedName = text;
    this.update();
  };
  readonly typeIntro = (text: string) => {
    this.#typedIntro = text;
    setDraft(this.#draft, text);
    this.update();
  };

  readonly choosePhoto = async () => {
    if (this.isPortraitInReview) return;
    const items = [{ title: '拍照' }, { title: '从相册上传' }];
    const choice = await showBottomPop({ tips: '请选择相亲吧头像', items });
    if (!choice) return;
    const isCamera = choice === '拍照';
    const track = TrackEventIdUploadAvatar;
    (isCamera ? track.trackHeadMyPopWayCamera : track.trackHeadMyPopWayPicture)();
    const photo = await this.whileOpen(takeSquarePhoto(isCamera ? 'camera' : 'picture'));
    this.photo = photo ?? this.photo;
    this.update();
  };

  async #create() {
    const { name, intro, photo } = this;
    if (!name) return showToastWidget('相亲吧名称不能为空');
    if (name.length > LONGEST_NAME) return showToastWidget('相亲吧名称超长');
    if (!photo) return showToastWidget('请上传相亲吧头像');
    const check = await blindBarAction.createCheck();
    if (check.errorCode !== 0) return toastFailure(check);
    const portrait = await this.#upload(photo);
    if (!portrait) return;
    const answer = await blindBarAction.create(name, portrait, intro);
    if (answer.errorCode !== 0) return showToastWidget(`create fail: ${answer.errorMsg ?? ''}`);
    setDraft(this.#draft, '');
    if (this.closed) return;
    await tell('创建申请已提交', '请耐心等待工作人员审核');
    nav.popUntil(HOME);
  }

  async #edit() {
    const { club, name, intro, photo } = this;
    if (!club.gid || this.details !== 'here') return;
    if (this.isPortraitInReview || this.isNameInReview || this.isIntroInReview)
      return showToastWidget('审核中无法再次修改');
    const portrait = photo ? await this.#upload(photo) : this.portrait;
    if (photo && !portrait) return;
    const answer = await blindBarAction.update(club.gid, name, portrait, intro);
    if (answer.errorCode !== 0) return toastFailure(answer);
    setDraft(this.#draft, '');
    showToastWidget('已提交，请耐心等待审核');
    this.route.close();
  }

  /** The photo's address, empty if the upload failed. */
  async #upload(photo: Picture): Promise<string> {
    const url = await uploadImageAction.uploadImage(photo.path);
    if (!url) showToastWidget('上传图片失败，请重新上传');
    return url;
  }
}

const tell = (title: string, content: string) =>
  showConfirmDialog({ title, content, singleButton: true, confirmText: '我知道了' });
