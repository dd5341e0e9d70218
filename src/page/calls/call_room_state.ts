import { permissionUtil } from '#/components/permission_util';
import { type RoomPageProps, RoomPageState } from '#/features/room/frame/room_page_state';
import { RoomAgent } from '#/features/room/room_agent';
import type { CompanyUser } from '#/model/listed_users';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { guardScreen, unguardScreen } from '#/plugins/device_plugin/device_plugin';
import { setHasVideoCallWithTargetUser } from '#/utils/prefs/chat';
import { showToastWidget } from '#/utils/toast/toast_util';

export interface CompanyRoomProps extends RoomPageProps {
  /** The man, who pays. */
  companyUser?: CompanyUser;
  /** The user's own stream. */
  publishStreamId: string;
}

/** The seats of a call. */
const WOMAN = 0;
const MAN = 1;

/** The page of a room for two. */
export class CompanyRoomState extends RoomPageState<CompanyRoomProps> {
  override onInit() {
    void guardScreen();
    this.atClose(() => void unguardScreen());
    this.listen(
      'current_user_info.update',
      ({ id }) => void this.room.sending.sendUserInfoUpdatedCtrlMsg(id, { loadActivityResource: false }),
    );
    super.onInit();
  }

  override async enter() {
    const { room, props } = this;
    this.phase = 'entering';
    this.register();
    if (room.call) room.call.companyUser = props.companyUser;
    this.#remember();

    const { errorCode, errorMsg } = await RoomAgent.registerRoomController(room, props.actionToken, true);
    if (this.closed) return;
    if (errorCode !== 0) return this.#giveUp(`加入通话失败：${errorMsg}`);
    if (!room.isRegistered) return; // hung up meanwhile
    const playing = room.stage.startPlayAllOnLiveUserStreams(this.#others(room.getInitOnLiveUsers()));
    this.entered();
    if (room.role !== 'audience') await this.#publish(); // others only watch
    await playing;
  }

  async #publish() {
    const { room, props } = this;
    const isWanted = () => !this.closed && room.isRegistered;
    if (!(await permissionUtil.checkPublishPermission())) {
      const why = '未开启相机和麦克风权限，无法开始视频通话，请开启权限后再重试';
      return isWanted() && this.#giveUp(why, 10_000);
    }
    const isHost = room.role === 'host';
    const position = isHost ? WOMAN : MAN;
    if (!isWanted()) return;
    const isPublished = await room.publishing.startSelfPublish(props.publishStreamId, position, room.role, isHost);
    if (isPublished || !isWanted()) return;
    const why = '视频通话连接失败，请重新发起视频通话';
    await this.#giveUp(isHost ? why : `${why}，通话连接成功后开始计费！`, 4000);
  }

  /** Leaves out streams that an earlier call has left behind. */
  #others(users: readonly LiveRoomOnLiveUser[]) {
    const { room, props } = this;
    const own = { host: WOMAN, guest: MAN, audience: undefined }[room.role];
    return users.filter(
      ({ pos, publisher }) =>
        pos !== own &&
        publisher?.id !== props.roomUser.user.id &&
        (pos !== MAN || publisher?.id === props.companyUser?.id),
    );
  }

  async #giveUp(why: string, duration?: number) {
    showToastWidget(why, { duration });
    this.close();
    await this.room.leaveRoom();
  }

  /** From now on the chat of the two offers calls. */
  #remember() {
    const { companyUser, roomUser } = this.props;
    if (!companyUser || roomUser.role === 'audience') return;
    const isMan = companyUser.id === roomUser.user.id;
    setHasVideoCallWithTargetUser(isMan ? this.roomInfo.creatorId : companyUser.id);
  }

  /** The back key never ends a call. */
  override back(): boolean {
    this.room.gifts.hiddenGiftWallByTree();
    return true;
  }
}
