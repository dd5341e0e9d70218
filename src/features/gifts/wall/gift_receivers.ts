import { Controller } from '#/base/controller';
import type { RoomController } from '#/features/room/room_controller';
import { isMe } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { GiftWallOpenType as OpenType } from '#/model/gift_wall';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { GiftWrapState } from './gift_wrap_state';

/** Somebody who can get gifts. `pos`: his seat on the mic, -1 without one. */
export interface Candidate {
  user: UserInfo;
  pos: number;
}

/** Who gets the gifts of the panel: one for whom it was opened, or those that the user marks among the people on the mic. */
export class GiftReceivers extends Controller {
  /** The marked users. They are compared by id, as records can be replaced. */
  sendToUsers: readonly UserInfo[] = [];
  /** Set if the gifts are for one user. */
  target?: Candidate;
  /** Those on the mic when the panel opened, by seat; in an auction, those it is about come first. */
  candidates: readonly Candidate[];
  /** The list of others that can get them instead is open. */
  isChanging = false;

  constructor(readonly panel: GiftWrapState) {
    super();
    const { room, payload } = panel;
    const { giftWallOpenType: type, openWithTargetUser } = payload;
    const first = (type === OpenType.sendToTargetUser && candidate(room, openWithTargetUser)) || hostOf(room);
    const mustChoose = isMe(first?.user.id); // a tap would pay for a gift to himself
    const onMic = leadersFirst(room, room.getOnLiveUsers().flatMap(candidateOf));
    this.candidates = onMic;
    if (type !== OpenType.sendToDefaultUser || (!onMic.length && !mustChoose)) this.target = first;
    else if (mustChoose || !room.kind.giftsAreForHost) return;
    // The default receiver must be visible in the list.
    else if (first && !onMic.some(({ user }) => user.id === first.user.id)) this.candidates = [first, ...onMic];
    if (first) this.sendToUsers = [first.user];
  }

  /** What somebody is here. Empty for a guest of an auction. */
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

  /** By which the user finds somebody among the others. */
  nameOf(candidate: Candidate): string {
    return this.panel.room.kind.hasAuction ? candidate.user.nick : this.labelOf(candidate);
  }

  isChosen = ({ id }: UserInfo) => this.sendToUsers.some((user) => user.id === id);

  toggle(user: UserInfo) {
    const others = this.sendToUsers.filter(({ id }) => id !== user.id);
    this.#sendTo(this.isChosen(user) ? others : [...others, user]);
  }

  /** Those who can get the gifts in place of the one. */
  get others(): readonly Candidate[] {
    const { target } = this;
    return target ? this.candidates.filter(({ user }) => user.id !== target.user.id) : [];
  }

  /** Follows who has come to the mic since. */
  openChange() {
    this.candidates = this.panel.room.getOnLiveUsers().flatMap(candidateOf);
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

  /** A combo goes on for those who got its first gift. */
  #sendTo(users: readonly UserInfo[]) {
    this.panel.sending.endCombo();
    this.sendToUsers = users;
    this.update();
    this.panel.update();
  }
}

/** Over a slow network, portrait and gender arrive when the panel is already open. */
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

const candidate = (room: RoomController, user: UserInfo | undefined): Candidate | undefined =>
  user && { user, pos: room.checkUserOnLive(user.id)?.pos ?? -1 };

/** In an auction whose owner is away, the host who leads it. */
function hostOf(room: RoomController): Candidate | undefined {
  const onMic = room.onLiveUsersController.getOnLiveHost()?.publisher;
  const isElsewhere = room.kind.hasAuction && !onMic && room.getOnLiveUsersCount() > 0;
  return candidate(room, isElsewhere ? room.auction?.guestController.host : (room.roomInfo.creator ?? onMic));
}

/** After the first seat come who leads an auction and whose wish it is. */
function leadersFirst({ auction }: RoomController, onMic: readonly Candidate[]): readonly Candidate[] {
  if (!auction) return onMic;
  const leaders = [auction.guestController.host, auction.infoController.auctioneer];
  const theirs = leaders.map((leader) => onMic.find(({ user }) => user.id === leader?.id));
  return [...new Set([onMic[0], ...theirs, ...onMic])].filter((one) => one !== undefined);
}
