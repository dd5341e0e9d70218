/*
 * Draws a question on which two people compare their tastes. `type` splits the card into two
 * states: open, when the reader may still choose, and closed, when both choices and a verdict are
 * visible. A choice doesn't alter this row. It sends another card, built by `answeredWith`, and
 * stores the key of the question under the other's id, which keeps the open card locked when it is
 * mounted again.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { TasteQuestionCardModel } from '#/model/taste_question';
import type { UserInfo } from '#/model/user';
import { TasteQuestionStorage } from '#/utils/taste_question_storage';
import type { ImMessageTasteQuestionCard } from '../messages';
import type { RowProps } from '../rows';
import { sendTasteQuestionCardMsg } from '../send_cards';
import { Card } from './card';

export const TasteQuestion = ({
  row: { tasteQuestionCardModel: model },
  chat: { user },
  isMine,
}: RowProps<ImMessageTasteQuestionCard>) =>
  model && user ? <ImTasteQuestionCard model={model} targetUser={user} isMine={isMine} /> : null;

interface QuestionProps {
  model: TasteQuestionCardModel;
  targetUser: UserInfo;
  isMine: boolean;
}

/** A question that the sender has answered. Both answers are shown once the other has chosen, too. */
function ImTasteQuestionCard({ model, targetUser, isMine }: QuestionProps) {
  const { text, answers, ownerQuestion, otherQuestion, type, creatorId, key } = model;
  const me = Dadavav.instance.currentLogonUser;
  // Goes by who created the question, because `isMine` only tells who sent this message.
  const isAsker = creatorId === me?.id;
  // `ownerQuestion` is the choice of the creator. With 3 there and 5 in `otherQuestion`, the
  // creator reads mine 3 and theirs 5, the other one mine 5 and theirs 3.
  const [mine, theirs] = isAsker ? [ownerQuestion, otherQuestion] : [otherQuestion, ownerQuestion];
  const isOpen = type === 0;

  const [isAnswered, setAnswered] = useState(false);
  useEffect(() => {
    // The stored keys are kept per chat partner, so the lookup repeats when either the partner or
    // the question changes.
    void TasteQuestionStorage.readTasteQuestionFromFile(targetUser.id).then((keys) => setAnswered(keys.includes(key)));
  }, [targetUser.id, key]);

  const choose = (answer: number) => {
    void sendTasteQuestionCardMsg(targetUser, model.answeredWith(answer));
    void TasteQuestionStorage.writeTasteQuestionToFile([key], targetUser.id);
    // Set without waiting for the message or the file, so that the answers are disabled from the
    // next drawing on and a second choice can't follow.
    setAnswered(true);
  };
  // Names the icons from the reader's side, the other's on the left and the own on the right. Only
  // the reader's gender is looked at: the other gets the opposite icon, and a reader who isn't
  // female counts as 'boy'.
  const [own, other] = me?.gender === Gender.female ? ['girl', 'boy'] : ['boy', 'girl'];
  return (
    <Card isMine={isMine}>
      <View style={[s.content, isOpen && isAnswered && s.answered]}>
        <Txt size={16} weight={600} color={colors.ink} style={s.question}>
          {text}
        </Txt>
        {answers.map((answer) => {
          // The list may have gaps, which are skipped.
          if (!answer) return null;
          // 0 stands for no choice yet, and until the reader has chosen, the other's choice must
          // not show. With mine 0 and theirs 2 no answer is marked; with mine 1 and theirs 2 both
          // are; with 2 and 2 one answer carries both icons.
          const isChosen = mine !== 0 && (answer.id === mine || answer.id === theirs);
          return (
            <View key={answer.id} style={s.row}>
              <Marker who={other} isShown={mine !== 0 && answer.id === theirs} />
              <Tap
                guard="own"
                role="button"
                disabled={isAsker || !isOpen || isAnswered}
                onPress={() => choose(answer.id)}
                style={[s.answer, isChosen && s.chosen]}
              >
                <Txt size={14} color={isChosen ? colors.accent : colors.muted} lines={2} style={s.words}>
                  {answer.text}
                </Txt>
              </Tap>
              <Marker who={own} isShown={answer.id === mine} />
            </View>
          );
        })}
        <Txt size={12} color={colors.faint} style={s.verdict}>
          {isOpen
            ? isAsker
              ? '对方做答后才能看到你的选择哦～'
              : '选择后，就能看到他的答案哦'
            : mine === theirs
              ? '不谋而合，多聊几句吧'
              : '观点不同也能相见恨晚，一起聊聊吧'}
        </Txt>
      </View>
    </Card>
  );
}

/** The icon of the one who has chosen an answer. */
const Marker = ({ who, isShown }: { who: string; isShown: boolean }) => (
  <View style={s.marker}>{isShown && <Img src={`images/taste_${who}.png`} width={20} height={20} />}</View>
);

const s = sheet({
  content: { paddingHorizontal: 10, paddingTop: 16, paddingBottom: 14, gap: 8 },
  answered: { opacity: 0.6 },
  question: { marginHorizontal: 6, marginBottom: 6, lineHeight: 22, textAlign: 'center' },
  row: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  marker: { width: 20, height: 20 },
  answer: {
    flex: 1,
    minHeight: 40,
    paddingHorizontal: 14,
    paddingVertical: 4,
    borderRadius: 20,
    borderWidth: 1,
    borderColor: colors.ground,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.ground,
  },
  chosen: { borderColor: colors.accentSoft, backgroundColor: colors.blush },
  words: { textAlign: 'center' },
  verdict: { marginTop: 4, textAlign: 'center' },
});
