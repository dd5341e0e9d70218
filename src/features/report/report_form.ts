import { toastFailure } from '#/api/request';
import { userAction } from '#/api/user_action';
import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { nav, type Route } from '#/base/navigation';
import { PhotoChoice, uploadPhotos } from '#/components/photo_choice';
import { Act } from '#/control/act';
import { untilTold } from '#/control/until_told';
import { UserBlackListCacheManager } from '#/control/user/user_black_list_cache_manager';
import { thisLogin } from '#/features/login/this_login';
import { ReportModel } from '#/model/report';
import type { UserInfo } from '#/model/user';
import { getDraft, setDraft } from '#/utils/prefs/chat';
import { showToastWidget } from '#/utils/toast/toast_util';

export interface ReportFormProps {
  /** The place where the report began. */
  scenes: string;
  userInfo: UserInfo;
  reportModel: ReportModel;
  /** A fraud: asks for more. */
  showAmountInput: boolean;
  /** Otherwise it lies over a room. */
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
  /** In the order of the choice. */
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
    // The server takes all this only with an amount.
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
    // The form is closed by then, so this is repeated until it succeeds.
    const isDone = await (this.pullBlack
      ? untilTold(thisLogin(), () => blackList.addUserToBlackList(id))
      : blackList.removeUserFromBlackList(id));
    Logger.info(`black list after the report of ${id}: ${this.pullBlack}, done: ${isDone}`);
  }

  /** Closes all steps of the report. Pages that were opened since stay open. */
  #leave() {
    const steps = nav.stack.slice(0, nav.stack.indexOf(this.page) + 1);
    const start = startOf(steps.slice(0, -1), this.props.isFullPage);
    for (const step of steps.slice(start + 1).reverse()) nav.remove(step);
  }
}

/** The position of the chat, profile or room from which the report was opened. */
function startOf(below: readonly Route[], isFullPage: boolean) {
  if (!isFullPage) return below.findLastIndex(({ isPage }) => isPage); // the room, or what has come in its place
  const opener = below.findLastIndex(({ name }) => !name?.startsWith('/report/'));
  if (!below[opener]?.isPage) return opener; // a chat over a room
  const place = below.findLastIndex(({ name }) => PLACES.includes(name ?? ''));
  return place < 0 ? opener : place;
}

const PLACES = [
  '/im_screen',
  '/match_im_screen',
  '/user_data_page',
  '/new_user_data_page',
  '/group_screen',
  '/corner_screen',
  '/live_room',
  '/private_room',
  '/seven_kingdom_room',
  '/voice_room',
  '/angel_room',
  '/play_room',
  '/corner_chat_room',
  '/chat_room',
  '/company_room',
];
