import { useController } from '#/base/controller';
import { Obs, useObs } from '#/base/observable';
import { BalanceController } from '#/control/wallet/pay_adapter';
import { Balance } from '#/model/wallet';

const nothing = new Obs(new Balance());

/** What the user has, wherever it is shown. */
export const useBalance = (): Balance => useObs(useController(BalanceController)?.balance ?? nothing);
