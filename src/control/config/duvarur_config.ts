import { configAction } from '#/api/config_action';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { everyOf, int, isMap, type Json, list, record } from '#/base/record';
import { PrivacyGlobalManager } from '#/control/home_tabs';
import { IndexTopEntrance, MinePageItemModel } from '#/model/entrance';
import { DuvarurMatchmakerEvaluationModel } from '#/model/evaluation';
import { AutoInviteConfig } from '#/model/invitation';
import { DuvarurModel } from '#/model/pendant';

declare module '#/base/events' {
  interface AppEvents {
    /** `duvArurConfig` has been loaded. */
    refresh_index_page: undefined;
  }
}

const pendants = everyOf(() => DuvarurModel);
const groups = list(
  everyOf(() => MinePageItemModel),
  [],
);
const entrances = everyOf(() => IndexTopEntrance);

/** The offer of a first SVIP month. */
class VipConfig extends record({
  hasBought: int(0),
  /** In hundredths of a yuan. */
  preferentialPrice: int(100),
  isPolicyThirdUser: int(0),
}) {}

/** The pendants (挂件) that the server hangs over pages for the logged-in user, and the settings that come with them. */
class DuvArurConfig {
  activityList: DuvarurModel[] = [];
  /** Entries of the user's own tab, for three places of its list. */
  minePageItems: MinePageItemModel[][] = [];
  matchmakerEvaluation: DuvarurMatchmakerEvaluationModel | undefined;
  privateAutoInviteConfig = new AutoInviteConfig();
  indexTopEntranceDataList: IndexTopEntrance[] = [];
  useNewLinkPopWindow = false;
  dateCardContactLimit = 0;
  isHighValueUser = false;

  /** The user has bought SVIP before. */
  isPrepaidSvip = false;
  /** In yuan. */
  svipFirstRechargePrice = 9.9;
  isPolicyThirdUser = 0;

  get isShowMatchmakerEvaluation() {
    return this.matchmakerEvaluation?.shield === 0;
  }

  /** Gives whether the whole answer was applied. A failed request changes nothing. */
  async getConfig(): Promise<boolean> {
    const { errorCode, data } = await configAction.doGetPendants();
    if (errorCode !== 0 || !data) return false;
    try {
      this.#read(data);
      emiter.emit('refresh_index_page');
      return true;
    } catch (error) {
      Logger.error(`duvarur config api response error: ${error}`);
      return false;
    }
  }

  /** Whatever stands before a part that can't be read is applied. */
  #read(data: Json) {
    this.activityList = pendants.read(data.activity_list ?? []);
    if (data.main_page_group) this.minePageItems = groups.read(data.main_page_group).map((group) => group ?? []);
    PrivacyGlobalManager.instance.privacyState = data.close_personal_rec === 1 ? 'close' : 'open';
    if (isFilled(data.matchmaker_evaluation))
      this.matchmakerEvaluation = DuvarurMatchmakerEvaluationModel.fromJson(data.matchmaker_evaluation);
    if (isFilled(data.index_top_entrance)) this.indexTopEntranceDataList = entrances.read(data.index_top_entrance);
    if (isMap(data.private_auto_invite_config))
      this.privateAutoInviteConfig = AutoInviteConfig.fromJson(data.private_auto_invite_config);
    if (isMap(data.vip_config)) {
      const { hasBought, preferentialPrice, isPolicyThirdUser } = VipConfig.fromJson(data.vip_config);
      this.isPrepaidSvip = hasBought === 1;
      this.svipFirstRechargePrice = preferentialPrice / 100;
      this.isPolicyThirdUser = isPolicyThirdUser;
    }
    this.useNewLinkPopWindow = data.link_pop_window === 1;
    this.dateCardContactLimit = int(0).read(data.date_card_contact_limit ?? 0);
    this.isHighValueUser = data.high_value === 1;
  }

  /** Removes the first pendant with the title. */
  clearDuvarurListByTitle(title: string) {
    const gone = title ? this.activityList.findIndex((pendant) => pendant.title === title) : -1;
    this.activityList = this.activityList.filter((_, i) => i !== gone);
  }

  /** At logout. */
  clearAllDuvarurConfig() {
    Object.assign(this, new DuvArurConfig());
    PrivacyGlobalManager.instance.privacyState = 'open'; // requests send it before the next user's choice is loaded
  }
}

export const duvArurConfig = new DuvArurConfig();

const isFilled = (value: unknown) => typeof value === 'object' && value !== null && Object.keys(value).length > 0;
