import { emiter } from '#/base/events';
import { nav, toPage } from '#/base/navigation';
import { isTrusted, siteOf } from '#/base/origin';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { publishMarriageCard } from '#/features/marriage_cards/marriage_card';
import { openOwnRoom } from '#/features/room/opening/open_own_room';
import { isUserOnLive } from '#/features/room/pre_check';
import { attempt } from '#/utils/attempt';
import * as clubs from './clubs';
import type { Link } from './link';
import * as pages from './pages';
import { refuse } from './refuse';
import * as rooms from './rooms';

/** Opens what a link leads to. Throws for a link that lacks what it needs: then nothing opens. */
type Open = (link: Link) => unknown;

/** A link that somebody else made does this only if the user wants it. */
const asked =
  (what: string | ((link: Link) => string), open: Open): Open =>
  async (link) => {
    const title = `有链接想${typeof what === 'string' ? what : what(link)}，是否继续？`;
    if (link.isForeign && !(await showConfirmDialog({ title, confirmText: '继续' }))) return;
    return open(link);
  };

/** Another site is named, as its page may pose as the house's. The link has its address under `key`. */
const openPage = (key: string) => (link: Link) => {
  const address = link.text(key);
  return isTrusted(address) ? '打开网页' : `打开 ${siteOf(address)} 的网页`;
};

/** A link that closes what the user has open. Off a mic, out of his own room or a call leads no stranger's. */
const leaving =
  (open: Open): Open =>
  (link) => {
    if (link.isForeign && isUserOnLive()) return;
    return (nav.current.name === '/index' ? open : asked('关闭当前页面', open))(link);
  };

/** What links open, by their paths. */
const paths: Record<string, Open> = {
  '/wallet': toPage('/personal/wallet'),
  '/charge': rooms.recharge,
  '/exclusive_vip': toPage('/matchmaker_exclusive_vip'),
  '/exclusive_matchmaker': toPage('/user_exclusive_matchmaker'),
  '/exclusive_popup': pages.offerMembership,
  '/personal/svip': pages.openSvip,
  '/matchmaker/evaluation': toPage('/personal/matchmaker/evaluation'),

  '/index': leaving(pages.openTab),
  '/dynamic_tab': leaving(() => emiter.emit('select_quelvar_tab')),
  '/user_data_page': pages.openUser,
  '/dynamics/edit': pages.writeMoment,
  '/personal/authentication': toPage('/personal/authentication'),
  '/upload_avatar': asked('更换你的头像', pages.uploadAvatar),
  '/official_supervision': toPage('/official_supervision'),
  '/invite': toPage('/personal/host_invite'),
  '/apprentice_landing_page': (link) =>
    nav.push('/apprentice_landing_page', {
      slave_uid: link.number('slave_uid'),
      task_id: link.query.taskId,
      is_login: link.text('isLogin') === 'true',
    }),

  '/friend_condition': toPage('/myFriendsConditions'),
  '/friends_apply': toPage('/friends_page'),
  '/chat_make_friends': (link) => nav.push('/chat_make_friends', { source_page: link.text('source_page') }),
  '/social_visitor': toPage('/social_new_visitor'),
  '/social_new_visitor': toPage('/social_new_visitor'),
  '/social_like_me': toPage('/social_like_me'),
  '/match_page': toPage('/match_page'),
  '/recommend/user_onlive': toPage('/recommend_host'),
  '/recommend/invite_record': () => nav.push('/recommend_host', { init_index: 1 }),
  '/marriage_corner': toPage('/blind_date_index_b'),
  '/blind_date_corner': asked('带你进入相亲吧', clubs.openOwnClub),
  '/corner/index': clubs.openClub,
  '/group_screen': clubs.openClubChat,
  '/group_detail_page': clubs.openGroup,
  '/blind_date_publish': () => publishMarriageCard('system'),
  '/blind_date_bar/create': (link) =>
    nav.push('/blind_date_bar/create', { source_page: 'edit', group_id: link.number('group_id') }),

  '/web_page': asked(openPage('link'), pages.openWebPage),
  '/web_page/native': asked(openPage('link'), pages.openNativeWebPage),
  '/launch_wechat_mini_program': asked('打开微信小程序', pages.openMiniProgram),
  '/wechat_share_mini_program': asked('以你的名义分享到微信', pages.shareMiniProgram),
};

/** Of several links that came together, these open after those above. */
const laterPaths: Record<string, Open> = {
  '/im_screen': rooms.openChatUnlessCalling,
  '/im_screen/company_room_video_call': async (link) => {
    await rooms.openChat(link);
    await rooms.showCall();
  },
  '/live_one_call_page': () => rooms.showCall(),
  '/match_im_screen': rooms.openMatchChat,
  '/enter_room': asked('带你进入直播间', rooms.enterRoom),
  '/live_room/random': asked('带你进入直播间', rooms.introduceRoom),
  '/live_room/random/all': asked('带你进入直播间', rooms.introduceAnyRoom),
  '/live_room/random/enter': asked('带你进入直播间', rooms.enterRandomRoom),
  '/room/embed_page': asked(openPage('embed_page_url'), rooms.openPageOverRoom),
  '/hot_push_card': rooms.openHotPushCards,
  '/open_room': asked('带你离开这里去开播', openOwnRoom),
  '/dynamics/detail': pages.openMoment,
  '/personal/edit': pages.editProfile,
  '/task_center': pages.openTaskCenter,
  '/income': pages.openIncome,
  '/heavenly_red_packet': pages.openHeavenlyRedPacket,
  '/close': leaving(() => nav.pop()),
};

/** Opens it soon: whoever followed the link goes on first. False where it is sure by now that nothing comes of it. */
export async function openPath(link: Link): Promise<boolean> {
  const { path } = link;
  if (path === '/invite_live') return rooms.inviteToMic(link);
  const opening = (table: Record<string, Open>) => () => attempt(`link to ${path}`, () => table[path]?.(link));
  if (Object.hasOwn(paths, path)) queueMicrotask(opening(paths));
  else if (Object.hasOwn(laterPaths, path)) setTimeout(opening(laterPaths));
  else refuse();
  return true;
}
