import type { ApiResponse } from '#/api/api_common';
import { int, record, text } from '#/base/record';

/** The stage of an identity card that is certified. */
export const CARD_CERTIFIED = 4;

/** What the server knows of the user's identity. */
export class Certificate extends record({
  /** The stage of the identity card. */
  authStage: int(),
  /** The state of the face: 0 not certified, 1 certified, 2 being checked. */
  reality: int(),
  name: text(''),
  /** Encrypted for this app. */
  cardNo: text(''),
}) {}

/** What the form for the identity card is filled with. */
export const idCardIn = (answer: ApiResponse) =>
  answer.read((data) => {
    const { name, cardNo: idNo } = Certificate.fromJson(data);
    return { name, idNo };
  });
