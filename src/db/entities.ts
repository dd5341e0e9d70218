import { int, record, text } from '#/base/record';

// Rows of the app's database. What a column holds no value for is undefined here.

/** A conversation that the user `userId` made visible in the list. */
export class ShownConversationEntity extends record({
  userId: int(),
  targetId: int(),
  /** As the message service counts them: 1 private, 3 group. So in all rows. */
  conType: int(),
}) {}

export class FacialAnimationEntity extends record({
  id: int(),
  animationPath: text(),
  md5: text(),
}) {}

/** A gift's resources that were downloaded and unpacked. */
export class GiftBundleEntity extends record({
  id: int(),
  name: text(),
  md5: text(),
  size: int(),
}) {}

export class VoiceMsgEntity extends record({
  conType: int(),
  msgId: int(),
  userId: int(),
  targetId: int(),
  /** Empty while it is being downloaded. */
  localPath: text(),
  remoteUrl: text(),
  sentTimestamp: int(),
  /** 1 once it was played. */
  playStatus: int(),
  md5: text(),
}) {}

/** A recording that waits to be uploaded and sent. Without an `id`, it is given the next one. */
export class PendingSendVoiceMsgEntity extends record({
  id: int(),
  conType: int(),
  userId: int(),
  targetId: int(),
  localPath: text(),
  /** In milliseconds. */
  duration: int(),
  recordTimestamp: int(),
  uploadFailedTimes: int(),
  md5: text(),
  mdToken: text(),
}) {}

export class ImConversationPrefEntity extends record({
  userId: int(),
  targetId: int(),
  /** 1 where the user last talked instead of typing. */
  prefVoiceInput: int(),
}) {}
