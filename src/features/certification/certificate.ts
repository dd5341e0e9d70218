import type { ApiResponse } from '#/api/api_common';
import { int, record, text } from '#/base/record';

/** What the server knows of who the user is. */
export class Certificate extends record({
  /** Of his identity card: 4 once it is certified. */
  authStage: int(),
  /** Of his face: 0 not yet, 1 certified, 2 being looked at. */
  reality: int(),
  name: text(''),
  /** Encrypted for this app. */
  cardNo: text(''),
}) {}

/** With what the form for the identity card begins. */
export const idCardIn = (answer: ApiResponse) =>
  answer.read((data) => {
    const { name, cardNo: idNo } = Certificate.fromJson(data);
    return { name, idNo };
  });
