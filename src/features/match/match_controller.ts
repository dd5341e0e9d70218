import { matchAction } from '#/api/match_action';
import { toastFailure } from '#/api/request';
import { Controller, registry, useController } from '#/base/controller';
import { emiter } from '#/base/events';
import { int, record } from '#/base/record';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { needWashWhite } from '#/control/risk_control_manager';
import { untilAnswered } from '#/control/until_told';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { MatchData } from '#/model/match';
import { getMatchUnlockUsers, setMatchUnlockUserId } from '#/utils/prefs/match';
import { readEach } from '#/utils/read_each';
import { MatchCacheManager } from './match_cache_manager';

declare module '#/base/events' {
  interface AppEvents {
    /** `matchList` has changed. */
    match_list_changed: undefined;
    /** A search has found nobody. */
    match_failed: undefined;
  }
}

const TIPS = [
  '每人发出10句话即可解锁聊天',
  '给ta提个问题，看看你们的默契度',
  '真心配对，帮你遇见更多有趣的人',
  '解锁成功后会奖励一次匹配机会哦',
  '每天零点更新，获得更多匹配次数',
  '30天内未解锁成功，你们会解除匹配哦',
];
/** The status of a match that the user has searched for and the other has accepted: the user is to write first. */
export const SOUGHT = 2;
/** The status of all other matches. */
export const MATCHED = 1;
/** Error code: the user has to pass a face check first. */
const FACE_NEEDED = 608;

/** The user's anonymous matches, and the search for the next one. Lives as long as the login. */
export class MatchController extends Controller {
  matchList: readonly MatchData[] = MatchCacheManager.getMatchListCache();
  /** Searches left today. Undefined until the server has answered. */
  times?: number;
  /** People who wait to be matched, and pairs unlocked today. Made up until the server has answered. */
  matchIn = 201;
  matchSuc = 301;
  /** The server is searching. A message brings the result. */
  isMatching = false;
  #stopWaiting = () => {};

  override onClose() {
    this.stopMatch();
  }

  get tips(): readonly string[] {
    return [...TIPS, `今日已成功解锁${this.matchSuc}对`];
  }

