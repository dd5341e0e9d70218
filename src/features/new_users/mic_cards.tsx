import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { LinkCardFrom, newUserGuideAction } from '#/api/new_user_guide';
import { toastFailure } from '#/api/request';
import { useModel } from '#/base/controller';
import { emiter } from '#/base/events';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CloseMark } from '#/components/close_mark';
import { JhButton } from '#/components/jh_button';
import { Act } from '#/control/act';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { prompt } from '#/features/room/prompt';
import { jumpToRandomIntroduceNormalLiveRoom } from '#/features/room/random_room';
import { RewardCard } from '#/features/tasks/custom_reward';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { showQuestion } from '#/utils/dialog_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { NewUserGuideManager } from './new_user_guide_manager';

// Dialogs about the free card with which a new male user gets on the mic once.

const PICTURE = 'images/link_card_reward.png';

/** Offers the card to male users who leave the mic for the first time, on the day of their registration. */
export function rewardFirstTurn() {
  const isMan = Dadavav.instance.currentLogonUser?.gender === Gender.male;
  if (!isMan || !NewUserGuideManager.todayIsUserRegisterDay()) return;
  prompt(() => {
    void showQuestion(<NewUserGuideReward />);
    maidianApi.upload('male_card_show', 'visit');
  });
}

const claimCard = () => new Act(() => newUserGuideAction.doPostUserGetLinkCard(LinkCardFrom.lowerWheat));

function NewUserGuideReward() {
  const route = useRoute();
  const claiming = useModel(claimCard);
  const claim = async () => {
    maidianApi.upload('male_card_click', 'visit');
    const answer = await claiming.run();
    if (!answer) return;
    if (answer.errorCode !== 0) return toastFailure(answer);
    showToastWidget('领取成功');
    emiter.emit('refresh_link_card');
    route.close();
  };
  return (
    <RewardCard
      title="你被幸运女神砸中啦"
      picture={PICTURE}
      name={
        <Txt>
          <Txt color={colors.muted}>恭喜获得系统赠送 </Txt>上麦卡
        </Txt>
      }
      desc={
        <Txt>
          可免费相亲一次<Txt color={colors.accent}>【仅今日有效】</Txt>
        </Txt>
      }
      onClose={() => route.close()}
    >
      <JhButton text="领取奖励" act={claiming} onPressed={() => void claim()} />
    </RewardCard>
  );
}

/** Shown on the second day, once the card is claimed. The button leads to a room where it can be used. */
export const showGetMaleCard = () => showQuestion(<GetMaleCardWidget />, { mustAnswer: true });

function GetMaleCardWidget() {
  const route = useRoute();
  const use = () => {
    if (!route.close()) return;
    void jumpToRandomIntroduceNormalLiveRoom('male_link_card', 'link_card_popup');
    maidianApi.upload('card_pop_click', 'click');
  };
  return (
    <View style={s.all}>
      <Gradient colors={gradients.accent} direction="down" style={s.card}>
        <Txt size={24} weight={700} color={colors.white}>
          送你一张上麦卡
        </Txt>
        <View style={s.ground}>
          <Img src={PICTURE} width={180} height={180} style={s.clear} />
        </View>
        <Txt size={16} weight={600} color={colors.white} style={s.words}>
          可免费视频相亲一次<Txt weight={400}>{DorvZTConfigManager.instance.limitDurationPop}</Txt>
        </Txt>
        <Tap sinks guard role="button" onPress={use}>
          <Gradient colors={gradients.gold} direction="down" style={s.button}>
            <Txt size={24} weight={700} color={colors.bronze}>
              去脱单
            </Txt>
          </Gradient>
        </Tap>
      </Gradient>
      <Tap guard role="button" aria-label="关闭" onPress={() => route.close()} style={s.close}>
        <CloseMark on="page" />
      </Tap>
    </View>
  );
}

const s = sheet({
  all: { alignItems: 'center' },
  card: { width: 300, paddingTop: 28, paddingBottom: 26, borderRadius: 20, alignItems: 'center' },
  ground: {
    width: 252,
    marginTop: 20,
    paddingVertical: 14,
    borderRadius: 20,
    alignItems: 'center',
    backgroundColor: colors.card,
  },
  clear: { backgroundColor: 'transparent' },
  words: { marginTop: 18, marginBottom: 18 },
  button: { width: 236, height: 54, borderRadius: 27, alignItems: 'center', justifyContent: 'center' },
  close: { marginTop: 18, padding: 8 },
});
