import { Dice } from './dice';
import { makePerson, type Person } from './person';
import type { Row } from './sample_people';

const words = (text: string) => text.trim().split(/\s+/);

const NICKS = {
  f: [...'小念晴柔雨安暖夏月棠依宁禾溪薇岚桐鹿瑶芷'],
  m: [...'大远辰峰川宇航北松杰磊舟凯恒阳岩翔诚南墨'],
};
const FAMILIES = [
  ...'王李张刘陈杨黄赵吴周徐孙马朱胡郭何高林罗郑梁谢宋唐许韩冯邓曹彭曾肖田董袁潘于蒋蔡余杜叶程苏魏吕丁任沈',
  ...'姚卢姜崔钟谭陆汪范金石廖贾夏韦付方白邹孟熊秦邱江尹薛闫段雷侯龙史陶黎贺顾毛郝龚邵万钱严覃武戴莫孔向汤',
];
const PLACES = words(`
浙江·杭州 浙江·温州 江苏·南京 江苏·徐州 上海·浦东新区 上海·静安区 广东·深圳 广东·东莞 四川·成都 四川·宜宾
重庆·渝北区 湖北·武汉 湖北·襄阳 湖南·长沙 湖南·衡阳 山东·青岛 山东·潍坊 河南·郑州 河南·南阳 河北·石家庄
陕西·西安 福建·厦门 安徽·合肥 江西·南昌 广西·南宁 云南·昆明 贵州·贵阳 辽宁·沈阳 吉林·长春 黑龙江·哈尔滨
甘肃·兰州 内蒙古·包头 山西·太原 海南·三亚`);
const JOBS = words(`
人民教师 护士/护理 医生 研发 设计 产品 银行 国企 个体/网店 市场销售 客服 财税/审计 交通物流 机械制造 装修施工
酒店/旅游 美容/造型师 公安/司法 事业单位 食品饮料`);
const SCHOOLS = words('高中及中专 大专 大专 本科 本科 本科 硕士及以上');
const VOICES = words(`
想找一个能一起吃早饭的人。 工作日认真，周末散漫。 相信缘分，也相信真诚。 爱笑，爱做饭，爱听你说话。
慢热，但会一直热。 希望余生有人问我粥可温。 一个人也过得很好，两个人会更好。 喜欢晴天、猫和热汤面。
不赶时间，想慢慢认识你。 把平常的日子过得有滋味。 朋友说我靠谱，你来判断。 下班路上的晚霞，想和你分享。`);

const FIRST_ID = 1_000_001;

/** People for large lists, each time the same ones. They aren't in the sample world. */
export const crowd = (count: number): Person[] => Array.from({ length: count }, (_, i) => stranger(FIRST_ID + i));

export function stranger(id: number): Person {
  const dice = new Dice(`crowd${id}`);
  const sex = dice.chance(0.5) ? 'f' : 'm';
  const family = dice.pick(FAMILIES);
  const [first, second] = dice.some(NICKS[sex], 2);
  const nicks = [
    `${family}${first}${second}`,
    `${family}${second}`,
    `阿${second}`,
    `${first}${second}${dice.int(1, 99)}`,
  ];
  const row: Row = [
    dice.pick(nicks),
    sex,
    String(dice.int(20, 49)),
    dice.pick(PLACES),
    dice.pick(PLACES),
    dice.pick(JOBS),
    String(sex === 'f' ? dice.int(152, 174) : dice.int(165, 188)),
    dice.pick(SCHOOLS),
    dice.pick(VOICES),
  ];
  return makePerson(id, row);
}
