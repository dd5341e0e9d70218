import { friendAction } from '#/api/friend_action';
import { maidianApi } from '#/api/maidian';
import { roomAction } from '#/api/room_action';
import { Controller } from '#/base/controller';
import { emiter } from '#/base/events';
import { isMap } from '#/base/record';
import { untilTold } from '#/control/until_told';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { UserMoments } from '#/features/moments/user_moments';
import { Dadavav, isMe } from '#/model/dadavav';
import { LiveInfoModel } from '#/model/live_info';
import type { UserInfo } from '#/model/user';
import { UserFlag } from '#/model/user_flag';
import { ActionTokenUtil } from '#/utils/action_token_util';
import { setAuthenticationStatus } from '#/utils/prefs/profile';
import { offerCertification } from './real_person_pop';

declare module '#/base/events' {
  interface AppEvents {
    /** A profile that was opened from the list of people nearby has closed. */
    back_to_nearby_page: undefined;
  }
}

export interface UserDataPageProps {
  userInfo: UserInfo;
  /** The server's record of the same person, which is on its way. */
  newer?: Promise<UserInfo | undefined>;
  /** The page that opened this one. */
  fromPage: string;
  /** The token with which the server has recommended the person. */
  token: string;
  /** What was tapped to get here, for the statistics. */
  enter: string;
  /** The page was opened from the chat with this person. */
  needBack: boolean;
}

export const ABOUT = 0;
export const MOMENTS = 1;

/** Tells the list of people nearby that a page that was opened from there has closed. */
export function tellNearby(fromPage: string) {
  if (fromPage === 'recommend' || fromPage === 'nearby') emiter.emit('back_to_nearby_page');
}

/** A profile: the user's own or another user's. */
export class UserDataPageState extends Controller {
  userInfo: UserInfo;
  readonly isSelf: boolean;
  readonly actionToken = ActionTokenUtil.getRoomActionToken('user_data');
  readonly moments: UserMoments;
  tab = ABOUT;

  constructor(readonly props: UserDataPageProps) {
    super();
    this.userInfo = props.userInfo;
    this.isSelf = isMe(props.userInfo.id);
    this.moments = this.own(new UserMoments(props.userInfo.id));
  }

  /** The portrait, then the album. */
  get photos(): readonly string[] {
    const { portrait, albums } = this.userInfo;
    return [portrait, ...albums].flatMap((photo) => photo || []);
  }

  override onInit() {
    this.listen('current_user_info.update', () => this.#onOwnChange());
    void this.#takeNewer().then(
      () => this.isSelf || this.after(300, () => void offerCertification(this, this.userInfo)),
    );
    void this.loadLiveState();
    if (this.isSelf) void Dadavav.instance.doUpdateCurrentLoginUserInfo('UserDataPage');
    else if (Dadavav.instance.currentLogonUser) void friendAction.addVisitorsRecords([this.userInfo.id], 'A');
    if (this.userInfo.userFlag & UserFlag.realName) setAuthenticationStatus(false);
    this.#trackShown();
  }

  override onClose() {
    tellNearby(this.props.fromPage);
  }

  readonly choose = (tab: number) => {
    if (tab === this.tab) return;
    this.tab = tab;
    maidianApi.upload(tab === MOMENTS ? 'userprofilev2-dongtaibaoguang' : 'userprofilev2-guanyutabaoguang', 'click');
    this.update();
  };

  /** Asks whether the person is live, and where. */
  async loadLiveState() {
    const { id } = this.userInfo;
    const state = (await roomAction.doGetUserLiveState(id))?.[id];
    if (isMap(state)) this.userInfo.liveinfo = LiveInfoModel.fromJson(state);
    this.update();
  }

  /** Takes the record that the opener has asked for, and asks again if that request has failed. */
  async #takeNewer() {
    const { newer } = this.props;
    if (this.isSelf || !newer) return;
    const load = () => UserCacheManager.instance.loadUserInfo(this.userInfo.id, { forceUpdate: true });
    const user = (await newer) ?? (await untilTold(this, load));
    if (!user) return;
    user.liveinfo = this.userInfo.liveinfo ?? user.liveinfo;
    this.userInfo = user;
    this.update();
  }

  #onOwnChange() {
    const me = Dadavav.instance.currentLogonUser;
    if (!this.isSelf || !me) return;
    this.userInfo = me;
    this.update();
  }

  #trackShown() {
    const { enter, fromPage, token } = this.props;
    const { id, liveinfo: live } = this.userInfo;
    maidianApi.upload('homepage_show', 'visit', {
      enter,
      from_page: fromPage,
      ...(live && { new_action_token: this.actionToken, room_id: live.roomId, live_id: live.liveId }),
      uid: String(id),
      ...(token && { token }),
    });
    maidianApi.upload('gift_badge_collection_entrance_present', 'visit', { position: 'user_profile' });
  }
}
