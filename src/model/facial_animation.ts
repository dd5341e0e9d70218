import { at, field, given, int, list, nested, record, text } from '#/base/record';
import type { UserInfo } from './user';

/** An animated emoji, played on the sender's seat. */
export class FacialAnimationModel extends record({
  id: int(0),
  icon: text(''),
  animation: text(''),
  /** The picture of result n is n - 1. */
  picUrl: list(text(''), []),
  /** 1: the server draws a result, as with a die. */
  typ: int(0),
  md5: text(''),
  /** The verb of its line among the messages. */
  msgContent: text(''),
}) {}

/** A play that waits for its seat or runs there. */
export class ShowAnimationModel {
  /** The file, once it is there. */
  movie?: Uint8Array;
  /** Shown in place of the animation that has ended. */
  resultPicture = '';

  constructor(
    readonly user: UserInfo,
    readonly animationIndex: number,
    readonly animationItem: FacialAnimationModel,
    /** 0 without a result. */
    readonly diceResult: number,
    /** In milliseconds, by the server. */
    readonly timestamp: number,
  ) {}
}

const result = record({ diceResult: int(0) });

/** Another user's play, from a room message. */
export class FacialAnimationObserveModel extends record({
  user: given<UserInfo>(),
  /** -1 without a seat. */
  animationIndex: int(-1),
  animationItem: nested(() => FacialAnimationModel),
  diceResult: at(
    'animation_result',
    field((value) => result.fromJson(value).diceResult, 0),
  ),
  timestamp: given<number>(),
}) {}

/** What a seat plays. */
export interface FacialAnimationPlayCallBackModel {
  isPlay: boolean;
  showAnimationModel?: ShowAnimationModel;
}
