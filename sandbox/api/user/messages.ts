/*
 * Checks a message before it is sent and supplies what a new conversation shows. The check route
 * asks first whether the group or the person will hear the sender at all, through checkHeard, then
 * whether a stranger has a portrait, then whether the text holds a number. The first test that
 * fails throws, so the later ones are not reached, and a message that passes gets an empty answer.
 */
import { Code } from '#/platform/im/wire';
import { Kind } from '../../im/messages';
import { refuse } from '../../refusal';
import type { Person } from '../../world/world';
import { type Answers, type Ask, always } from '../answers';
import { personOf } from '../people';
import { hasPortrait } from './profile';

const DYNAMIC_TIPS = 68;

export const messageAnswers: Answers = {
  'POST /api/user/message/check': (ask) => {
    const { me, params, world } = ask;
    const [to, group] = [params.int('to_uid'), params.int('group_id')];
    if (group) checkHeard(ask, Kind.Group, group);
    if (to) checkHeard(ask, Kind.Private, personOf(world, to).id);
    // A stranger is someone with neither a mutual follow nor a match. A request that names a group
    // is exempt, even if it names a person too.
    const isStranger = to && !group && !world.follows.mutual(me.id, to) && !world.matches.find(me.id, to);
    if (isStranger && !hasPortrait(me)) throw refuse(900, '上传头像才可以发送消息哦~');
    // The pattern is not anchored: a 1 followed by ten digits is refused anywhere in the text, as
    // in '加我13900001111'.
    if (params.text('msg_type') === 'text' && /1\d{10}/.test(params.text('content')))
      throw refuse(910, '消息含有联系方式，无法发送');
  },

  /** It may be asked again at any time. */
  'POST /api/user/message/enter_message_type': always({ timestamp: 0 }),

  /** What two people who begin to talk have in common. */
  'POST /api/user/message/other/info': ({ me, params, world }) => {
    const other = personOf(world, params.int('targetId'));
    // Each entry is a sentence or something falsy that the filter drops. Two empty hometowns
    // therefore count as nothing in common. Ages 28 and 31 are alike, 28 and 32 are not.
    const lines = [
      me.location && me.location === other.location && `你们都在${me.location.replace('·', '')}`,
      me.hometown && me.hometown === other.hometown && `你们都是${me.hometown.replace('·', '')}人`,
      me.profession && me.profession === other.profession && `你们都从事${me.profession}`,
      Math.abs(me.age - other.age) <= 3 && '你们年龄相仿',
    ];
    return {
      other_info: introductionOf(other),
      common_attr: lines.filter(Boolean).map((line) => [{ insert: line, attributes: { type: 'text' } }]),
    };
  },

  'POST /api/user/message/send_latest_feed': ({ me, params, world }) => {
    const other = personOf(world, params.int('target_id'));
    if (world.moments.list(({ uid, pictures }) => uid === other.id && pictures.length > 0).length)
      world.messages.sendPrivate(other.id, me.id, 'QV:PrivateCtrlMsgP', { ctrl: DYNAMIC_TIPS, extra: {} });
  },
};

/** Refuses where the message service would refuse a message of this user. */
export function checkHeard({ me, world }: Ask, type: 1 | 3, target: number) {
  // A code without an entry in UNHEARD gives undefined and lets the message pass.
  const words = UNHEARD[world.messages.refusalIn(type, String(target), me.id)];
  if (words) throw refuse(910, words);
}

const UNHEARD: Record<number, string> = {
  [Code.BlackListed]: '对方拒绝接收你的消息',
  [Code.NotInGroup]: '你已不是该相亲吧的成员',
  [Code.MutedInGroup]: '你在该相亲吧已被禁言',
};

const introductionOf = ({ height, education, profession }: Person) =>
  [height && `${height}cm`, education, profession].filter(Boolean).join(' · ');
