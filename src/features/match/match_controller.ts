import { matchAction } from '#/api/match_action';
import { repeated, toastFailure } from '#/api/request';
import { Controller, registry, useController } from '#/base/controller';
import { emiter } from '#/base/events';
import { change, learn } from '#/base/learn';
import { int, record } from '#/base/record';
import { Act } from '#/control/act';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { needWashWhite } from '#/control/risk_control_manager';
import { untilDone } from '#/control/until_told';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { MatchData } from '#/model/match';
import { keepAwake } from '#/platform/device/awake';
import { getMatchUnlockUsers, setMatchUnlockUserId } from '#/utils/prefs/match';
import { readEach } from '#/utils/read_each';
import { MatchCacheManager } from './match_cache_manager';

declare module '#/base/events' {
  interface AppEvents {
    /** The list of matches has changed. */
    match_list_changed: undefined;
    /** A search has found nobody. */
    match_failed: undefined;
    /** A match is missing in the server's list, though no message has told of its end. */
    match_missing: number;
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
/** The status of somebody whom the user's own search has found: the first word is his. */
export const SOUGHT = 2;
/** The server wants to see the user's face first. */
const FACE_NEEDED = 608;

/** The strangers with whom the user was matched, and the search for the next one. It lives as long as the login. */
export class MatchController extends Controller {
  matchList: readonly MatchData[] = MatchCacheManager.getMatchListCache();
  /** Searches that are left today. Undefined until the server has told. */
  times?: number;
  /** People who wait to be matched, and pairs who have found each other today. */
  matchIn = 201;
  matchSuc = 301;

  readonly #searching = this.own(new Act((byHand: boolean) => matchAction.doStartMatch(byHand)));
  readonly #confirming = this.own(
    new Act(
      async (uid: number, questionId: number, isSystem?: number) =>
        matchAction.doConfirmMatch(uid, isSystem, questionId),
      { to: (uid) => uid },
    ),
  );
  #isAccepted = false;
  #stopWaiting = () => {};
  /** Counts ended searches, so that late answers can be told from current ones. */
  #ends = 0;

  override onClose() {
    this.stopMatch();
  }

  get tips(): readonly string[] {
    return [...TIPS, `今日已成功解锁${this.matchSuc}对`];
  }

  // The search.

  /** The server is searching. It tells by a message whom it has found. */
  get isMatching(): boolean {
    return this.#isAccepted || this.#searching.isUnderWay();
  }

  /** `isUser`: started by a tap. `isHere`: whether the page is still open, which may ask for a face check. */
  async startMatch({ isUser = false, isHere = (): boolean => false } = {}) {
    if (this.isMatching || !this.times) return;
    const ends = this.#ends;
    const answer = await this.#searching.run(isUser);
    if (answer?.errorCode === FACE_NEEDED) needWashWhite(isHere);
    if (isUser && answer?.isUnknown) toastFailure(answer);
    if (answer?.errorCode !== 0 || ends !== this.#ends) return;
    this.#isAccepted = true;
    keepAwake('match', isUser);
    this.#stopWaiting = this.after(patience() * 1000, () => {
      this.stopMatch();
      emiter.emit('match_failed');
    });
    this.update();
  }

  /** Somebody was found, or the search is given up. */
  stopMatch() {
    this.#ends++;
    this.#isAccepted = false;
    keepAwake('match', false);
    this.#stopWaiting();
    this.update();
  }

  // What becomes of a match.

  /** Gives whether the two are matched. If not, a toast has told why. `isSystem` 1: accepted without asking the user. */
  async comfirmMatch(uid: number, questionId: number, isSystem?: number): Promise<boolean> {
    const answer = uid ? await this.#confirming.run(uid, questionId, isSystem) : undefined;
    if (!answer || answer.errorCode === 0) return !!answer;
    toastFailure(answer);
    return false;
  }

  matchRefuse(uid: number) {
    if (!this.closed) void matchAction.doMatchRefuse(uid);
  }

  /** Ends a match before the two have seen each other. */
  async cancelMatch(uid: number) {
    const now = Dadavav.instance.getServerTimestampInSeconds();
    if (!this.forget(uid)) return;
    await repeated(() => matchAction.doCancleMatch(uid));
    this.#drop(uid, now); // what was asked for before the server knew may still name it
  }

  /** It is over. False where there was none. */
  forget(uid: number): boolean {
    if (!this.checkUserIsInMacthList(uid)) return false;
    this.#drop(uid);
    return true;
  }

  addUserInMatchList(uid: number, status: number, matchValue: number) {
    if (!uid || this.checkUserIsInMacthList(uid)) return;
    const createTime = Dadavav.instance.getServerTimestampInSeconds();
    const added = new MatchData({ uid, procNum: 0, createTime, status, matchValue });
    this.#arrange((matches) => [...matches.filter((match) => match.uid !== uid), added]);
  }

