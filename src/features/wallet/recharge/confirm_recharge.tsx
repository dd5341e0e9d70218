import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { buyDiamonds } from '../buy_diamonds';
import type { RechargeState } from './recharge_state';

/** Buys what is chosen. */
export const ConfirmRecharge = ({ state }: { state: RechargeState }) => (
  <Tap
    sinks
    guard
    role="button"
    disabled={!state.chosen}
    onPress={() => state.confirmRecharge()}
    style={!state.chosen && s.off}
  >
    <Gradient colors={gradients.accent} style={s.button}>
      <ActWords act={buyDiamonds}>
        <Txt size={16} weight={600} color={colors.white}>
          确认充值
        </Txt>
      </ActWords>
    </Gradient>
  </Tap>
);

const s = sheet({
  off: { opacity: 0.4 },
  button: { marginTop: 14, height: 48, borderRadius: 24, alignItems: 'center', justifyContent: 'center' },
});
