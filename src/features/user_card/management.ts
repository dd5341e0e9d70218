import { Controller } from '#/base/controller';
import type { Act } from '#/control/act';
import type { UserCard } from './user_card';

/** A row of the menu. */
export interface ManagementChoice {
  title: string;
  /** Undoes an earlier choice. */
  isUndo?: boolean;
  act: Act<[]>;
}

/** The menu with which owners and managers keep order. */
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
