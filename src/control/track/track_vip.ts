import { action, byKind, click, me, visit } from './event';

/** What opens the sheet that sells VIP. */
type VipPayFrom = 'OTHER' | 'VISITOR' | 'LIKED_ME' | 'ADVANCED_FILTER' | 'BLOCK_INVITATION';

const boughtFrom = byKind({
  VISITOR: action('recent_page_pay'),
  LIKED_ME: action('likeme_page_pay'),
  ADVANCED_FILTER: action('advanced_filtering_entry_pay'),
  BLOCK_INVITATION: action('block_invitation_popup_pay'),
});

/** Events by the page that led to the sheet. */
export const VipPrivilegeAdjustFistStageTrack = {
  /** What opened the latest sheet. Reset by a purchase. */
  fromPage: 'OTHER' as VipPayFrom,
  trackWeChatClick: byKind({
    VISITOR: click('recent_page_po_wechat'),
    LIKED_ME: click('likeme_page_po_wechat'),
    ADVANCED_FILTER: click('advanced_filtering_entry_po_wechat'),
    BLOCK_INVITATION: click('block_invitation_popup_po_wechat'),
  }),
  trackPayAliPayClick: byKind({
    VISITOR: click('recent_page_po_alipay'),
    LIKED_ME: click('likeme_page_po_alipay'),
    ADVANCED_FILTER: click('advanced_filtering_entry_po_alipay'),
    BLOCK_INVITATION: click('block_invitation_popup_po_alipay'),
  }),
  trackBuySuccessful(from: VipPayFrom) {
    boughtFrom(from);
    VipPrivilegeAdjustFistStageTrack.fromPage = 'OTHER';
  },
};

/** Events by the server's number for the current offer. */
export const VipPrivilegeAdjustSecondStageTrack = {
  trackBuySuccessful: byKind({
    3: action('half_price_interception_pay'),
    4: action('discount_interception_pay'),
    5: action('week_interception_pay'),
    6: action('special_interception_pay'),
    7: action('private_message_interception_pay'),
  }),
  trackWeChatClick: byKind({
    3: click('half_price_interception_wechat'),
    4: click('discount_interception_wechat'),
    5: click('week_interception_wechat'),
    6: click('special_interception_wechat'),
    7: click('private_message_interception_wechat'),
  }),
  trackPayAliPayClick: byKind({
    3: click('half_price_interception_alipay'),
    4: click('discount_interception_alipay'),
    5: click('week_interception_alipay'),
    6: click('special_interception_alipay'),
    7: click('private_message_interception_alipay'),
  }),
  trackMessageBannerClick: byKind({ 3: click('half_price_banner_click'), 4: click('discount_banner_click') }),
  trackVipItemClick: byKind({ 3: click('half_price_entry_click'), 4: click('discount_entry_click') }),
  trackDialogClick: byKind({ 3: click('half_price_click'), 4: click('discount_pop_click') }),
};

// The VIP membership with one matchmaker. An unknown user's id is 0.

export const trackMatchmakingEnterClick = click('matchmaking_enter_click', (owner: number) => ({ owner }));
export const trackMatchmakingPageShow = visit(
  'matchmaking_page_show',
  (enter: 'exclusive_hn' | 'matchmaking' | 'bachelor', uid = 0) => ({ enter, owner: uid }),
);

/** The tapped control, and the other user's id. */
const tapped = (position: 'news' | 'info', uid = 0) => ({ position, to_uid: uid });

export const trackExclusiveHnShow = visit('exclusive_hn_show');
export const trackExclusiveHnClick = click('exclusive_hn_click', tapped);
export const trackExclusiveHnRenew = click('exclusive_hn_renew', (uid = 0) => ({ to_uid: uid }));
export const trackExclusiveMembersShow = visit('exclusive_members_show', () => ({ owner: me().id }));
export const trackExclusiveMembersClick = click('exclusive_members_click', tapped);
