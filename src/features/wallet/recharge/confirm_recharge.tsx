/*
 * A button that starts `state.confirmRecharge()` for the chosen item, and gets no handler as long
 * as nothing is chosen.
 */
import { sheet } from '#/base/screen';
import { JhButton } from '#/components/jh_button';
import { buyDiamonds } from '../buy_diamonds';
import type { RechargeState } from './recharge_state';

/** Buys the chosen item. */
export const ConfirmRecharge = ({ state }: { state: RechargeState }) => (
  <JhButton
    guard
    text="确认充值"
    act={buyDiamonds}
    onPressed={state.chosen && (() => state.confirmRecharge())}
    style={s.button}
  />
);

const s = sheet({ button: { marginTop: 14 } });
