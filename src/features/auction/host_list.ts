import { auctionAction } from '#/api/auction_action';
import { toastFailure } from '#/api/request';
import { Controller } from '#/base/controller';
import { Act } from '#/control/act';
import type { RoomController } from '#/features/room/room_controller';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';
import { loadProfiles } from './load_profiles';

/** "show": the hosts. "set": the users in the room, whom the owner can make hosts. */
export type AuctionRoomManageType = 'show' | 'set';

/** One of these two lists. Its rows stay while it is open, also those of hosts who are recalled. */
export class HostList extends Controller {
  readonly users: readonly UserInfo[];
  readonly #hosts: Set<number>;
  readonly changing = this.own(
    new Act(
      ({ id }: UserInfo, op: 'add' | 'del') =>
        auctionAction.doSetHostListData(op, this.room.roomInfo.liveId ?? '', String(id)),
      { to: ({ id }) => id },
    ),
  );

  constructor(
    readonly room: RoomController,
    readonly type: AuctionRoomManageType,
  ) {
    super();
    const hosts = room.auction?.auctionModel.role?.hostList ?? [];
    this.users = type === 'show' ? [...hosts] : room.onlineUsersController.onlineUsers;
    this.#hosts = new Set(hosts.map(({ id }) => id));
  }

  /** Of hosts the auction's record has little more than their ids. */
  override async onInit() {
    if (this.type !== 'show') return;
    await loadProfiles(this.users);
    this.update();
  }

  isHost({ id }: UserInfo): boolean {
    return this.#hosts.has(id);
  }

  async change(user: UserInfo, op: 'add' | 'del') {
    const answer = await this.changing.run(user, op);
    if (!answer) return;
    if (answer.errorCode !== 0) return toastFailure(answer);
    if (op === 'add') this.#hosts.add(user.id);
    else this.#hosts.delete(user.id);
    showToastWidget(op === 'add' ? '设置成功' : '已撤销');
    this.update();
  }
}
