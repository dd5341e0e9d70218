import type { ApiResponse } from '#/api/api_common';
import { companyAction } from '#/api/company_action';
import { Controller } from '#/base/controller';
import { bool, int, list, record, text } from '#/base/record';

/** A choice that the server offers. */
export interface UserCompanyCallPrivacySettingItem {
  /** Its place in the list, counted from 1. */
  readonly index: number;
  readonly text: string;
}

class Told extends record({ needGuide: bool(false), selectIndex: int(1), selectList: list(text(''), []) }) {}

const ANYBODY: UserCompanyCallPrivacySettingItem = { index: 1, text: '所有人' };

/** Who may start a video call with the logged-in user. The server keeps the choice. */
export class UserCompanyCallPrivacySettingManager extends Controller {
  static readonly instance = new UserCompanyCallPrivacySettingManager();

  settingsLoaded = false;
  /** The server wants the user to be shown this setting. */
  guideNeeded = false;
  settingItems: readonly UserCompanyCallPrivacySettingItem[] = [];
  currentItem = ANYBODY;
  /** Calls that the user has refused since the last visit to this setting. */
  refusals = 0;

  /** True if the server has answered. */
  async queryPrivacySettings(): Promise<boolean> {
    const answer = await companyAction.doGetCompanyCallPrivacySettings();
    if (answer.errorCode === 0) this.settingsLoaded = true;
    return this.#take(answer);
  }

  /** True if the server has accepted the choice. */
  async setPrivacySetting(selectIndex: number): Promise<boolean> {
    return this.#take(await companyAction.doSetCompanyCallPrivacySetting(selectIndex));
  }

  #take(answer: ApiResponse): boolean {
    const told = answer.read((data) => Told.fromJson(data));
    if (told) {
      const { needGuide, selectIndex, selectList } = told;
      this.settingsLoaded = true;
      this.guideNeeded = needGuide;
      this.settingItems = selectList.map((words = '', i) => ({ index: i + 1, text: words }));
      this.currentItem = this.settingItems[selectIndex - 1] ?? this.currentItem;
    }
    this.update();
    return answer.errorCode === 0;
  }

  /** At logout. */
  reset() {
    const { settingsLoaded, guideNeeded, settingItems, currentItem, refusals } =
      new UserCompanyCallPrivacySettingManager();
    Object.assign(this, { settingsLoaded, guideNeeded, settingItems, currentItem, refusals });
    this.update();
  }
}
