import { int, listOf, record, text } from '#/base/record';

export class TasteAnswerModel extends record({ id: int(0), text: text('') }) {}

const answers = listOf(() => TasteAnswerModel);
/** More than any question has. With thousands the chat would stand still. */
const MOST_ANSWERS = 10;

/** A question that two users answer for each other in chat. */
export class TasteQuestionCardModel extends record({
  id: int(0),
  text: text(''),
  answers: { ...answers, read: (value) => answers.read(value).slice(0, MOST_ANSWERS) },
  /** The answers chosen by whoever sent the card first, and by the other. */
  ownerQuestion: int(0),
  otherQuestion: int(0),
  /** In seconds. */
  sendTime: int(0),
  /** 0 waits for an answer, 1 brings it. */
  type: int(0),
  creatorId: int(0),
}) {
  /** Names this one card. As a number it would be too large. */
  get key() {
    return `${this.id}${this.sendTime}`;
  }

  /** The card that goes back, a copy. */
  answeredWith(answer: number) {
    return new TasteQuestionCardModel({ ...this, otherQuestion: answer, type: 1 });
  }
}