  /** `isUser`: started by a tap. `isHere`: whether the page is still open, which may ask for a face check. */
  async startMatch({ isUser = false, isHere = (): boolean => false } = {}) {
    if (this.isMatching || !this.times) return;
    this.isMatching = true;
    this.update();
    const answer = await matchAction.doStartMatch(isUser);
    if (!this.isMatching) return; // the result came before the answer
    if (answer.errorCode === 0) {
      this.#stopWaiting = this.after(patience() * 1000, () => {
        this.stopMatch();
        emiter.emit('match_failed');
      });
      return;
    }
    this.stopMatch();
    if (answer.errorCode === FACE_NEEDED) needWashWhite(isHere);
    else if (isUser && answer.isUnknown) toastFailure(answer);
  }

  /** Somebody was found, or the search is given up. */
  stopMatch() {
    this.isMatching = false;
    this.#stopWaiting();
    this.update();
  }

  /** Gives whether the two are matched. If not, a toast says why. `isSystem`: accepted without asking the user. */
  async comfirmMatch(uid: number, questionId: number, { isSystem = false } = {}): Promise<boolean> {
    const answer = await matchAction.doConfirmMatch(uid, isSystem ? 1 : undefined, questionId);
    if (answer?.errorCode === 0) return true;
    if (answer) toastFailure(answer);
    return false;
  }

  matchRefuse(uid: number) {
    void matchAction.doMatchRefuse(uid);
  }

  /** Ends a match before the two have unlocked each other. */
  async cancelMatch(uid: number) {
    if (!this.checkUserIsInMacthList(uid)) return;
    this.forget(uid);
    await matchAction.doCancleMatch(uid);
  }

  addUserInMatchList(uid: number, status: number, matchValue: number) {
    if (this.checkUserIsInMacthList(uid)) return;
    const createTime = Dadavav.instance.getServerTimestampInSeconds();
    this.#keep([...this.matchList, new MatchData({ uid, procNum: 0, createTime, status, matchValue })]);
  }

  /** One match less for today. */
  countMatch() {
    if (this.times) this.times--;
    this.update();
  }

  updateUserProcNum(uid: number, procNum: number) {
    const match = this.matchOf(uid);
    if (!match) return;
    match.procNum = procNum;
    MatchCacheManager.updateMatchListCache(this.matchList);
    this.update();
  }

  /** From now on the two see each other's profile and have an ordinary chat. */
  unlock(uid: number) {
    setMatchUnlockUserId(uid);
    this.forget(uid);
  }

  forget(uid: number) {
    this.#keep(this.matchList.filter((match) => match.uid !== uid));
  }

  #keep(matches: readonly MatchData[]) {
    this.matchList = matches;
    MatchCacheManager.updateMatchListCache(matches);
    emiter.emit('match_list_changed');
    this.update();
  }

  matchOf(uid: number | undefined): MatchData | undefined {
    return uid ? this.matchList.findLast((match) => match.uid === uid) : undefined;
  }
  checkUserIsInMacthList(uid: number | undefined): boolean {
    return !!this.matchOf(uid);
  }
  getProcNumById(uid: number | undefined): number {
    const match = this.matchOf(uid);
    return match ? (match.procNum ?? 0) : isUnlocked(uid) ? 100 : 0;
  }
  /** In milliseconds. */
  getMatchTime(uid: number | undefined): number {
    return (this.matchOf(uid)?.createTime ?? 0) * 1000;
  }

  async getMatchCount() {
    const answer = await untilAnswered(this, matchAction.doMatchInfo);
    const count = answer?.read((data) => MatchCount.fromJson(data));
    if (count) ({ times: this.times, matchIn: this.matchIn, matchSuc: this.matchSuc } = count);
    else if (answer) toastFailure(answer);
    this.update();
  }

  async getMatchData() {
    const answer = await untilAnswered(this, matchAction.doGetMatchList);
    const matches = answer?.read(({ list }) => readEach(list, MatchData));
    if (matches) this.#keep(matches.filter(({ uid }) => uid));
    const unlocked = (await matchAction.doGetMatchUnLockList()).read(({ list }) => list);
    if (Array.isArray(unlocked)) for (const uid of unlocked) setMatchUnlockUserId(uid);
  }
}

class MatchCount extends record({ times: int(0), matchIn: int(0), matchSuc: int(0) }) {}

/** Seconds after which a search counts as failed. */
function patience(): number {
  const { matchMaleErrorTime, matchFemaleErrorTime } = DorvZTConfigManager.instance;
  const { gender = Gender.male } = Dadavav.instance.currentLogonUser ?? {};
  return gender === Gender.male ? matchMaleErrorTime : matchFemaleErrorTime;
}

/** The two are matched and haven't unlocked each other: no clear portrait, and no way to the other's page. */
export const isAnonymous = (uid: number | undefined) =>
  registry.find(MatchController)?.checkUserIsInMacthList(uid) ??
  MatchCacheManager.getMatchListCache().some((match) => match.uid === uid);

/**
 * `isAnonymous` for a view, which is redrawn when that changes. `isAmongStrangers`: in the chat of a match, where
 * both stay hidden after the match has ended.
 */
export function useAnonymous(uid: number | undefined, isAmongStrangers = false): boolean {
  const matches = useController(MatchController);
  return !!matches?.checkUserIsInMacthList(uid) || (isAmongStrangers && !isUnlocked(uid));
}

/** The user was matched with this one, and the two have unlocked each other. */
export const isUnlocked = (uid = 0) => getMatchUnlockUsers().includes(uid);

/** Counts down to the next midnight, when there are new matches. */
export function getCountDownText(now: number): string {
  const midnight = new Date(now);
  midnight.setHours(24, 0, 0, 0);
  const left = Math.ceil((midnight.getTime() - now) / 1000);
  return `${Math.floor(left / 3600)}时${Math.floor(left / 60) % 60}分${left % 60}秒后获取更多匹配次数`;
}
