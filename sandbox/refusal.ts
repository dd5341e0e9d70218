/** Something that a server would not do. It travels as an exception and is answered with its code and message. */
export class Refusal extends Error {
  override name = 'Refusal';
  constructor(
    readonly code: number,
    message: string,
    /** Some refusals carry data, a closed account for one. */
    readonly data?: unknown,
  ) {
    super(message);
  }
}

/** `throw refuse(303, '钻石余额不足，请充值')` */
export const refuse = (code: number, message: string, data?: unknown) => new Refusal(code, message, data);
