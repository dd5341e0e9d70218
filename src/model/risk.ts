import { int, record, text } from '#/base/record';

/** What the server holds against an account. */
export class Risk extends record({
  /** 2 asks for a face check, 3 locks the account. */
  level: int(),
  requestId: text(),
  oType: text(),
  uid: int(),
  phone: text(),
  source: text(),
}) {}
