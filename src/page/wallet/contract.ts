import { bool, record } from '#/base/record';

/** The agreement with the firm that pays out: whether the user has to sign it, and whether he has. */
export class Contract extends record({ isPermission: bool(false), isContract: bool(false) }) {}
