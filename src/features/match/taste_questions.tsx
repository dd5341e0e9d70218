import { useRef } from 'react';
import { Animated } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { matchAction } from '#/api/match_action';
import { toastFailure } from '#/api/request';
import { Controller, useModel, useRedraw } from '#/base/controller';
import { glide } from '#/base/motion';
import { type Route, showSheet } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { NoData } from '#/base/views/no_data';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { Act } from '#/control/act';
import type { ChatController } from '#/features/chat/chat_controller';
import { sendTasteQuestionCardMsg } from '#/features/chat/send_cards';
import { Dadavav } from '#/model/dadavav';
import { TasteQuestionCardModel } from '#/model/taste_question';
import { getSendQuestionIdsByUserId } from '#/utils/prefs/match';
import { readEach } from '#/utils/read_each';
import { OptionSheet } from './option_sheet';
import { introducerUploadAvatar } from './portrait_rule';

export const showTasteQuestions = (chat: ChatController) =>
  void showSheet((route) => <TasteQuestionSelectWrap chat={chat} route={route} />, { full: true });

interface SheetProps {
  chat: ChatController;
  route: Route;
}

/** A question that the user sends to the match, with an own answer. */
class TasteQuestionSelect extends Controller {
  currentQuestion?: TasteQuestionCardModel;
  isLoading = false;
  readonly sending = this.own(new Act((answer: number) => this.#send(answer), { to: (answer) => answer }));

  constructor(readonly props: SheetProps) {
    super();
  }

  override onInit() {
    void this.load();
  }

  /** Picks one at random that this match hasn't been sent yet. */
  async load() {
    if (this.isLoading) return;
    this.isLoading = true;
    const { chat, route } = this.props;
    const answer = await this.whileOpen(matchAction.doGetMatchQuestions());
    if (!answer) return;
    this.isLoading = false;
    const all = readEach(
      answer.read(({ list }) => list),
      TasteQuestionCardModel,
    );
    if (!all.length) {
      toastFailure(answer);
      return route.close();
    }
    const asked = getSendQuestionIdsByUserId(chat.user?.id);
    const left = all.filter(({ id }) => !asked.includes(id));
    this.currentQuestion = left[Math.floor(Math.random() * left.length)] ?? this.currentQuestion;
    this.update();
  }

  async #send(ownerQuestion: number) {
    const { chat, route } = this.props;
    if (!chat.user || !this.currentQuestion || introducerUploadAvatar(chat)) return;
    const question = new TasteQuestionCardModel({
      ...this.currentQuestion,
      ownerQuestion,
      sendTime: Dadavav.instance.getServerTimestampInSeconds(),
      creatorId: Dadavav.instance.currentLogonUser?.id ?? 0,
    });
    await sendTasteQuestionCardMsg(chat.user, question);
    route.close();
  }
}

function TasteQuestionSelectWrap(props: SheetProps) {
  const select = useModel(() => new TasteQuestionSelect(props));
  useRedraw(select);
  const { currentQuestion: question, isLoading, sending } = select;
  return (
    <OptionSheet
      title="趣味问答"
      corner={question && <Another onPress={() => void select.load()} />}
      question={question?.text}
      options={question?.answers.flatMap((answer) => (answer ? { key: answer.id, text: answer.text } : [])) ?? []}
      act={sending}
      onChoose={(answer) => void sending.run(answer)}
      note={'一起答题，加快解锁\n对方做答后才能看到你的选择哦～'}
      empty={!isLoading && <NoData text="暂无更多问题" hint="去给他/她打个招呼吧～" top={10} />}
    />
  );
}

function Another({ onPress }: { onPress: () => void }) {
  const turn = useRef(new Animated.Value(0)).current;
  const change = () => {
    maidianApi.upload('anonymous_private_message_question_random_change_click', 'click');
    turn.setValue(0);
    glide(turn, { to: 1, ms: 300 });
    onPress();
  };
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '360deg'] });
  return (
    <Tap role="button" onPress={change} style={s.another}>
      <Animated.View style={{ transform: [{ rotate }] }}>
        <Icon name="arrow-clockwise-bold" size={16} color={colors.accent} />
      </Animated.View>
      <Txt size={14} color={colors.accent}>
        换一题
      </Txt>
    </Tap>
  );
}

const s = sheet({ another: { height: 44, flexDirection: 'row', alignItems: 'center', gap: 5, paddingLeft: 16 } });
