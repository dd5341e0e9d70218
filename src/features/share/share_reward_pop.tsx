/*
 * Offers a reward for sharing an invitation, in a dialog with two faces. offerShareReward first
 * asks the local settings, then the server, and shows the dialog only if neither objects. The
 * dialog starts with the offer and turns into the reward when share_for_red_envelope_result
 * arrives with a number. The invitation itself goes out through WeChat, and its result doesn't
 * change the dialog directly.
 */
import { type ReactNode, useState } from 'react';
import { Pressable, View } from 'react-native';
import { activityAction } from '#/api/activity_action';
import { maidianApi } from '#/api/maidian';
import { useEvent } from '#/base/controller';
import { showDialog, useRoute, whileHere } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { sharePageToWeChat } from '#/features/room/share_room';
import { Dadavav } from '#/model/dadavav';
import { hasShownQuitShareRewardAlertToday, setHasShownQuitShareRewardAlertToday } from '#/utils/prefs/home';
import { within } from '#/utils/within';

/** Offers diamonds for an invitation, once a day. False where there is nothing to offer. */
export async function offerShareReward(onLeave: () => void): Promise<boolean> {
  // Both checks are local, so a day that has had its offer costs no request.
  if (hasShownQuitShareRewardAlertToday() || isProfitHidden()) return false;
  const answer = await whileHere(within(1000, activityAction.doGetShareStatus(1)));
  // A flag of 1 means no offer. No answer, or one that can't be read, ends here as well.
  if (!answer?.read(({ share_red_bag_flag }) => share_red_bag_flag !== 1)) return false;
  // Not awaited, so the caller gets true while the dialog is still open.
  void showDialog(<ShareRewardPop onLeave={onLeave} />);
  // Set only once the dialog is shown: a failed request doesn't use up the day's offer.
  setHasShownQuitShareRewardAlertToday();
  maidianApi.upload('share_reward_show', 'visit');
  return true;
}

/** The server tells the reward once the user is back from WeChat. */
function ShareRewardPop({ onLeave }: { onLeave: () => void }) {
  const route = useRoute();
  const [reward, setReward] = useState<number>();
  // The event's value goes straight into the state. It is heard only while the pop is mounted, so
  // the pop has to stay open during the trip to WeChat.
  useEvent('share_for_red_envelope_result', setReward);
  if (reward === undefined) return <Offer onLeave={onLeave} />;
  return (
    <Pressable onPress={() => route.close()}>
      <Envelope ribbon="恭喜你！" title="抢到 稀有分享红包" picture="diamond">
        <View style={s.reward}>
          <Txt size={44} weight={700} color={colors.white}>
            {reward}
          </Txt>
          <Txt size={18} weight={600} color={colors.white}>
            钻
          </Txt>
        </View>
        <Txt size={12} color={colors.white}>
          已收到 「我的-余额」，可用于上麦送礼
        </Txt>
      </Envelope>
    </Pressable>
  );
}

/**
 * Neither button closes the dialog here: leaving is left to onLeave, and invite keeps the offer up
 * for the event to replace.
 */
function Offer({ onLeave }: { onLeave: () => void }) {
  return (
    <Envelope ribbon="恭喜获得" title="稀有分享红包" picture="envelope">
      <Txt size={14} color={colors.white}>
        分享成功可获得1~520钻
      </Txt>
      <View style={s.buttons}>
        <Tap sinks guard role="button" onPress={onLeave} style={[s.button, s.outlined]}>
          <Txt size={16} color={colors.white}>
            忍痛离开
          </Txt>
        </Tap>
        <Tap sinks guard role="button" onPress={invite} style={[s.button, s.filled]}>
          <Txt size={16} weight={600} color={colors.accent}>
            立即分享
          </Txt>
        </Tap>
      </View>
      <Txt size={12} color={colors.pale}>
        成功分享，可领取红包
      </Txt>
    </Envelope>
  );
}

async function invite() {
  const page = {
    path: '/innerapp/invite-user/index.html#share',
    title: '你的好友给你介绍了一个相亲对象，点击查看>>',
    description: '同城暖柚-视频交友云相亲',
    about: {},
    picture: Dadavav.instance.currentLogonUser?.portrait,
  };
  // The false shares with a friend rather than on the timeline, as in the share sheet. The click
  // is uploaded only if sharing gives a truthy result.
  if (await sharePageToWeChat(page, false, 'redEnvelope'))
    maidianApi.upload('share_reward_click', 'click', { channel: 'friends' });
}

interface EnvelopeProps {
  ribbon: string;
  title: string;
  /**
   * Becomes part of a file name, so a new value needs its images/share_reward_ picture.
   */
  picture: 'envelope' | 'diamond';
  children: ReactNode;
}

/**
 * The ribbon comes after the card so that it is drawn over it. Its top of -18 is half its height
 * of 36, which puts its middle on the card's upper edge.
 */
const Envelope = ({ ribbon, title, picture, children }: EnvelopeProps) => (
  <View>
    <Gradient colors={gradients.festive} direction="down" style={s.card}>
      <View style={s.halo}>
        <Img src={`images/share_reward_${picture}.png`} width={112} height={112} style={s.clear} />
      </View>
      <Txt size={24} weight={700} color={colors.white}>
        {title}
      </Txt>
      {children}
    </Gradient>
    <View style={s.top}>
      <Gradient colors={gradients.gold} direction="down" style={s.ribbon}>
        <Txt size={16} weight={600} color={colors.bronze}>
          {ribbon}
        </Txt>
      </Gradient>
    </View>
  </View>
);

/**
 * The card centres its children, so the button row needs alignSelf 'stretch' to have a width to
 * divide: (296 - 2 * 20 - 12) / 2 = 122 for each button.
 */
const s = sheet({
  card: {
    width: 296,
    minHeight: 348,
    paddingTop: 36,
    paddingBottom: 22,
    borderRadius: 20,
    alignItems: 'center',
    gap: 10,
  },
  halo: {
    width: 148,
    height: 148,
    borderRadius: 74,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.glass,
  },
  clear: { backgroundColor: 'transparent' },
  top: { position: 'absolute', left: 0, right: 0, top: -18, alignItems: 'center' },
  ribbon: { height: 36, paddingHorizontal: 30, borderRadius: 18, justifyContent: 'center' },
  reward: { flexDirection: 'row', alignItems: 'baseline', gap: 4 },
  buttons: { alignSelf: 'stretch', flexDirection: 'row', gap: 12, paddingHorizontal: 20, marginTop: 10 },
  button: { flex: 1, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  outlined: { borderWidth: 1, borderColor: colors.pale },
  filled: { backgroundColor: colors.gold },
});
