/*
 * Runs the checks of a user's face and identity as orders without a price. A first request opens
 * the order through ticket() and hands over what is to happen on success; a later one pays it by
 * its number. The login check then looks only at whether the order was paid. The number from the
 * first answer therefore has to come back in the later requests.
 */
import { refuse } from '../refusal';
import { certify } from '../world/person';
import { PrivateCtrl, tellUser } from '../world/private_messages';
import type { Person, World } from '../world/world';
import { type Answers, beside } from './answers';
import { decrypt } from './server_key';

/** A check is an order that costs nothing: it is delivered once the face was seen. */
function ticket(world: World, title: string, onSeen: () => void) {
  // The callback travels with the order, so the requests that pay it need not know which kind of
  // check it was.
  const orderNo = world.vendors.order(title, 0, onSeen);
  return { version: '1.0.0', sign: 'stand-in', orderNo, nonceRandom: orderNo.slice(0, 16) };
}

/**
 * Replaces the whole face record, then tells the user's client that its data changed.
 */
function certifyFace(world: World, person: Person) {
  person.face_info = { reality: 1, score: 95 };
  tellUser(world, person.id, PrivateCtrl.UserDataChanged, { changed_type: 2, changed_value: { status: 3 } });
}

export const certificationAnswers: Answers = {
  'GET /new-certification/api-ticket': ({ me, world }) =>
    beside(ticket(world, '真人认证', () => certifyFace(world, me))),
  'GET /s-chat/notice-cert': ({ params, world }) => {
    // It is enough here that the order exists; whether it was paid is asked only by the login
    // check below.
    if (!world.vendors.look(params.text('orderNo'))) throw refuse(400, '认证订单不存在');
  },
  'POST /api/user/profile/face/reality_verify': ({ params, world }) => {
    world.vendors.pay(params.text('order_no'));
    return {};
  },

  'POST /api/user/profile/verify_check': ({ me, params, world }) => {
    // Decrypting comes first, as the pattern describes the plain number: 15 digits, or 17 followed
    // by a digit or an x in either case.
    if (!/^(\d{15}|\d{17}[\dx])$/i.test(decrypt(params.text('cert_no')))) throw refuse(5, '证件号码不正确');
    // The callback holds on to "me", so the one certified is the user who opened the order,
    // whoever's request pays it.
    return ticket(world, '实名认证', () => {
      certify(me);
      certifyFace(world, me);
    });
  },
  /** The vendor's answers have another envelope. */
  'POST /api/server/getfaceid': ({ params }) =>
    beside({
      code: '0',
      msg: '',
      result: { bizSeqNo: params.text('orderNo'), faceId: 'stand-in' },
      transactionTime: String(Date.now()),
    }),
  'POST /api/user/profile/upload_verify': ({ me, params, world }) => {
    // Only an upload that carries "liveRate" pays the order and stores the identity. Any other
    // changes nothing and gets the same answer.
    if (params.has('liveRate')) {
      world.vendors.pay(params.text('orderNo'));
      world.accounts.identities.set(me.id, { name: params.text('name'), number: decrypt(params.text('idNo')) });
    }
    return beside({ result: {} });
  },
  'POST /api/user/account/login/wash': ({ params, world }) => {
    // An unknown order and an unpaid one are refused alike.
    if (!world.vendors.look(params.text('order_no'))?.paid) throw refuse(400, '请先完成认证');
    return {};
  },
};
