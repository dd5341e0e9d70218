import { chatMakeFriendsAction } from '#/api/chat_make_friends_action';
import { announce, toastFailure } from '#/api/request';
import { int } from '#/base/record';
import { Act } from '#/control/act';
import { type Page, PagedRows } from '#/control/paged_rows';
import { ChatMakeRecommendInfo, type ChatMakeUserInfo } from '#/model/paid_greeting';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';
import { batchSayHi, greetProposed } from './greet_proposed';

declare module '#/base/events' {
  interface AppEvents {
    /** The matchmaker has greeted a proposed user. `left`: greetings that are left today. */
    'proposed.greeted': { uid: number; left?: number };
  }
}

const refused = { errorMsg: '搭讪失败, 请稍后重试!' };

/** Greets a user whom the server proposes, which begins a talk that pays. If it fails, the matchmaker is told why. */
export async function greetForPay(user: UserInfo): Promise<boolean> {
  const answer = await chatMakeFriendsAction.paySayHi(user.id);
  if (answer.errorCode !== 0) {
    toastFailure(answer.errorMsg ? answer : refused);
    return false;
  }
  void greetProposed(user);
  const left = answer.readOr(-1, ({ remain_count }) => int(-1).read(remain_count ?? -1));
  announce('proposed.greeted', { uid: user.id, left: left < 0 ? undefined : left });
  showToastWidget('搭讪成功');
  return true;
}

type Place = Pick<ChatMakeRecommendInfo, 'start' | 'locale' | 'startLocal'>;

interface InfoPage extends Page<ChatMakeUserInfo, Place> {
  info: ChatMakeRecommendInfo;
}

/** Nobody is proposed now, and the answer says why. */
const LIMITED = 3009;

/** Users whom the matchmaker could greet. */
export class ProposedPeople extends PagedRows<ChatMakeUserInfo, Place, InfoPage> {
  #info?: ChatMakeRecommendInfo;

  readonly greeting = this.own(
    new Act(
      async (user: ChatMakeUserInfo) => {
        await greetForPay(user);
      },
      { to: ({ id }) => id },
    ),
  );
  readonly greetingAll = this.own(new Act(() => this.#greetAll()));

  override onInit() {
    super.onInit();
    this.listen('proposed.greeted', ({ uid, left }) => this.#mark([uid], left ?? this.left));
  }

  /** Greetings that are left today. */
  get left() {
    return Math.max(0, this.#info?.sayhiCount ?? 0);
  }

  readonly others = () => this.refresh(this.#info);

  protected override async load(place?: Place) {
    const answer = await chatMakeFriendsAction.getRecommendInfo(place);
    if (answer.errorCode === LIMITED && !this.isKnown) {
      toastFailure(answer);
      return { items: [], info: new ChatMakeRecommendInfo() };
    }
    const info = answer.read((data) => ChatMakeRecommendInfo.fromJson(data));
    return info ? { items: info.list, info } : answer;
  }

  protected override took({ info }: InfoPage) {
    this.#info = info;
  }

  async #greetAll() {
    if (!this.#info) return;
    if (!this.left) return void showToastWidget('今日的搭讪次数已用完');
    const answer = await chatMakeFriendsAction.batchHiMaleAndFemale();
    const told = answer.read(({ male_uids, female_uids }) => [idsIn(male_uids), idsIn(female_uids)] as const);
    if (!told) return toastFailure(answer.errorMsg ? answer : refused);
    const [men, women] = told;
    const all = [...men, ...women];
    if (!all.length) return void showToastWidget('正在为你准备专属交友用户，稍后再试试哦');
    this.#mark(all, Math.max(0, this.left - all.length));
    void batchSayHi(men, women);
    showToastWidget('搭讪成功');
    return answer;
  }

  #mark(uids: readonly number[], left: number) {
    this.arrange((rows) => {
      for (const user of rows) if (uids.includes(user.id)) user.isSayHi = true;
      if (this.#info) this.#info.sayhiCount = left;
      return rows;
    });
  }
}

const idsIn = (list: unknown): readonly number[] => (Array.isArray(list) ? list.filter(Number.isInteger) : []);
