import { every, int, record, text } from '#/base/record';

const pictures = every(text(''), []);

/** A report as its form fills it in. */
export class ReportModel extends record({
  toUid: int(0),
  owner: int(0),
  liveId: text(''),
  groupId: int(0),
  groupOwner: int(0),
  /** The chosen reason. */
  content: text(''),
  /** 1 a room, 2 a private chat, 3 a group, 4 a profile, 5 a moment, 6 a comment. */
  reportScene: int(),
  roomId: text(''),
  /** Of a moment: `DynamicInfo.id`. */
  feedId: text(),
  commentId: int(),
  photoList: pictures,
  description: text(''),
  /** The seat of the reported user. */
  pos: int(0),
  /** What a fraud took. */
  amount: int(0),
  contact: text(''),
  fraudContent: every(text(''), []),
  transferPhotoList: pictures,
  thirdPartChatPhotoList: pictures,
  thirdPartContact: text(''),
}) {}
