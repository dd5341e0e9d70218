import { useController } from '#/base/controller';
import { Obs, useObs } from '#/base/observable';
import type { Balance } from '#/model/wallet';
import { BalanceController } from '../pay_adapter';

const unknown = new Obs<Partial<Balance>>({});

/** The user's balance, without values until the server has told it. */
export const useBalance = () => useObs(useController(BalanceController)?.balance ?? unknown);
