import { ScrollView, View } from 'react-native';
import { activityAction } from '#/api/activity_action';
import { Controller, useModel } from '#/base/controller';
import { nav, showDialog } from '#/base/navigation';
import { numerals } from '#/base/numerals';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { NotLoaded } from '#/components/not_loaded';
import { followLink } from '#/features/links/follow';
import { PromoteRewardModel } from '#/model/reward';
import { readEach } from '#/utils/read_each';

/** The server's numbers for the state of a reward. */
const CLAIMABLE = 0;
const CLAIMED = 1;

/** Shows the rewards for recommending the app. */
export const showPromoteSystemPopup = () => showDialog(<PromoteSystemPopup />);

function PromoteSystemPopup() {
  const { rewards, hasFailed, load } = useModel(() => new Rewards());
  return (
    <View role="dialog" aria-label="推广员豪华礼包" style={s.card}>
      <View style={s.ground}>
        <Img src="images/promote_system_popup.png" width={315} height={420} />
      </View>
      {rewards && (
        <Gradient colors={gradients.gold} style={s.count}>
          <Txt size={12} weight={600} color={BROWN}>
            {rewards.length}份现金待领取
          </Txt>
        </Gradient>
      )}
      <View style={s.title}>
        <Img src="images/promote_system_popup_title.png" width={255} height={44} style={s.plate} />
        <Txt size={18} weight={700} color={colors.white}>
          同城暖柚推广员豪华礼包
        </Txt>
      </View>
      <ScrollView showsVerticalScrollIndicator={false} style={s.list} contentContainerStyle={s.grid}>
        {hasFailed && <NotLoaded what="奖励" retry={load} color={colors.blush} style={s.missing} />}
        {rewards?.map((reward) => (
          <Reward key={`${reward.name} ${reward.value}`} reward={reward} />
        ))}
      </ScrollView>
      <Tap sinks guard role="button" onPress={openAll}>
        <Gradient direction="down" colors={gradients.gold} style={s.all}>
          <Txt size={18} weight={700} color={BROWN}>
            全部红包任务
          </Txt>
        </Gradient>
      </Tap>
    </View>
  );
}

const openAll = () => void nav.pushAbove('/personal/wallet', '/personal/promote');

function Reward({ reward: { value, name, status, jumpUri, isFlag } }: { reward: PromoteRewardModel }) {
  const isClaimed = status === CLAIMED;
  return (
    <View style={s.reward}>
      {isFlag !== 0 && (
        <Gradient colors={gradients.festive} style={s.flag}>
          <Txt size={10} weight={600} color={colors.white}>
            最高得
          </Txt>
        </Gradient>
      )}
      <Txt size={14} weight={700} color={RED} style={s.value}>
        ¥<Txt size={24} weight={700} color={RED} style={s.number}>{`${value}`}</Txt>
      </Txt>
      <Txt size={12} lines={1} color={colors.muted}>
        {name}
      </Txt>
      <Tap
        sinks
        guard
        role="button"
        disabled={status !== CLAIMABLE}
        onPress={() => followLink(jumpUri)}
        style={[s.claim, isClaimed && s.claimed]}
      >
        <Txt size={12} weight={600} color={isClaimed ? colors.faint : colors.white}>
          {isClaimed ? '已领取' : '去领钱'}
        </Txt>
      </Tap>
    </View>
  );
}

class Rewards extends Controller {
  /** Nothing until the server has told them. */
  rewards?: readonly PromoteRewardModel[];
  hasFailed = false;

  override onInit() {
    void this.load();
  }

  readonly load = async () => {
    const answer = await this.whileOpen(activityAction.doPromotionTaskList());
    this.rewards = answer?.read((list) => readEach(list, PromoteRewardModel));
    this.hasFailed = !this.rewards;
    this.update();
  };
}

const RED = colors.accent;
const BROWN = colors.bronze;

const s = sheet({
  card: { width: 315, alignItems: 'center', paddingTop: 30, paddingBottom: 22, gap: 16 },
  ground: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    borderRadius: 24,
    overflow: 'hidden',
    backgroundColor: colors.accent,
  },
  count: {
    position: 'absolute',
    left: 0,
    top: -12,
    height: 26,
    paddingHorizontal: 12,
    borderRadius: 13,
    borderBottomLeftRadius: 4,
    justifyContent: 'center',
  },
  title: { width: 255, height: 44, alignItems: 'center', justifyContent: 'center' },
  plate: { position: 'absolute', backgroundColor: 'transparent' },
  list: { flexGrow: 0, width: 315, maxHeight: 262 },
  grid: { minHeight: 122, paddingHorizontal: 14, flexDirection: 'row', flexWrap: 'wrap', gap: 7 },
  missing: { flex: 1, height: 122 },
  reward: {
    width: 91,
    height: 122,
    borderRadius: 16,
    paddingHorizontal: 6,
    alignItems: 'center',
    overflow: 'hidden',
    backgroundColor: colors.card,
  },
  flag: { position: 'absolute', left: 0, top: 0, paddingHorizontal: 7, height: 17, borderBottomRightRadius: 8 },
  value: { marginTop: 17 },
  number: { fontFamily: numerals },
  claim: {
    width: 70,
    height: 26,
    marginTop: 11,
    borderRadius: 13,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: RED,
  },
  claimed: { backgroundColor: colors.blush },
  all: { width: 251, height: 48, borderRadius: 24, alignItems: 'center', justifyContent: 'center' },
});
