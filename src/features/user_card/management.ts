import { Controller } from '#/base/controller';
import type { Act } from '#/control/act';
import type { UserCard } from './user_card';

/** A row of the menu. */
export interface ManagementChoice {
  title: string;
  /** Takes back what was done before. */
  isUndo?: boolean;
  act: Act<[]>;
}

/** What the user can do about the one who is shown because he keeps order here. */
export abstract class Management extends Controller {
  showManagementMenu = false;
  abstract readonly choices: readonly ManagementChoice[];

  constructor(readonly card: UserCard) {
    super();
  }

  toggle(isOpen = !this.showManagementMenu) {
    this.showManagementMenu = isOpen;
    this.update();
  }
}
