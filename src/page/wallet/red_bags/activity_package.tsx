import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { ActivityState } from './activity_state';
import { AmountCard } from './amount_card';
import { RedBagPage } from './red_bag_page';

/** The wallet of activity money, which is paid out to WeChat. */
export default function ActivityPackage() {
  const state = useModel(() => new ActivityState());
  return (
    <RedBagPage state={state}>
      <Txt size={14} color={colors.muted}>
        提现金额
      </Txt>
      <View style={s.tiers}>
        {state.tiers.map((tier, i) => (
          <AmountCard
            key={tier.money}
            amount={tier.money}
            isChosen={tier === state.selected}
            isOnce={i === 0 && tier.money === '1'}
            onPress={() => state.select(tier)}
          />
        ))}
      </View>
    </RedBagPage>
  );
}

const s = sheet({ tiers: { minHeight: 52, marginTop: 18, flexDirection: 'row', flexWrap: 'wrap', gap: 9 } });
