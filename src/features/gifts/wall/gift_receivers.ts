import { Controller } from '#/base/controller';
import type { RoomController } from '#/features/room/room_controller';
import { isMe } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { GiftWallOpenType as OpenType } from '#/model/gift_wall';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { GiftWrapState } from './gift_wrap_state';

/** A user who can get gifts. `pos`: the user's seat on the mic, -1 without one. */
export interface Candidate {
  user: UserInfo;
  pos: number;
}

/** Who gets the gifts: the one user for whom the panel was opened, or those that are marked among the people on the mic. */
export class GiftReceivers extends Controller {
  /** They are compared by id, as records can be replaced. */
  sendToUsers: readonly UserInfo[] = [];
  /** Set if the gifts are for one user. */
  target?: Candidate;
  /** The people who were on the mic when the panel opened. */
  readonly candidates: readonly Candidate[];
  /** The list of people who can get the gifts instead is open. */
  isChanging = false;

  constructor(readonly panel: GiftWrapState) {
    super();
    const { room, payload } = panel;
    const { giftWallOpenType: type, openWithTargetUser } = payload;
    const named = type === OpenType.sendToTargetUser ? withPosition(room, openWithTargetUser) : undefined;
    const first = named ?? hostOf(room);
    const onMic = room.getOnLiveUsers().flatMap(candidateOf);
    const mustChoose = !named && isMe(first?.user.id); // a tap would pay for a gift to the user
    if (!mustChoose && (type !== OpenType.sendToDefaultUser || !onMic.length)) {
      this.candidates = onMic;
      this.target = first;
      if (first) this.sendToUsers = [first.user];
      return;
    }
    this.candidates = inAuctionOrder(room, onMic);
    if (!first || mustChoose || !room.kind.giftsAreForHost) return;
    this.sendToUsers = [first.user];
    if (!onMic.some(({ user }) => user.id === first.user.id)) this.candidates = [first, ...this.candidates];
  }

  /** The user's part in the room. Empty for a guest of an auction. */
  labelOf({ user, pos }: Candidate): string {
    const { auction, roomInfo } = this.panel.room;
    const { kind, creatorId } = roomInfo;
    const isHost = user.id === creatorId;
    if (isHost && kind.hasAuction) return '房主';
    if (auction?.checkUserIsHost(user.id)) return '主持';
    if (auction?.checkUserIsAuctioneer(user.id)) return '许愿';
    if (kind.hasAuction) return '';
    const isWoman = user.gender === Gender.female;
    if (isHost && !kind.isCall) return isWoman ? '红娘' : '月老';
    if (kind.seats > 6 && pos > 0) return `${pos}号麦`;
    return isWoman ? '女嘉宾' : '男嘉宾';
  }

  /** How the list of others names them. */
  nameOf(candidate: Candidate): string {
    return this.panel.room.kind.hasAuction ? candidate.user.nick : this.labelOf(candidate);
  }

  isChosen = ({ id }: UserInfo) => this.sendToUsers.some((user) => user.id === id);

  toggle(user: UserInfo) {
    const others = this.sendToUsers.filter(({ id }) => id !== user.id);
    this.#sendTo(this.isChosen(user) ? others : [...others, user]);
  }

  /** Who can get the gifts in place of `target`. */
  get others(): readonly Candidate[] {
    const { target } = this;
    return target ? this.candidates.filter(({ user }) => user.id !== target.user.id) : [];
  }

  openChange() {
    if (!this.others.length) return showToastWidget('暂无其他麦上用户可更换');
    this.isChanging = true;
    this.update();
  }

  closeChange() {
    this.isChanging = false;
    this.update();
  }

  change(to: Candidate) {
    this.target = to;
    this.isChanging = false;
    this.#sendTo([to.user]);
  }

  /** A series of gifts ends: it is for those who got its first. */
  #sendTo(users: readonly UserInfo[]) {
    this.panel.sending.endCombo();
    this.sendToUsers = users;
    this.update();
    this.panel.update();
  }
}

/** Reads the user from the seat, as portrait and gender may arrive later. */
const candidateOf = (seat: LiveRoomOnLiveUser): Candidate[] => {
  const { publisher, pos = -1 } = seat;
  if (!publisher) return [];
  return [
    {
      pos,
      get user() {
        return seat.publisher ?? publisher;
      },
    },
  ];
};

const withPosition = (room: RoomController, user: UserInfo | undefined): Candidate | undefined =>
  user && { user, pos: room.checkUserOnLive(user.id)?.pos ?? -1 };

/** The default receiver: the owner of the room. In an auction whose owner is off the mic, its host. */
function hostOf(room: RoomController): Candidate | undefined {
  const onMic = room.onLiveUsersController.getOnLiveHost()?.publisher;
  const isElsewhere = room.kind.hasAuction && !onMic && room.getOnLiveUsersCount() > 0;
  return withPosition(room, isElsewhere ? room.auction?.guestController.host : (room.roomInfo.creator ?? onMic));
}

/** In an auction: the user on the first seat, then its host and its auctioneer, then the others. */
function inAuctionOrder({ auction }: RoomController, onMic: readonly Candidate[]): readonly Candidate[] {
  if (!auction) return onMic;
  const leaders = [auction.guestController.host, auction.infoController.auctioneer];
  const theirs = leaders.map((leader) => onMic.find(({ user }) => user.id === leader?.id));
  return [...new Set([onMic[0], ...theirs, ...onMic])].filter((one) => one !== undefined);
}
