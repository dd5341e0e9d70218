import { chatMakeFriendsAction } from '#/api/chat_make_friends_action';
import { announce, repeated, toastFailure } from '#/api/request';
import { int } from '#/base/record';
import { Act } from '#/control/act';
import { RandomCustomMessage } from '#/control/message/custom_message';
import { type Page, PagedRows } from '#/control/paged_rows';
import { Gender } from '#/model/gender';
import { ChatMakeRecommendInfo, type ChatMakeUserInfo } from '#/model/paid_greeting';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';
import { batchSayHi, greetProposed } from './greet_proposed';

declare module '#/base/events' {
  interface AppEvents {
    /** The matchmaker has greeted somebody whom the server proposes. `left`: greetings that she still has today. */
    'proposed.greeted': { uid: number; left?: number };
  }
}

const refused = { errorMsg: '搭讪失败, 请稍后重试!' };

/** Says hello to somebody whom the server proposes, which begins a talk that pays. False: the user knows why not. */
export async function greetForPay(user: UserInfo): Promise<boolean> {
  const { unsaid } = RandomCustomMessage;
  const answer = await repeated(async () => {
    const answer = await chatMakeFriendsAction.paySayHi(user.id);
    if (answer.isUnknown) unsaid.add(user.id);
    return answer;
  });
  const isDone =
    answer.errorCode === 0 || (unsaid.has(user.id) && (await chatMakeFriendsAction.isSayHiWithUid(user.id)));
  if (!isDone) {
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

/** There is nobody for her now, and the server says why. */
const LIMITED = 3009;

/** Some whom the matchmaker could greet, others at her wish. */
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

  /** Greetings that she still has today. */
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
    if (!this.#info) return; // nobody knows yet how many are left
    if (!this.left) return void showToastWidget('今日的搭讪次数已用完');
    const answer = await chatMakeFriendsAction.batchHiMaleAndFemale();
    const told = answer.read(({ male_uids, female_uids }) => [idsIn(male_uids), idsIn(female_uids)] as const);
    const [men = [], women = []] = told?.flat().length ? told : await this.#findUnheard();
    const all = [...men, ...women];
    if (!all.length && !told) return toastFailure(answer.errorMsg ? answer : refused);
    if (!all.length) return void showToastWidget('正在为你准备专属交友用户，稍后再试试哦');
    this.#mark(all, Math.max(0, this.left - all.length));
    void batchSayHi(men, women);
    showToastWidget('搭讪成功');
    return answer;
  }

  /** Men and women whom the server has let her greet, and who got no word, as its answer was lost. */
  async #findUnheard() {
    const others = this.rows.filter(({ isSayHi }) => !isSayHi);
    const isGreeted = await Promise.all(others.map(({ id }) => chatMakeFriendsAction.isSayHiWithUid(id)));
    const unheard = others.filter((_, i) => isGreeted[i]);
    return [Gender.male, Gender.female].map((sex) =>
      unheard.filter(({ gender }) => gender === sex).map(({ id }) => id),
    );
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
