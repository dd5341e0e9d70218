import type { ApiResponse } from '#/api/api_common';
import { companyAction } from '#/api/company_action';
import { Controller } from '#/base/controller';
import { StepQueue } from '#/base/observable';
import { bool, int, list, record, text } from '#/base/record';
import { Dadavav } from '#/model/dadavav';

/** A choice that the server offers. */
export interface UserCompanyCallPrivacySettingItem {
  /** Its place in the list, counted from 1. */
  readonly index: number;
  readonly text: string;
}

class Told extends record({ needGuide: bool(false), selectIndex: int(1), selectList: list(text(''), []) }) {}

const ANYBODY: UserCompanyCallPrivacySettingItem = { index: 1, text: '所有人' };

/** Who may call the logged-in user, as the server holds it. */
export class UserCompanyCallPrivacySettingManager extends Controller {
  static readonly instance = new UserCompanyCallPrivacySettingManager();

  settingsLoaded = false;
  /** He is to be shown that he can choose. */
  guideNeeded = false;
  settingItems: readonly UserCompanyCallPrivacySettingItem[] = [];
  currentItem = ANYBODY;
  /** Calls that he has refused since he last took one. */
  refusals = 0;
  /** The last tap holds, however long each request takes. */
  readonly #requests = new StepQueue();

  /** Both tell whether the server has answered. */
  queryPrivacySettings(): Promise<boolean> {
    return this.#ask(companyAction.doGetCompanyCallPrivacySettings, () => {
      this.settingsLoaded = true;
    });
  }
  setPrivacySetting(selectIndex: number): Promise<boolean> {
    return this.#ask(
      () => companyAction.doSetCompanyCallPrivacySetting(selectIndex),
      () => this.#choose(selectIndex),
    );
  }

  #ask(request: () => Promise<ApiResponse>, onAnswer: () => void): Promise<boolean> {
    const user = Dadavav.instance.currentLogonUser;
    return this.#requests.add(async () => {
      if (!Dadavav.instance.isStill(user)) return false;
      const answer = await request();
      if (answer.errorCode !== 0) return false;
      onAnswer();
      const told = answer.read((data) => Told.fromJson(data));
      if (told) this.#take(told);
      this.update();
      return true;
    });
  }

  #take({ needGuide, selectIndex, selectList }: Told) {
    this.settingsLoaded = true;
    this.guideNeeded = needGuide;
    this.settingItems = selectList.map((words = '', i) => ({ index: i + 1, text: words }));
    this.#choose(selectIndex);
  }

  #choose(index: number) {
    this.currentItem = this.settingItems[index - 1] ?? this.currentItem;
  }

  /** At logout. */
  reset() {
    const { settingsLoaded, guideNeeded, settingItems, currentItem, refusals } =
      new UserCompanyCallPrivacySettingManager();
    Object.assign(this, { settingsLoaded, guideNeeded, settingItems, currentItem, refusals });
    this.update();
  }
}
