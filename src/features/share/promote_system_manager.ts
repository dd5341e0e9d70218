import { activityAction } from '#/api/activity_action';
import { nav } from '#/base/navigation';
import { prompt } from '#/features/room/prompt';

/** Whether the user is a promoter, who is paid for inviting others to the app. */
export class PromoteSystemManager {
  static readonly instance = new PromoteSystemManager();

  isPromoteUser = false;
  /** The user has registered since the app started, and hasn't been led to the rewards yet. */
  isNewRegistered = false;

  handleChangeNewRegisteredStatus() {
    this.isNewRegistered = true;
  }

  /** Asks the server. A promoter who has just registered is led to the rewards, once. */
  async handleCheckUserPromotion() {
    const answer = await activityAction.doPromotionUserCheck();
    if (answer.errorCode !== 0) return;
    this.isPromoteUser = true;
    if (!this.isNewRegistered) return;
    this.isNewRegistered = false;
    prompt(() => void nav.push('/personal/wallet', { is_promote_user: true }));
  }

  /** At logout. */
  reset() {
    this.isPromoteUser = false;
    this.isNewRegistered = false;
  }
}
