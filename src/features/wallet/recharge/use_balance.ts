import { useController } from '#/base/controller';
import { Obs, useObs } from '#/base/observable';
import type { Balance } from '#/model/wallet';
import { BalanceController } from '../pay_adapter';

const unknown = new Obs<Partial<Balance>>({});

/** What the user has, wherever it is shown. Nothing before the server has told it. */
export const useBalance = () => useObs(useController(BalanceController)?.balance ?? unknown);
