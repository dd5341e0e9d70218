import { roomAction } from '#/api/room_action';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { TestABManager } from '#/control/config/test_ab_manager';
import { isProfitHidden } from '#/control/config/user_config_manager';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { privateRoomRequests } from '#/control/message/private_room_requests';
import { trackSocialPromptShow } from '#/control/track/track_invite';
import { RoomAgent } from '#/features/room/room_agent';
import { Dadavav } from '#/model/dadavav';
import type { PromptMsgBase } from '#/model/prompt_msg';
import { fromPageManager, isOnPage } from '#/utils/from_page_manager';
import { type Invitation, readInvitationMessage } from './invitation_extra';
import { InvitationPace } from './pace';
import { reportDecision } from './report_decision';
import { invitationCard } from './show_invitation';
import { showPrompt } from './show_prompt';

declare module '#/base/events' {
  interface AppEvents {
    /** The host of the user's room goes on in a private one, together with the user. */
    convert_private_room_msg_received: PrivateMessageCtrl;
  }
}

/** Pages that show neither invitations nor news of friends. */
const MATCHES = ['/match_page', '/match_im_screen'];
/** A page over which no card opens. */
const BLIND_DATE = '/blind_date_index_b';
/** A page over which only invitations to private rooms open. */
const CALL = '/live_one_call_page';
/** What the inviter's server is told of an invitation that wasn't shown. */
const NOT_SHOWN = 3;

/** A page that shows invitations at its upper edge instead of on a card. */
export interface EdgeOfPage {
  invite(invitation: Invitation): void;
  /** Without it, the page shows no news of friends. */
  prompt?(news: PromptMsgBase): void;
}

/** Decides whether and how invitations to other rooms, and news of friends who are live, are shown. */
export class JoinLiveInvitationDialogManager extends InvitationPace {
  /** Lives as long as the login. */
  static get instance(): JoinLiveInvitationDialogManager {
    return registry.find(JoinLiveInvitationDialogManager) ?? registry.put(new JoinLiveInvitationDialogManager());
  }

  /** The news of a friend that is shown at the edge, at most one. The edge removes it, and only then the next is shown. */
  readonly promptMsgQueue: PromptMsgBase[] = [];
  readonly #edges = new Set<EdgeOfPage>();

  /** The last registered page is used. The result unregisters it. */
  showAtEdge(edge: EdgeOfPage): () => void {
    this.#edges.add(edge);
    return () => void this.#edges.delete(edge);
  }

  shouldShowInvitationDialogInTopAlertStyle(): boolean {
    return this.#edges.size > 0;
  }

  handleInvitation(message: PrivateMessageCtrl) {
    const invitation = isMatching() ? undefined : readInvitationMessage(message);
    if (!invitation) return;
    const { extra, way } = invitation;
    if (way.isPrivate && extra.responseToConvertPrivate === 1)
      emiter.emit('convert_private_room_msg_received', message);
    if (invitation.isAwaited) privateRoomRequests.settle(extra.roomId); // only the first answer counts
    this.#decide(invitation);
  }

  #decide(invitation: Invitation) {
    const reason = reasonAgainst(invitation);
    const edge = [...this.#edges].at(-1);
    if (reason) reportDecision(invitation.messageUId, reason);
    else if (edge) this.#inviteAtEdge(invitation, edge);
    else this.#showCard(invitation);
  }

  #inviteAtEdge(invitation: Invitation, edge: EdgeOfPage) {
    const reason = this.#whyNotAtEdge(invitation);
    if (reason) return reportDecision(invitation.messageUId, reason);
    this.markShown();
    edge.invite(invitation);
  }

  #whyNotAtEdge(invitation: Invitation): string | undefined {
    if (TestABManager.disabledTopInvitePopInLiveRoom()) return 'disableTopInvitePop';
    const isHidden = invitation.way.isPrivate && !invitation.isAwaited && isProfitHidden();
    return this.#whyNotNow(invitation) ?? (isHidden ? 'ios_review' : undefined);
  }

  /** Answers to the user's own requests come at any time. `isPrivate`: private rooms have a pace of their own. */
  #whyNotNow({ isAwaited }: Invitation, isPrivate = false): string | undefined {
    if (isAwaited) return;
    if (this.isTooSoon(isPrivate)) return 'in_silent';
    if (this.shouldKeepSilenceAfterUserRefuse()) return 'in_refuse';
  }

  #showCard(invitation: Invitation) {
    const { isAwaited, messageUId, way } = invitation;
    const page = fromPageManager.firstPageRouteName;
    if (page === BLIND_DATE || (page === CALL && !way.isPrivate) || (way.isPrivate && isProfitHidden())) return;
    const isTaken = this.isDialogShowing && !isAwaited;
    const reason = this.#whyNotNow(invitation, way.isPrivate) ?? (isTaken ? 'invite_shown' : undefined);
    if (reason) return reportDecision(messageUId, reason);
    const show = async () => {
      const ask = await this.whileOpen(invitationCard(invitation));
      await ask?.(this);
    };
    void this.showAlone(show, way.isPrivate);
  }

  /** A friend has opened a room or taken a seat on a mic. */
  handlePromptMsgReceived(prompt: PromptMsgBase) {
    const { room, user } = prompt;
    if (!room || !user || isMatching() || Dadavav.instance.isAdminUser()) return;
    const edge = [...this.#edges].findLast((one) => one.prompt);
    if (this.isTooSoon() || (edge ? this.promptMsgQueue.length : this.isDialogShowing))
      return Logger.info('another social prompt or invitation was shown just now, skip it');
    if (edge) {
      this.promptMsgQueue.push(prompt);
      this.markShown();
      return edge.prompt?.(prompt);
    }
    trackSocialPromptShow(prompt);
    if (room.kind.tellsFriends) void this.showAlone(() => showPrompt(prompt, user, room));
  }
}

/** Why the invitation isn't shown at all, as the statistics name it. */
function reasonAgainst({ extra, inviter, way }: Invitation): string | undefined {
  if (way.testReason && TestABManager.disabledInvitePopInLiveRoom(extra.source)) {
    void roomAction.doSyncInvitePopupData(inviter.id, NOT_SHOWN, extra.source);
    return way.testReason;
  }
  if (way.isPrivate && extra.responseToConvertPrivate === 1) return 'response_to_convert_private';
  if (Dadavav.instance.isAdminUser()) return 'admin_user';
  const seat = RoomAgent.checkUserOnLiveInRoom(Dadavav.instance.currentLogonUser?.id);
  if (seat) return seat.publisher?.id === seat.roomInfo?.creatorId ? 'host_on_live' : 'guest_on_live';
  if (RoomAgent.checkRoomRegistered(extra.roomId)) return 'same_room'; // or about to enter it
}

const isMatching = () => isOnPage(...MATCHES);
