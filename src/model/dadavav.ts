import { emiter } from '#/base/events';
import { change, learn } from '#/base/learn';
import { Logger } from '#/base/logger';
import type { Json } from '#/base/record';
import { Gender } from '#/model/gender';
import { NO_PROFESSION } from '#/model/profile';
import type { UserInfo } from '#/model/user';
import { type Connection, connectivity } from '#/platform/device/connectivity';
import { appFacts, type DeviceFacts, deviceFacts } from '#/platform/device/facts';
import { hostPlatform } from '#/platform/host';
import { HumeChannel, VasDolly } from '#/plugins/install_channel/install_channel';
import { KeyChainManager } from '#/plugins/key_chain/key_chain_manager';
import { UserFlag } from './user_flag';

declare module '#/base/events' {
  interface AppEvents {
    app_lifecycle_resumed: undefined;
    app_lifecycle_paused: undefined;
    /** The user comes back from another app. An iPhone is also resumed after its own dialogs, which this leaves out. */
    back_from_elsewhere: undefined;
    'current_user_info.update': UserInfo;
  }
}

/** The install channel where none can be read. */
const UNKNOWN_CHANNEL = 'TG000017151';

/** A message that is further ahead of the clock than this (ms) doesn't correct it. */
const LARGEST_CORRECTION = 60_000;

/** What the app state needs of the layers above. Each puts its own function here. */
interface Sources {
  /** The user whose login was stored. */
  lastLogonUser(): Promise<UserInfo | undefined>;
  /** The current record of the logged-in user. `source` tells the server why it is asked for. */
  currentUser(session: string, source?: string): Promise<UserInfo | undefined>;
  /** The parameters of the link by which the app was installed. */
  installExtra(): Json;
}

/** The state of the app that belongs to no page: who is logged in, the phone and the app's version, the server's time. */
export class Dadavav {
  static readonly instance = new Dadavav();

  readonly sources: Sources = {
    lastLogonUser: async () => undefined,
    currentUser: async () => undefined,
    installExtra: () => ({}),
  };

  currentLogonUser: UserInfo | undefined;
  /** The user whose logout is under way: still `currentLogonUser`, but answers for this user are dropped. */
  leaving: UserInfo | undefined;

  appLifecycleState: 'resumed' | 'inactive' | 'paused' | 'detached' = 'resumed';

  projectVersion = appFacts().version || '1.0.0';
  buildNumber = appFacts().build || '1';
  readonly appId = appFacts().id || 'com.tesmar.halvinost';
  readonly appName = appFacts().name || '同城暖柚';
  channel: string | undefined;
  /** Under which the A/B tests know this phone and its user. */
  logId = '';

  deviceData: DeviceFacts | undefined;
  idfv: string | undefined;
  idfa: string | undefined;
  conn: Exclude<Connection, 'none'> = 'wifi';

  /** Milliseconds by which the server's clock is ahead of this one. */
  #ahead = 0;
  #endConnectivity = () => {};

  /** The app is in the background. */
  get isAway(): boolean {
    return this.appLifecycleState === 'paused';
  }

  async getAppVersionInfo() {
    this.channel = await this.#installChannel().catch(() => UNKNOWN_CHANNEL);
    const { appName, channel, appId, projectVersion, buildNumber } = this;
    Logger.info(
      `openinstall, appName: ${appName}, channel: ${channel}, appId: ${appId}, ` +
        `projectVersion: ${projectVersion}, projectCode: ${buildNumber}`,
    );
  }

