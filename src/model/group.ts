import { always, int, listOf, nested, onOff, record, text } from '#/base/record';
import { UserBase } from './user_base';

/** What a member may do in a club. */
export enum GroupRole {
  member,
  administrator,
  owner,
}

/** What the user is to a club. The server's other values have no meaning for the app. */
export enum JoinFlag {
  stranger,
  member,
  /** Has applied, and has no answer yet. */
  applicant,
}

export class CornerLevelModel extends record({
  level: int(0),
  score: int(0),
  nextScore: int(0),
  decrScore: int(0),
  maxLevel: int(0),
}) {}

/** How many have applied to join a club since the user last looked. */
export class BlindNewMemberCount extends record({ count: int(0) }) {}

/** A tag of a club. */
export class CornerLabelModel extends record({
  /** Chooses the colour. */
  labelType: int(0),
  labelName: text(''),
}) {}

/** A blind-date club, which is a group of the chat. What waits for review stands beside what is shown. */
export class Group extends record({
  gid: int(),
  gname: text(),
  gnameAudit: text(''),
  /** 1 while under review, as those below. */
  gnameAuditStatus: int(0),
  count: int(),
  groupDesc: text(''),
  /** What the user has to do with the club. */
  relationDesc: text(''),
  groupDescAudit: text(''),
  groupDescAuditStatus: int(0),
  owner: nested(() => UserBase),
  femaleNum: int(0),
  /** Yesterday. */
  activeUserNum: int(0),
  joinFlag: int(0),
  location: text(),
  portrait: text(),
  portraitAudit: text(''),
  portraitAuditStatus: int(0),
  /** The chat room of those who have the club's chat open. */
  cornerId: text(),
  /** The room to which apps announce that a member has come. No app joins it. */
  roomId: text(''),
  gender: int(0),
  /** Who heads the guild that the club belongs to. */
  guildHost: int(0),
  /** 0 while the user may apply. */
  applyStatus: int(0),
  label: listOf(() => CornerLabelModel),
  autoJoin: onOff,
  isOld: int(0),
  level: always(() => CornerLevelModel),
  ageTag: text(''),
  newMark: int(0),
}) {
  /** A club without a picture of its own shows its owner's. */
  get showPortrait() {
    return this.portrait || (this.owner?.portrait ?? '');
  }

  /** A club without a name, as before its first review, is called after its owner. */
  get title(): string {
    return this.gname || (this.owner?.nick ? `${this.owner.nick}的相亲吧` : '');
  }

  /** Only clubs for both genders have lists of the most popular. */
  get hasRanks() {
    return this.gender === 0;
  }
}
