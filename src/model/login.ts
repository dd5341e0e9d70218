import { at, bool, int, nested, record, secret, text } from '#/base/record';
import { Risk } from './risk';

/** The answer to a login with WeChat, a phone number or the carrier. */
export class WeChatLoginModel extends record({
  nick: text(''),
  portrait: text(''),
  /** 1: the account has no phone number yet, 2: it has one. */
  wxStatus: int(),
  unionId: at('unionId', text('')),
  firstLogin: bool(false),
  newAdd: bool(),
  session: secret(text()),
  uid: int(),
  secret: secret(text()),
  rcToken: secret(text()),
  jgToken: secret(text()),
  gender: int(0),
  age: int(),
  riskData: nested(() => Risk),
}) {}

/** The answer to a login with Apple. */
export class AppleLoginModel extends record({
  nick: text(''),
  portrait: text(''),
  wxStatus: int(2),
  unionId: at('unionId', text('')),
  firstLogin: bool(false),
  newAdd: bool(false),
  session: secret(text('')),
  uid: int(0),
  secret: secret(text('')),
  rcToken: secret(text('')),
  jgToken: secret(text('')),
  gender: int(2),
  age: int(0),
  birth: text(''),
  riskData: nested(() => Risk),
}) {}

/** An account that its owner has closed, as the next login is told. */
export class ClosedAccount extends record({
  uid: int(0),
  session: secret(text('')),
  nick: text(''),
  /** 2: its phone number can't open a new one. */
  accountStatus: int(0),
}) {}

/** A region that the phone login knows. */
export class CountryCodeModel extends record({
  name: text(''),
  /** Heads its group in the list: "常用", a letter or "#". */
  tagIndex: at('tagIndex', text('')),
  namePinyin: at('namePinyin', text('')),
  /** Dialled before the number, without "+". */
  code: text(''),
  /** The group's head stands above it. */
  isShowSuspension: at('isShowSuspension', bool(false)),
}) {
  override toString() {
    return `CityBean { "name":"${this.name}"}`;
  }
}
