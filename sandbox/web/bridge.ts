import { invitation, type WebPage } from './layout';

/**
 * Both payment messages send this same object, so a change here affects two buttons.
 */
const luckyBag = { diamond_map: { id: 1, pay_money: 600, product_id: 'diamond_6' }, pay_select_index: 0 };
/**
 * Spread into three of the sharing messages. `h5_share` also repeats the title and description
 * under names of its own, which are read from here so that they can't differ.
 */
const content = {
  link: 'https://example.com/',
  imgUrl: 'HERE/sandbox/icon/two-hearts.png',
  title: '一起来相亲',
  desc: '',
};
const work = { background: 'HERE/sandbox/scene/sea_600x886.png', qrcode: 'HERE/sandbox/icon/link.png' };

/**
 * The icons are full addresses once HERE is replaced, but each `jump_url` is sent as a bare path,
 * which the app has to complete. The `end_time` is added to both entries alike.
 */
const recommended = [
  { title: '心动周', icon: 'HERE/sandbox/icon/two-hearts.png', jump_url: '/innerapp/heart_week', tips: '双倍亲密值' },
  { title: '福袋', icon: 'HERE/sandbox/icon/wrapped-gift.png', jump_url: '/innerapp/recharge', tips: '' },
].map((entry) => ({ ...entry, end_time: 4_102_444_800 }));

/** Every message that a web page can send to the app, with what goes along with it. */
const messages: Record<string, Record<string, object | undefined>> = {
  提问: {
    get_self_info: undefined,
    get_live_info: undefined,
    get_room_onlive_users: undefined,
    get_client_log: undefined,
    subscribe_scene: { sceneId: 'lab', subscribe: true },
    h5_request_action: { api_name: '/api/user/sign/task', api_method: 'get' },
  },
  提示: {
    show_toast_h5: { content: '你好，我是网页' },
    show_toast: { toast_content: '说完就走' },
    hide_keyboard: undefined,
    show_close_account_dialog: {
      deduct_diamond: 100,
      reason: '发布广告',
      lock_long_time: '7天',
      lock_stop_time: '2030-01-01 00:00',
    },
  },
  去别的页面: {
    userProfile: { uid: 100001, from: 'h5' },
    to_im_page: { uid: 100001, from: 'h5' },
    share_H5_to_screen: { target_id: '100001', content: '一起看看这个', highlight_text: '', jump_uri: '' },
    enter_room: { room_id: '1', live_id: '1', room_type: 'LIVE' },
    open_room: { category_type: 0 },
    jump_to_corner: undefined,
    recharge: undefined,
    wechat_qr_code: undefined,
    match_maker_reward: undefined,
    match_maker_evaluation: undefined,
    router_push_uri: { jump_uri: 'quelvar://com.tesmar.morva/web_page?link=HERE/ta/terms.html&title=用户协议' },
    show_other_webview_page: { jump_url: 'HERE/mo/guard.html', name: '守护榜规则' },
    phone_call: { tel: '4000000000' },
  },
  房间和礼物: {
    backpack: undefined,
    recharge_live: undefined,
    selectTreasureBox: undefined,
    show_gift_wrap: { gift_type: 0 },
    send_gift_success: { target_user_id: 100001, gift_id: 1 },
    refresh_gift_wall: undefined,
    refresh_back_pack: undefined,
    set_embed_page_recommend: { list: recommended },
  },
  付款: {
    exchange_diamond: undefined,
    jump_to_payment: luckyBag,
    jump_to_luckybag_payment: luckyBag,
    show_vip_charge: { initIndex: 0, vip_type: 1 },
    show_nobility_charge: { nobility: 1, nobility_status: 0 },
  },
  分享: {
    shareAppMessage: { from: 'invite', ...content },
    wx_share: { wx_type: 0, ...content },
    h5_share: {
      ...{ ...content, h5_url: 'HERE/mo/guard.html', height: 500, app_friend: true },
      ...{ share_url: '/mo/guard.html', share_title: content.title, share_desc: content.desc },
      ...{ wx_friend: true, wx_moment: true },
    },
    shareQrcodeImage: invitation,
    save_qr_code: { ...work, title: '添加专属红娘', name: '云姐' },
  },
  资料和页面: {
    refresh_my_page: undefined,
    blind_date_card_refresh: undefined,
    blind_date_page_pop: undefined,
    go_back: undefined,
    closeAllWebview: undefined,
  },
};

/**
 * Without this the first quote of the JSON would end the `data-say` attribute. A quote becomes
 * `&#34;`, which the browser turns back while it parses the page, so the click handler reads the
 * original JSON. All signs are replaced in one pass, so the `&` of a new reference isn't escaped
 * again. Single quotes can stay, as the attribute stands in double ones.
 */
const safe = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);

/**
 * Takes a pair from Object.entries. JSON.stringify drops undefined data, so `get_self_info`
 * becomes just {"message":"get_self_info"}, without a `data` key. The handler ignores clicks on
 * elements that have no `data-say`, so a button without it would do nothing.
 */
const button = ([message, data]: [string, object | undefined]) =>
  `<button data-say="${safe(JSON.stringify({ message, data }))}">${message}</button>`;

/**
 * Tries all that a page can ask of the app. Under another host name it sends the same messages, which the app must
 * ignore.
 */
export const bridgePage: WebPage = {
  title: '网页和应用',
  content: `<style>
#said{position:sticky;top:0;z-index:1;margin:0;padding:14px 16px;min-height:76px;max-height:40vh;overflow:auto;
  font:13px/1.5 ui-monospace,monospace;white-space:pre-wrap;word-break:break-all;color:#fff;background:#2b1a33}
.all{display:flex;flex-wrap:wrap;gap:8px}.all button{height:34px;padding:0 14px;font:500 13px/34px system-ui}
</style>
<pre id="said" aria-live="polite"></pre>
<main>${Object.entries(messages)
    .map(
      ([group, all]) =>
        `<section><h2>${group}</h2><div class="all">${Object.entries(all).map(button).join('')}</div></section>`,
    )
    .join('')}
<a class="button wide plain" id="other"></a></main>
<script>
const show = (text) => (said.textContent = text);
const isOwn = !location.hostname.startsWith('127.');
show(location.host + (isOwn ? '：自己的网站\\n点一下，看应用怎么回答' : '：别人的网站\\n应用什么都不该回答'));
window.receiveMessage = (answer) => show(JSON.stringify(answer, null, 1).slice(0, 4000));
window.shareFinishCallback = (scene) => show('分享完成：' + scene);
onclick = ({ target }) => {
  if (target.dataset.say) QVBridge.postMessage(target.dataset.say.replaceAll('HERE', HERE));
};
other.textContent = isOwn ? '到别人的网站再试一次' : '回到自己的网站';
other.href = isOwn ? '//127.0.0.1:' + location.port + location.pathname : 'javascript:history.back()';
</script>`,
};
