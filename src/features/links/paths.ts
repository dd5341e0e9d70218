import { emiter } from '#/base/events';
import { nav, toPage } from '#/base/navigation';
import { publishMarriageCard } from '#/features/marriage_cards/marriage_card';
import { openOwnRoom } from '#/features/room/opening/open_own_room';
import { attempt } from '#/utils/attempt';
import * as clubs from './clubs';
import type { Link } from './link';
import * as pages from './pages';
import { refuse } from './refuse';
import * as rooms from './rooms';

/** Opens a link. Throws if a parameter is missing. */
type Open = (link: Link) => unknown;

/** What links open, by their paths. */
const paths: Record<string, Open> = {
  '/wallet': toPage('/personal/wallet'),
  '/charge': rooms.recharge,
  '/exclusive_vip': toPage('/matchmaker_exclusive_vip'),
  '/exclusive_matchmaker': toPage('/user_exclusive_matchmaker'),
  '/exclusive_popup': pages.offerMembership,
  '/personal/svip': pages.openSvip,
  '/matchmaker/evaluation': toPage('/personal/matchmaker/evaluation'),

  '/index': pages.openTab,
  '/dynamic_tab': () => emiter.emit('select_quelvar_tab'),
  '/user_data_page': pages.openUser,
  '/dynamics/edit': pages.writeMoment,
  '/personal/authentication': toPage('/personal/authentication'),
  '/upload_avatar': pages.uploadAvatar,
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
  '/blind_date_corner': clubs.openOwnClub,
  '/corner/index': clubs.openClub,
  '/group_screen': clubs.openClubChat,
  '/group_detail_page': clubs.openGroup,
  '/blind_date_publish': () => publishMarriageCard('system'),
  '/blind_date_bar/create': (link) =>
    nav.push('/blind_date_bar/create', { source_page: 'edit', group_id: link.number('group_id') }),

  '/live_one_call_page': rooms.showCall,
  '/room/embed_page': rooms.openPageOverRoom,
  '/hot_push_card': rooms.openHotPushCards,

  '/web_page': pages.openWebPage,
  '/web_page/native': pages.openNativeWebPage,
  '/launch_wechat_mini_program': pages.openMiniProgram,
  '/wechat_share_mini_program': pages.shareMiniProgram,
};

/** If several links arrive together, these open after those above. */
const laterPaths: Record<string, Open> = {
  '/im_screen': rooms.openChatUnlessCalling,
  '/im_screen/company_room_video_call': async (link) => {
    await rooms.openChat(link);
    await rooms.showCall();
  },
  '/match_im_screen': (link) => rooms.openChat(link, { isMatch: true }),
  '/enter_room': rooms.enterRoom,
  '/live_room/random': rooms.introduceRoom,
  '/live_room/random/all': rooms.introduceAnyRoom,
  '/live_room/random/enter': rooms.enterRandomRoom,
  '/open_room': openOwnRoom,
  '/dynamics/detail': pages.openMoment,
  '/personal/edit': pages.editProfile,
  '/task_center': pages.openTaskCenter,
  '/income': pages.openIncome,
  '/heavenly_red_packet': pages.openHeavenlyRedPacket,
  '/close': () => nav.pop(),
};

/** Opens the link after the current task. False only for an invitation to a seat that is taken. */
export async function openPath(link: Link): Promise<boolean> {
  const { path } = link;
  if (path === '/invite_live') return rooms.inviteToMic(link);
  const opening = (table: Record<string, Open>) => () => attempt(`link to ${path}`, () => table[path]?.(link));
  if (Object.hasOwn(paths, path)) queueMicrotask(opening(paths));
  else if (Object.hasOwn(laterPaths, path)) setTimeout(opening(laterPaths));
  else refuse();
  return true;
}
