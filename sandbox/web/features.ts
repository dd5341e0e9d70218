/*
 * Makes simple pages from a table, one row each: a head with a picture, a paragraph and one button
 * that sends a message to the app. `featureOf` finds the row by its first cell, and `dataOf`
 * shapes the row's text into the data that the button's message needs. The page is put together
 * anew at each call, and a name that isn't in the table gives undefined.
 */
import { rowsOf } from '../world/table';
import { BACK, invitation, say, type WebPage } from './layout';

/**
 * Activities and parts of the app that are web pages, by their folders or files: a picture, the title, what it is and
 * how it works, and a button that says something to the app. One with a colour has no bar of the app's above it.
 */
const features = rowsOf(`
heart_week              | two-hearts       | 心动周       | 这周的礼物，双倍心动 | 每一份礼物都算双倍亲密值，周日晚上公布榜单。 | 去送礼物 | router_push_uri | quelvar://com.tesmar.morva/index?primary_tab=live_dating
love-fund               | money-bag        | 恋爱基金     | 上麦相亲，基金越攒越多 | 每上麦一次，恋爱基金就多2元。 | 知道了 | go_back
shuangdan-activity      | christmas-tree   | 双蛋活动     | 圣诞到元旦，天天有礼 | 每天登录领一份，连续七天再送一份。 | 知道了 | go_back
match-maker-application | love-letter      | 成为红娘     | 热心的人，离幸福更近 | 会聊天、愿意帮别人牵线？审核通过后就能开播。 | 我要申请 | show_toast | 申请已提交
wechat-recharge         | locked-with-key  | 解除封号     | 账号还在等你         | 交纳违约金后，账号立即恢复。 | 联系客服 | phone_call | 4000000000
exclusive-vip-rule      | crown            | 专属会员说明 | 红娘一对一牵线       | 每周至少介绍一位，不满意可以换红娘。 | 知道了 | go_back
supervision             | shield           | 督导工具     | 一起守护直播间       | 这里查看和处理被举报的直播间。 | 刷新资料 | refresh_my_page
promote-system          | money-bag        | 全部红包任务 | 邀请好友，领取红包   | 好友注册得一份，完善资料再得一份。 | 去邀请 | router_push_uri | quelvar://com.tesmar.morva/invite
help-feedback           | speech-balloon   | 登录问题反馈 | 我们帮你登录         | 收不到验证码？先检查信号，再等一分钟。 | 打客服电话 | phone_call | 4000000000
manage-tool             | shield           | 督导管理     | 为这场直播把好关     | 发现违规可以提醒主播、请人下麦或关闭直播间。 | 提醒主播 | show_toast | 已提醒主播
lucky-king              | crown            | 谁是幸运王   | 今晚的王冠给谁戴     | 送出幸运礼物，有机会翻倍拿回钻石。 | 知道了 | go_back
furnace                 | alembic          | 炼金炉       | 小礼物炼成大礼物     | 把背包里用不上的礼物放进来，炼出更好的。 | 知道了 | go_back
master-management       | graduation-cap   | 师徒         | 带徒弟，一起赚       | 徒弟完成任务，师傅也有奖励。 | 刷新资料 | refresh_my_page | | #7a6cff
master-apprentice       | money-bag        | 师徒和收益   | 每一分都看得见       | 任务收益每天结算，满十元可以提现。 | 去钱包 | router_push_uri | quelvar://com.tesmar.morva/wallet | #f08a00
vip                     | crown            | 会员中心     | 更快遇见对的人       | 无限喜欢，谁看过我，隐身访问。 | 开通或续费 | show_vip_charge | | #c98a14
couple-detail           | two-hearts       | 成为情侣     | 让大家都看见你们     | 互相守护满七天，就能结成情侣，头像从此在一起。 | 知道了 | go_back | | #df2464
invite-user             | handshake        | 邀请好友     | 一个人来，两个人都有礼 | 好友注册，你们各得一份礼物。 | 生成邀请图 | shareQrcodeImage | | #df2464
match-maker-center      | love-letter      | 红娘中心     | 今天也在牵线         | 你的嘉宾、任务和奖励都在这里。 | 我的奖励 | match_maker_reward | | #df2464
89                      | trophy           | 相亲吧排行   | 最热闹的都在这里     | 按一周内的活跃人数排名。 | 知道了 | go_back | | #ff7a45
recharge                | wrapped-gift     | 新人福袋     | 首充就有好礼         | 首充任意金额，钻石和礼物一次到手。 | 去充值 | recharge | | #df2464
lucky-box               | wrapped-gift     | 幸运盒       | 打开才知道是什么     | 每个盒子里都有一份礼物，最高价值9999钻。 | 知道了 | go_back | | #8a5cff
live-room               | microphone       | 正在直播     | 主持人在等你         | 打开同城暖柚，上麦聊聊。 | 打开应用 | router_push_uri | quelvar://com.tesmar.morva/index | #df2464`);

/** What a message says beside its name, made of the row's text. */
const dataOf = (message: string, text = '') =>
  ({
    router_push_uri: { jump_uri: text },
    show_toast: { toast_content: text },
    phone_call: { tel: text },
    h5_request_action: { api_name: text, api_method: 'post', api_data: {}, need_callback: 0 },
    shareQrcodeImage: invitation,
  })[message];

export function featureOf(name: string): WebPage | undefined {
  // The first row with this key wins, so a second row with the same key would never be shown.
  const row = features.find(([key]) => key === name);
  if (!row) return;
  // The cells are told apart by position alone. A row with a colour but no text for its message
  // must therefore keep the blank cell between them, as `vip` does before #c98a14; without it the
  // colour would be read as the text. Rows that end earlier, such as `love-fund`, leave `text` and
  // `accent` undefined.
  const [, icon, title = '', slogan, about, button, message = '', text, accent] = row;
  // The colour decides two things at once: it tints the head and adds the back button.
  // `heart_week` has none, so it gets the default tint and relies on the app's bar for the way
  // back.
  const back = accent ? BACK : '';
  // For `heart_week` the button sends `router_push_uri` with the row's address as `jump_uri`.
  // Messages that `dataOf` doesn't know, such as `go_back` or `show_vip_charge`, get undefined and
  // are sent by name only, so a text in their row would be ignored. A new message that needs data
  // must be added there too. The invitation's HERE is replaced only on the click, by the code that
  // `say` writes into the attribute.
  return {
    title,
    accent,
    content: `<header>${back}<div><h1>${title}</h1><p>${slogan}</p></div><img src="/sandbox/icon/${icon}.png" alt=""></header>
<main><section><h2>说明</h2><p>${about}</p></section>
<button class="wide" ${say(message, dataOf(message, text))}>${button}</button></main>`,
  };
}
