/*
 * Fills three slots of the chat screen for matches: a card at the beginning, a button before the
 * input and greetings above it. Each slot checks isMatch first and otherwise yields false, which
 * React draws as nothing. The button and the greetings are components of their own, so their hooks
 * run just while they are mounted, not in other kinds of chat.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { TipsWithAnimationWidget } from '#/components/tips_with_animation';
import type { ChatFeatureViews, ChatViewProps } from '#/features/chat/feature_views';
import { useHasWrittenFewerThan } from '#/features/chat/own_words';
import { getMatchAnswerTips, setMatchAnswerTips } from '#/utils/prefs/match';
import { MatchImSayHiWidget } from './greetings';
import { MatchInfoCard } from './match_info_card';
import { showTasteQuestions } from './taste_questions';

const isMatch = ({ chat: { about, isOfficial } }: ChatViewProps) => about.kind === 'match' && !isOfficial;

/** Milliseconds for which the button's hint shows. */
const TIP_STAYS = 2300;

function AnswerButton({ chat }: ChatViewProps) {
  // React calls the getter once, on mounting. Later changes of the preference don't reach this
  // state.
  const [isExplained, setExplained] = useState(getMatchAnswerTips);
  // The hint depends on the composer's text, which isn't React state here. Without this it would
  // stay over words being typed.
  useRedraw(chat.composer);
  // Tapping the button is what writes the preference. A hint that merely times out is hidden for
  // this mount and leaves the preference alone.
  const open = () => {
    maidianApi.upload('anonymous_private_message_question_click', 'click');
    setMatchAnswerTips();
    setExplained(false);
    chat.composer.input.current?.blur();
    showTasteQuestions(chat);
  };
  return (
    <Tap guard="own" role="button" aria-label="趣味问答" onPress={open} style={s.answer}>
      <Img src="images/match_answer_icon.png" width={30} height={30} style={s.clear} />
      {isExplained && !chat.composer.text && (
        <View style={s.tip}>
          <TipsWithAnimationWidget
            text="一起答题，加快解锁"
            displayTime={TIP_STAYS}
            callback={() => setExplained(false)}
            triangleDirection="left"
            showAnimate={false}
            fontSize={12}
            tipsColor={colors.violet}
          />
        </View>
      )}
    </Tap>
  );
}

/** From this many own messages on, no greetings are proposed. */
const ENOUGH = 2;

/**
 * With a limit of 2, the greetings show at 0 or 1 own messages and go at the second.
 */
const Greetings = ({ chat }: ChatViewProps) =>
  useHasWrittenFewerThan(chat, ENOUGH) && <MatchImSayHiWidget chat={chat} />;

export const matchViews = {
  beginning: (props) => isMatch(props) && props.chat.user && <MatchInfoCard user={props.chat.user} />,
  beforeInput: (props) => isMatch(props) && <AnswerButton {...props} />,
  aboveInput: (props) => isMatch(props) && <Greetings {...props} />,
} satisfies ChatFeatureViews;

/**
 * The tip starts at 46, which is the button's width of 40 and a gap of 6. Without pointerEvents
 * none it would catch taps meant for the input field.
 */
const s = sheet({
  answer: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center', zIndex: 1 },
  clear: { backgroundColor: 'transparent' },
  /** Lies over the empty input field, as the greetings stand above it. */
  tip: { position: 'absolute', left: 46, top: 4, alignItems: 'flex-start', width: 200, pointerEvents: 'none' },
});