  /** One match less for today. */
  countMatch() {
    const times = this.times && this.times - 1;
    change(this, () => Object.assign(this, { times }));
    this.update();
  }

  updateUserProcNum(uid: number, procNum: number) {
    if (!this.matchOf(uid)) return;
    change(this, () => Object.assign(this.matchOf(uid) ?? {}, { procNum }));
    MatchCacheManager.updateMatchListCache(this.matchList);
    this.update();
  }

  /** The two see who the other is: from now on they talk like anybody. */
  unlock(uid: number) {
    setMatchUnlockUserId(uid);
    if (this.matchOf(uid)) this.#drop(uid);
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

  /** `until`: in seconds. They may have been matched anew since. */
  #drop(uid: number, until = Infinity) {
    this.#arrange((matches) => matches.filter((match) => match.uid !== uid || (match.createTime ?? 0) > until));
  }

  #arrange(edit: (matches: readonly MatchData[]) => readonly MatchData[]) {
    change(this, () => {
      this.matchList = edit(this.matchList);
    });
    this.#tell();
  }

  #tell() {
    MatchCacheManager.updateMatchListCache(this.matchList);
    emiter.emit('match_list_changed');
    this.update();
  }

  // What the server knows.

  async getMatchCount() {
    const answer = await this.#learnCount();
    if (answer.errorCode === 0 || this.closed) return;
    toastFailure(answer);
    void this.renewMatchCount();
  }

  /** Until the server tells, and without a word. */
  renewMatchCount = () => untilDone(this, async () => (await this.#learnCount()).errorCode === 0);

  async #learnCount() {
    const answer = await learn(this, matchAction.doMatchInfo(), (answer) => {
      const told = answer.read((data) => MatchCount.fromJson(data));
      if (told) ({ times: this.times, matchIn: this.matchIn, matchSuc: this.matchSuc } = told);
    });
    this.update();
    return answer;
  }

  /** False where it doesn't tell. */
  async getMatchData(): Promise<boolean> {
    const before = new Set(this.matchList.map(({ uid }) => uid));
    let missing: readonly MatchData[] = [];
    const told = await learn(this, findMatches(), (told) => {
      if (!told) return;
      for (const uid of told.unlocked) setMatchUnlockUserId(uid);
      missing = this.matchList.filter(({ uid }) => !isUnlocked(uid));
      this.matchList = told.matches.filter(({ uid }) => uid);
    });
    if (this.closed || !told) return false;
    if (this.matchList.some(({ uid, status }) => status === SOUGHT && !before.has(uid))) this.stopMatch();
    for (const { uid } of missing) if (!this.matchOf(uid)) emiter.emit('match_missing', uid);
    this.#tell();
    return true;
  }
}

/** Whoever has left the first list before it was asked for stands in the second one, or is matched no more. */
async function findMatches() {
  const matches = (await matchAction.doGetMatchList()).read(({ list }) => readEach(list, MatchData));
  const others = matches && (await matchAction.doGetMatchUnLockList());
  const unlocked = others?.read(({ list }): number[] => (Array.isArray(list) ? list : []));
  return matches && unlocked && { matches, unlocked };
}

class MatchCount extends record({ times: int(0), matchIn: int(0), matchSuc: int(0) }) {}

/** Seconds after which a search has failed. */
function patience(): number {
  const { matchMaleErrorTime, matchFemaleErrorTime } = DorvZTConfigManager.instance;
  const { gender = Gender.male } = Dadavav.instance.currentLogonUser ?? {};
  return gender === Gender.male ? matchMaleErrorTime : matchFemaleErrorTime;
}

/** Neither of the two may see who the other is yet: no clear portrait, and no way to his page. */
export const isAnonymous = (uid: number | undefined) =>
  registry.find(MatchController)?.checkUserIsInMacthList(uid) ??
  MatchCacheManager.getMatchListCache().some((match) => match.uid === uid);

/**
 * `isAnonymous` for a view, which is drawn anew when the two may know each other. `isAmongStrangers`: in their own chat,
 * where the match can have ended meanwhile, neither sees who the other was.
 */
export function useAnonymous(uid: number | undefined, isAmongStrangers = false): boolean {
  const matches = useController(MatchController);
  return !!matches?.checkUserIsInMacthList(uid) || (isAmongStrangers && !isUnlocked(uid));
}

/** The user was matched with him, and they know each other by now. */
export const isUnlocked = (uid = 0) => getMatchUnlockUsers().includes(uid);

/** What is left until the next midnight, when there are new matches. */
export function getCountDownText(now: number): string {
  const midnight = new Date(now);
  midnight.setHours(24, 0, 0, 0);
  const left = Math.ceil((midnight.getTime() - now) / 1000);
  return `${Math.floor(left / 3600)}时${Math.floor(left / 60) % 60}分${left % 60}秒后获取更多匹配次数`;
}