  /** From the package itself, else from the link, else from what the other packaging tool wrote. */
  async #installChannel(): Promise<string> {
    const packaged = hostPlatform() === 'android' ? await HumeChannel.get() : '';
    return packaged || this.#linkedChannel() || VasDolly.channel();
  }

  #linkedChannel(): string {
    const { cc, channelCode } = this.sources.installExtra();
    if (typeof cc === 'string' && cc.toUpperCase().startsWith('TG')) return cc;
    return typeof channelCode === 'string' && channelCode.startsWith('TG') ? channelCode : '';
  }

  async getDeviceInfo() {
    this.deviceData = deviceFacts();
    if (hostPlatform() === 'android') return;
    this.idfa = ''; // advertising ids are not read
    this.idfv = await KeyChainManager.idfv().catch(() => '');
  }

  async listenConnectivityChange() {
    const keep = (connection: Connection) => {
      if (connection !== 'none') this.conn = connection;
    };
    keep(await connectivity.current());
    this.cancelListenConnectivityChange();
    this.#endConnectivity = connectivity.onChange(keep);
  }

  cancelListenConnectivityChange() {
    this.#endConnectivity();
    this.#endConnectivity = () => {};
  }

  async loadLastLoginCache() {
    this.currentLogonUser = await this.sources.lastLogonUser();
  }

  /** Whether the login is the same as when `user` was read from `currentLogonUser`. */
  isStill(user: UserInfo | undefined): boolean {
    const { currentLogonUser: now, leaving } = this;
    return (!now || now !== leaving) && now?.id === user?.id && now?.session === user?.session;
  }

  /** Reloads the record of the logged-in user. Undefined after a failure. */
  async doUpdateCurrentLoginUserInfo(source?: string): Promise<UserInfo | undefined> {
    const { currentLogonUser: user } = this;
    if (!user?.session || !user.rcToken) return;
    const isSame = () => this.currentLogonUser?.session === user.session;
    try {
      const newer = await learn(this, this.sources.currentUser(user.session, source), (told) => {
        if (!told || !isSame()) return;
        const { session, rcToken, activityResource = told.activityResource } = user;
        told.hideInfo ??= user.hideInfo;
        this.currentLogonUser = Object.assign(told, { session, rcToken, activityResource });
      });
      if (!newer || !this.currentLogonUser || !isSame()) return;
      emiter.emit('current_user_info.update', this.currentLogonUser);
      return this.currentLogonUser;
    } catch (error) {
      Logger.info(`update current login user info failed with ${error}`);
    }
  }

  /** Changes the record of the logged-in user, and gives it. A reload that is under way doesn't undo the change. */
  changeUser(edit: (me: UserInfo) => void): UserInfo | undefined {
    change(this, () => {
      if (this.currentLogonUser) edit(this.currentLogonUser);
    });
    return this.currentLogonUser;
  }

  isAdminUser() {
    return this.#hasFlag(UserFlag.administrator);
  }

  isOfficialUser() {
    return this.#hasFlag(UserFlag.official);
  }

  isMatchmaker() {
    return this.currentLogonUser?.role === 1;
  }

  #hasFlag(flag: UserFlag) {
    return ((this.currentLogonUser?.userFlag ?? 0) & flag) === flag;
  }

  /** The server's time when the home page asked for it, in milliseconds. */
  serverToldAt = -1;

  setServerTimestamp(seconds: number) {
    this.serverToldAt = seconds * 1000;
    this.#ahead = this.serverToldAt - Date.now();
  }

  /**
   * A message carries the server's time `moment`. The clock here is a little slow, by the time that the answer of
   * `setServerTimestamp` took: it must not be behind the message, or a reply would be shown above it.
   */
  hearServerTime(moment: number) {
    const late = moment + 1 - this.getServerTimestampInMilliseconds();
    if (late > 0 && late < LARGEST_CORRECTION) this.#ahead += late;
  }

  /** `moment`: by the phone's clock. */
  getServerTimestampInMilliseconds(moment = Date.now()) {
    return moment + this.#ahead;
  }

  getServerTimestampInSeconds() {
    return Math.trunc(this.getServerTimestampInMilliseconds() / 1000);
  }

  /** How much of the profile is filled in, in percent. */
  getDegreeOfCompletion(user = this.currentLogonUser): number {
    if (!user) return 0;
    return PROFILE.filter(([, isFilled]) => isFilled(user)).reduce((sum, [points]) => sum + points, 0);
  }

  get platform() {
    return hostPlatform() === 'android' ? 'Android' : 'Iphone';
  }

  /** The client's version, in the form that the server expects. */
  get cv() {
    return `HALVINOST${this.projectVersion}_${this.platform}`;
  }

  get ua() {
    const { manufacturer = '', model = '' } = this.deviceData ?? {};
    return hostPlatform() === 'android' ? manufacturer + model : model.replaceAll(',', '_');
  }

  get osVersion() {
    const { sdkLevel = 0, systemVersion = '' } = this.deviceData ?? {};
    return hostPlatform() === 'android' ? `android_${sdkLevel}` : `ios_${systemVersion}`;
  }
}

/** Whether this is the logged-in user's id. */
export const isMe = (uid: unknown) => !!uid && uid === Dadavav.instance.currentLogonUser?.id;

const PROFILE: readonly [points: number, isFilled: (user: UserInfo) => unknown][] = [
  [5, ({ age }) => age > 0],
  [5, ({ gender }) => gender === Gender.female || gender === Gender.male],
  [5, ({ location }) => location],
  [10, ({ defaultPortrait, isAvatarInReview }) => defaultPortrait === 0 || isAvatarInReview],
  [5, ({ nick }) => nick],
  [5, ({ hometown }) => hometown],
  [5, ({ height }) => height],
  [5, ({ monthlyIncome }) => monthlyIncome],
  [5, ({ education }) => education],
  [5, ({ profession }) => profession && profession !== NO_PROFESSION],
  [10, ({ friendVoice, auditProfile }) => friendVoice || auditProfile?.friendVoice],
  [5, ({ weight }) => weight],
  [5, ({ marriageStatus }) => marriageStatus],
  [5, ({ marriagePlan }) => marriagePlan],
  [5, ({ carStatus }) => carStatus],
  [5, ({ houseStatus }) => houseStatus],
  [10, ({ getCheckPersonalityTag }) => getCheckPersonalityTag],
];
