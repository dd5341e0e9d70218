import { UserConfigManager } from '#/control/config/user_config_manager';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { Group } from '#/model/group';
import type { UserInfo } from '#/model/user';

type Speaker = 'male' | 'female' | 'matcher';

const ofChats = () => UserConfigManager.instance.userConfigModel?.msgconfig?.chatMsg;
const orBuiltIn = (proposed: readonly string[] | undefined, builtIn: readonly string[]) =>
  proposed?.length ? proposed : builtIn;

/** What the user could say first to somebody; nothing between two of one gender. */
export function greetingsFor({ gender }: UserInfo): readonly string[] {
  const pair = `${Dadavav.instance.currentLogonUser?.gender} ${gender}`;
  if (pair === `${Gender.male} ${Gender.female}`) return orBuiltIn(ofChats()?.private?.male, toHer);
  if (pair === `${Gender.female} ${Gender.male}`) return orBuiltIn(ofChats()?.private?.female, toHim);
  return [];
}

/** What the user could say first in a club, whose owner speaks as a matchmaker. */
export function greetingsIn({ owner }: Group): readonly string[] {
  const me = Dadavav.instance.currentLogonUser;
  if (!me || !owner?.uid) return [];
  const isOwner = owner.uid === me.id;
  if (isOwner && me.role !== 1) return [];
  const speaker = isOwner
    ? 'matcher'
    : ({ [Gender.male]: 'male', [Gender.female]: 'female' } as const)[Number(me.gender)];
  return speaker ? orBuiltIn(ofChats()?.group?.[speaker], inClubs[speaker]) : [];
}

const toHer = [
  '你好呀，觉得你挺可爱，想认识下。',
  '哈喽，认识一下呗。',
  '下落凡间的小仙女，做个朋友吧。',
  '你长得好像我未来的对象，认识一下？',
  '你一出现，空气都是甜的。交个朋友吗？',
  '哪来的小仙女，可以认识一下吗？',
  '觉得你挺有气质的，可以认识一下你么?',
  '感觉眼缘不错哦，交个朋友吧。',
  '叮咚，你未来的对象访问了你。',
  '嘿，小姐姐，在首页看到你，忍不住打个招呼。',
  '发现好看的小仙女一枚，听说好看的人都会回信息！',
  '小姐姐你好，看你照片，是我喜欢的类型，谈对象了没？',
  '这么好看，你是小仙女吗？',
  '哪来的小仙女，可以认识一下吗？',
  '我来啦，希望我的出现能让你开心。',
  '掐指一算，我们俩挺合适的，聊聊？',
  '据说主动才会有故事，所以我来试试',
];

const toHim = [
  '哈喽，小哥哥，能聊会天吗(。・∀・)ノ？',
  '今天天气真好，特别适合和我聊天?',
  '嘿，小哥哥，在首页看到你，交个朋友好吗ˋ( ° ▽、° ) ？',
  'hi，小哥哥，在干嘛呢?？',
  '有幸能在这里遇见你\\^o^//',
  '你好啊，能认识一下吗？',
  '人呢人呢人呢（︶^︶）',
  '感觉眼缘不错哦，交个朋友吧?',
  '你好，是否可以认识了解一下~',
  '好想和你说话，不知道有没有个机会?',
  '我好像在哪里见过你，记得不？',
  '有没有人说你长得想一个人',
  '与君初相识，犹如故人归',
];

const inClubs: Record<Speaker, readonly string[]> = {
  male: [
    '群里的帅哥美女大家好，很高兴认识大家。',
    '有没有帅哥美女出来聊会天啊',
    '你们都在干啥呀？',
    '我来相亲啦，有没有愿意和我相亲的小姐姐呀',
    '朋友们大家早上好，有没有出来相亲的',
  ],
  female: [
    'Hi~ o(*￣▽￣*)ブ大家好，我来啦~~',
    '群里的小哥哥小姐姐出来聊会天么~~',
    '你们都在干啥呀？',
    '我来相亲啦，有没有愿意和我相亲的小哥哥呀',
    '朋友们大家早上好，有没有出来相亲的',
  ],
  matcher: [
    '大家好，我已经开播啦，进直播间聊会呗。',
    '大家好，欢迎大家来到我的相亲群。',
    '各位帅哥、美女，在群里多多互动了解一下呀。',
    '大家想找什么样的对象，我来为你们牵线搭桥。',
    '大家都是来自哪里的，简单认识一下？',
  ],
};
