import { View } from 'react-native';
import { nav, showDialog, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { ButtonGuide } from '#/components/button_guide';
import { ButtonRow, Card } from '#/components/dialog/card';
import { click } from '#/control/track/event';
import { showQuestion } from '#/utils/dialog_util';
import { getShowGiftSet, setShowGiftSet } from '#/utils/prefs/social';

const trackQuestion = click('closefriend_question');

export function showCloseFriendQuestions() {
  trackQuestion();
  void showQuestion(<Explanation title="密友说明" answers={QUESTIONS} />);
}

export const showGiftExplanation = () =>
  void showQuestion(<Explanation title="密友礼物说明" answers={[['密友礼物是什么？', GIFT]]} />);

type Answers = readonly (readonly [question: string, answer: string])[];

const QUESTIONS: Answers = [
  [
    '1.密友是什么？',
    '密友是用户之间亲密关系的体现，如果你和你的朋友关系很好，就快去建立密友关系吧~\n过去的好友升级变成了密友，功能保持不变。',
  ],
  [
    '2.密友有什么好处？',
    '建立密友后，可以随时关注密友的动态，随时随地都能互动。后续密友还会推出很多好玩的玩法及奖励哦！',
  ],
  ['3.怎样结成密友？', '给对方送≥他设置的密友礼物价值的礼物就可以结成密友啦~'],
];
const GIFT =
  '密友礼物是别人加自己密友时，所需送的礼物。\n当别人送自己的礼物≥自己所设置的密友礼物价格时，也可以加自己为密友。\n密友礼物可以随时进行更改哦~';

function Explanation({ title, answers }: { title: string; answers: Answers }) {
  const route = useRoute();
  const button = { title: '知道了', onPress: () => route.close() };
  return (
    <Card width={320} buttons={<ButtonRow buttons={[button]} />}>
      <View style={s.explanation}>
        <Txt size={18} weight={600} color={colors.ink} style={s.title}>
          {title}
        </Txt>
        {answers.map(([question, answer]) => (
          <View key={question} style={s.answer}>
            <Txt size={14} weight={600} color={colors.ink}>
              {question}
            </Txt>
            <Txt size={14} color={colors.muted} style={s.words}>
              {answer}
            </Txt>
          </View>
        ))}
      </View>
    </Card>
  );
}

const trackGuide = click('closefriend_closefriendsetup');

/** Shown once to each user: where the gift is set by which others become close friends. */
export function showGiftGuide() {
  if (getShowGiftSet()) return;
  setShowGiftSet();
  void showDialog(<GiftGuide />, { dim: 0.56, safeArea: false });
}

function GiftGuide() {
  const route = useRoute();
  const open = () => {
    route.close();
    trackGuide();
    void nav.push('/set_friend_gift');
  };
  return (
    <ButtonGuide
      icon="gift-fill"
      top={22}
      right={26}
      picture="images/gift_box_first_frame.png"
      title="设置你的密友礼物"
      note="收到它，就多了一位密友"
      go="去设置"
      onGo={open}
    />
  );
}

const s = sheet({
  explanation: { paddingHorizontal: 24, paddingBottom: 18 },
  title: { marginVertical: 20, textAlign: 'center' },
  answer: { marginBottom: 12, gap: 4 },
  words: { lineHeight: 20 },
});
