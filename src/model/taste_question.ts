import { int, listOf, record, text } from '#/base/record';

export class TasteAnswerModel extends record({ id: int(0), text: text('') }) {}

/** A question that two users answer for each other in chat. */
export class TasteQuestionCardModel extends record({
  id: int(0),
  text: text(''),
  answers: listOf(() => TasteAnswerModel),
  /** Ids of the answers that the card's creator and the other user chose. */
  ownerQuestion: int(0),
  otherQuestion: int(0),
  /** In seconds. */
  sendTime: int(0),
  /** 0 waits for an answer, 1 brings it. */
  type: int(0),
  creatorId: int(0),
}) {
  /** Names this one card. */
  get key() {
    return `${this.id}${this.sendTime}`;
  }

  /** The card that goes back, a copy. */
  answeredWith(answer: number) {
    return new TasteQuestionCardModel({ ...this, otherQuestion: answer, type: 1 });
  }
}
