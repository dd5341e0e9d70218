/*
 * Holds the texts of agreements, rules and help pages, and turns one into a page when it is asked
 * for by name. A document is a tuple: its title first, then any number of pairs of heading and
 * text. Some names are only aliases, which `copies` resolves before the lookup, so that a text
 * exists once.
 */
import type { WebPage } from './layout';

/** Agreements, rules and answers, by the names of their files: sections with a heading, and what stands in them. */
const documents: Record<string, [title: string, ...sections: [heading: string, text: string][]]> = {
  terms: [
    '用户协议',
    ['我们是谁', '同城暖柚帮助认真找对象的成年人认识彼此。未满十八岁不能使用。'],
    ['你的约定', '如实介绍自己，尊重别人，不骗钱，不骚扰，不替别人找客户。'],
    ['如果违反', '账号会被警告、禁言或封禁。对处理有异议，可以在七天内申诉。'],
    ['注销', '随时可以注销账号。三十天内还可以恢复，之后资料会被删除。'],
  ],
  privacy: [
    '隐私协议',
    ['我们收集什么', '手机号用来确认账号，位置用来推荐附近的人，设备信息用来防止盗号。'],
    ['给谁看', '别人只看到你填写的资料和大致距离。不经你同意，其他信息不会给任何人。'],
    ['保存多久', '聊天记录保存在手机上。注销账号三十天后，服务器上的资料会被删除。'],
    ['你的权利', '可以随时查看、更正或删除资料，也可以关闭个性化推荐。'],
  ],
  recharge: [
    '用户充值协议',
    ['钻石', '充值得到的钻石可以送礼物和连麦，不能换回现金，也不能转给别人。'],
    ['未成年人', '未成年人不能充值。误充值请联系客服退款。'],
  ],
  problem: [
    '常见问题',
    ['充值没有到账？', '先等五分钟，再带上订单号联系客服。'],
    ['为什么不能上麦？', '检查相机和麦克风的权限，再看看麦位是不是满了。'],
    ['遇到骗子怎么办？', '不要转账。打开对方主页，点右上角举报，我们会在一小时内处理。'],
  ],
  'platform-qualification': ['平台资质', ['经营许可证', '这里展示经营许可证。沙盒里没有真的证件。']],
  protocol: ['用户提现协议', ['到账时间', '提现在两个工作日内到账。'], ['实名', '只能提现到本人实名的账户。']],
  guard: [
    '守护榜规则',
    ['怎么排名', '按一周内送出的礼物排名，每周一重新开始。'],
    ['守护的特权', '第一名是守护，进房间时有专属特效。'],
  ],
  contract: ['认证服务条款', ['本机号码认证', '运营商只用本机号码确认你的身份，不会告诉别人。']],
  852: [
    '红娘协议书',
    ['你的责任', '介绍要真实，不夸大，不隐瞒。直播间里的人信任的是你。'],
    ['不能做的事', '不诱导消费，不索要礼物，不引导嘉宾去别的平台，不替人做担保。'],
    ['嘉宾的安全', '有人骚扰或行骗，立刻请下麦并举报。未成年人不能上麦。'],
    ['收入', '礼物和连麦的分成每天结算，违规直播的收入会被扣除。'],
  ],
  fraud: [
    '防骗指南',
    ['三个不要', '不转账，不借钱，不点陌生链接。'],
    ['先视频再见面', '真心想认识你的人，不会拒绝一次视频。'],
  ],
  auction: ['心愿大厅玩法', ['出价', '为喜欢的嘉宾出价，出价最高的人得到对方的陪伴。']],
  auction_rank: ['心愿榜', ['本周', '这周还没有人上榜，第一个就是你吗？']],
  app_store: ['应用商店', ['喜欢同城暖柚？', '给个好评，让更多人找到对的人。']],
  complaints: ['我要吐槽', ['有什么不满意？', '告诉我们，每一条都有人看。']],
};

/** The carriers have terms with names of their own. */
const copies: Record<string, string> = { disclaimer: 'contract', agreementList: 'contract', 'new-antifraud': 'fraud' };

export function documentOf(name: string): WebPage | undefined {
  // `disclaimer` becomes `contract` first, while a name without an alias is looked up as it is.
  // The empty array for an unknown name lets the destructuring succeed and leaves `title`
  // undefined.
  const [title, ...sections] = documents[copies[name] ?? name] ?? [];
  if (!title) return;
  // Headings and texts are put in unescaped, so they must be valid as HTML.
  const content = sections.map(([heading, text]) => `<section><h2>${heading}</h2><p>${text}</p></section>`).join('');
  // No accent is given, so the page keeps the default colour of the layout.
  return { title, content: `<main>${content}</main>` };
}
