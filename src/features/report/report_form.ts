import { toastFailure } from '#/api/request';
import { userAction } from '#/api/user_action';
import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { nav, type Route } from '#/base/navigation';
import { PhotoChoice, uploadPhotos } from '#/components/photo_choice';
import { Act } from '#/control/act';
import { UserBlackListCacheManager } from '#/control/user/user_black_list_cache_manager';
import { ReportModel } from '#/model/report';
import type { UserInfo } from '#/model/user';
import { getDraft, setDraft } from '#/utils/prefs/chat';
import { showToastWidget } from '#/utils/toast/toast_util';

export interface ReportFormProps {
  /** The place where the report began. */
  scenes: string;
  userInfo: UserInfo;
  reportModel: ReportModel;
  /** The report is about a fraud: the form asks for more. */
  showAmountInput: boolean;
  /** False for the panel over a room. */
  isFullPage: boolean;
}

/** The form for reporting a user. */
export class ReportForm extends Controller {
  static readonly KINDS = ['赌博彩票', '投资炒股', '转账汇款', '商品代买', '其他'];

  readonly evidence = this.own(new PhotoChoice());
  readonly chats = this.own(new PhotoChoice());
  readonly transfers = this.own(new PhotoChoice());
  readonly submitting = this.own(new Act(() => this.#submit()));
  description: string;
  amount = '';
  /** Of `KINDS`, in the order in which they were chosen. */
  kinds: readonly string[] = [];
  otherContact = '';
  ownContact = '';
  pullBlack = true;

  constructor(
    readonly props: ReportFormProps,
    readonly page: Route,
  ) {
    super();
    this.description = getDraft(this.#draft);
  }

  /** Kept on the phone, as Android may end the app while its gallery is open. */
  get #draft() {
    return `report ${this.props.userInfo.id}`;
  }

  readonly set = (
    values: Partial<Pick<this, 'amount' | 'description' | 'otherContact' | 'ownContact' | 'pullBlack'>>,
  ) => {
    Object.assign(this, values);
    setDraft(this.#draft, this.description);
    this.update();
  };

  toggleKind(kind: string) {
    this.kinds = this.kinds.includes(kind) ? this.kinds.filter((one) => one !== kind) : [...this.kinds, kind];
    this.update();
  }

  get #tellsOfFraud(): boolean {
    const { chats, kinds, otherContact, ownContact, transfers } = this;
    return [kinds, otherContact, ownContact, chats.photos, transfers.photos].some(({ length }) => length);
  }

  readonly submit = () => {
    // Without an amount the server drops all other details of a fraud.
    if (this.#tellsOfFraud && !Number(this.amount)) return showToastWidget('请填写被骗金额');
    void this.submitting.run();
  };

  /** Goes on if the user closes the form meanwhile. */
  async #submit() {
    const { isFullPage, reportModel, userInfo } = this.props;
    showToastWidget('上传中，请稍后');
    const photos: string[][] = [];
    for (const { photos: group } of [this.evidence, this.chats, this.transfers]) {
      const urls = await uploadPhotos(group);
      if (!urls) return;
      photos.push(urls);
    }
    const [photoList = [], thirdPartChatPhotoList = [], transferPhotoList = []] = photos;
    const report = new ReportModel({
      ...reportModel,
      photoList,
      description: this.description,
      ...(this.props.showAmountInput && {
        amount: Number(this.amount),
        fraudContent: [...this.kinds],
        contact: this.ownContact,
        thirdPartContact: this.otherContact,
        transferPhotoList,
        thirdPartChatPhotoList,
      }),
    });
    const answer = await userAction.reportBack(report, { unforced: isFullPage ? 0 : 1 });
    if (answer.errorCode !== 0) return toastFailure(answer);
    setDraft(this.#draft, '');
    void this.#setBlack();
    const thanks = isFullPage ? '感谢您的反馈' : `您已成功举报用户${userInfo.nick ?? ''}`;
    showToastWidget(thanks, { dismissOtherToast: true });
    this.#leave();
  }

  async #setBlack() {
    const { id } = this.props.userInfo;
    const blackList = UserBlackListCacheManager.instance;
    const isDone = await (this.pullBlack ? blackList.addUserToBlackList(id) : blackList.removeUserFromBlackList(id));
    Logger.info(`black list after the report of ${id}: ${this.pullBlack}, done: ${isDone}`);
  }

  /** Closes all steps of the report, down to the chat, profile or room in which it began. */
  #leave() {
    const { isFullPage } = this.props;
    if (this.page.isOpen) nav.popUntil(({ name, isPage }) => (isFullPage ? !name?.startsWith('/report/') : isPage));
  }
}
