import { useController } from '#/base/controller';
import { Obs, useObs } from '#/base/observable';
import { Balance } from '#/model/wallet';
import { BalanceController } from '../pay_adapter';

const nothing = new Obs(new Balance());

/** What the user has, wherever it is shown. */
export const useBalance = (): Balance => useObs(useController(BalanceController)?.balance ?? nothing);
