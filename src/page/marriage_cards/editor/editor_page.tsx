/*
 * Draws the card editor as a header with a progress row, a pager with one page for each step, and
 * the buttons at the foot. CardEditor holds the answers, the step index and the publishing; the
 * page renders them and passes taps back. A change of stepIndex redraws the segments and the
 * count, and an effect slides the pager after it. The pager is locked so that a swipe can't move
 * it away from that index.
 */
import { useEffect, useRef } from 'react';
import { Animated, Keyboard, StyleSheet, View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { nativeDriver, settling } from '#/base/motion';
import { useBack, useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { BesideFields } from '#/base/views/beside_fields';
import { FormScroll } from '#/base/views/form_scroll';
import { Icon } from '#/base/views/icon';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Pages, type PagesHandle } from '#/base/views/pages';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { UserIconWidget } from '#/features/avatar/user_icon';
import { getNameColor } from '#/utils/user_texts';
import { CardEditor } from './editor_state';
import { StepSection } from './step_sections';
import type { CardStep } from './steps';

interface EditorProps {
  openedFromMyCard: boolean;
  updateSlideCount: boolean;
}

/** Where the user makes or changes a marriage card. */
export default function BlindDateEditPage({ openedFromMyCard, updateSlideCount }: EditorProps) {
  const route = useRoute();
  // The route goes to the editor so that it can later remove this very page.
  const editor = useModel(() => new CardEditor(route, openedFromMyCard, updateSlideCount));
  // The photos are kept in an object of their own, and their number decides whether the photo step
  // is complete, so the page has to redraw for them too.
  useRedraw(editor.choice);
  const pages = useRef<PagesHandle>(null);
  const { stepIndex } = editor;
  // Also runs after the first render, with index 0. The keyboard is dismissed because the field it
  // was opened for belongs to the step being left.
  useEffect(() => {
    Keyboard.dismiss();
    pages.current?.slideTo(stepIndex);
  }, [stepIndex]);
  // trackQuit comes first because it reports stepIndex, which previous then lowers. At index 0
  // previous does nothing, so going back doesn't close the page; the close button does that
  // through leave.
  useBack(() => {
    editor.trackQuit();
    editor.previous();
    return true;
  });
  // Steps are keyed by their subtitle, so no two may have the same one. With stepIndex 1 of 4
  // steps, the first two segments are filled and the count reads 2/4.
  return (
    <View style={s.page}>
      <View style={s.header}>
        <Tap guard role="button" aria-label="关闭" onPress={editor.leave} style={s.close}>
          <Icon name="x-bold" size={20} color={colors.ink} />
        </Tap>
        <View style={s.bar}>
          {editor.steps.map((step, i) => (
            <Segment key={step.subtitle} isFilled={i <= stepIndex} />
          ))}
        </View>
        <Txt size={14} color={colors.faint} style={s.count}>
          {stepIndex + 1}/{editor.steps.length}
        </Txt>
      </View>
      <Pages ref={pages} locked style={s.pages}>
        {editor.steps.map((step) => (
          <Step key={step.subtitle} editor={editor} step={step} />
        ))}
      </Pages>
      <Buttons editor={editor} />
    </View>
  );
}

/** Wider than any segment gets. */
const SEGMENT = 60;

/**
 * The fill is a strip of fixed width that slides inside a clipping box, because the native driver
 * can animate a transform but not a width.
 */
function Segment({ isFilled }: { isFilled: boolean }) {
  // Starts at its final value, so a segment that is filled from the outset doesn't slide in. The
  // ref keeps the same value across renders.
  const filling = useRef(new Animated.Value(isFilled ? 1 : 0)).current;
  useEffect(() => {
    const move = { toValue: isFilled ? 1 : 0, duration: 300, easing: settling, useNativeDriver: nativeDriver };
    Animated.timing(filling, move).start();
  }, [isFilled, filling]);
  // At 0 the 60 wide strip is moved 62 to the left, wholly out of the box; at 1 it is in place.
  const translateX = filling.interpolate({ inputRange: [0, 1], outputRange: [-w(SEGMENT + 2), 0] });
  return (
    <View style={s.segment}>
      <Animated.View style={[s.filled, { transform: [{ translateX }] }]} />
    </View>
  );
}

function Step({ editor, step }: { editor: CardEditor; step: CardStep }) {
  const { userCopy } = editor;
  // Not every kind of step has a warning, hence the `in` check; an empty one is skipped so that no
  // lone space is drawn.
  return (
    <FormScroll showsVerticalScrollIndicator={false} contentContainerStyle={s.content}>
      <BesideFields>
        <View style={s.head}>
          <UserIconWidget type="userRoleTypeBlindMessageEdit" user={userCopy} />
          <View style={s.titles}>
            <Txt size={20} weight={600} color={getNameColor(userCopy)}>
              {step.title}
            </Txt>
            <Txt size={14} color={colors.faint}>
              填写真实信息，匹配度更高哦～
            </Txt>
          </View>
        </View>
        <Txt size={16} weight={600} color={colors.ink} style={s.subtitle}>
          {step.subtitle}
          {'warning' in step && !!step.warning && (
            <Txt size={12} weight={400} color={colors.danger}>
              {` ${step.warning}`}
            </Txt>
          )}
        </Txt>
        <StepSection editor={editor} step={step} />
      </BesideFields>
    </FormScroll>
  );
}

/**
 * The larger of the two wins: with w(16) at 16, a bottom inset of 34 gives 34 and none gives 16.
 * It is worked out once, when the module loads.
 */
const FOOT = Math.max(screen.bottom, w(16));

/**
 * Tapping the last step's button also calls editor.next, which publishes there. While the step is
 * incomplete the button gets no handler at all.
 */
function Buttons({ editor }: { editor: CardEditor }) {
  // A height of 0 means no keyboard and falls back to FOOT. Otherwise the padding lifts the
  // buttons 8 above the keyboard.
  const keyboard = useKeyboardHeight();
  return (
    <View style={[s.buttons, { paddingBottom: keyboard ? keyboard + w(8) : FOOT }]}>
      {editor.stepIndex > 0 && <JhButton guard text="上一步" kind="quiet" width={110} onPressed={editor.previous} />}
      <JhButton
        guard
        text={editor.isLast ? '发布' : '下一步'}
        act={editor.isLast ? editor.publishing : undefined}
        onPressed={editor.nextEnabled ? editor.next : undefined}
        style={s.next}
      />
    </View>
  );
}

/**
 * screen.top is a real size that doesn't go through w, like screen.bottom in FOOT, so the page's
 * style is made with StyleSheet.create instead of sheet.
 */
const s = {
  ...sheet({
    header: { height: 52, flexDirection: 'row', alignItems: 'center' },
    close: { width: 48, height: 44, alignItems: 'center', justifyContent: 'center' },
    bar: { flex: 1, flexDirection: 'row', gap: 4 },
    segment: { flex: 1, height: 6, borderRadius: 3, overflow: 'hidden', backgroundColor: colors.blush },
    filled: { width: SEGMENT, height: 6, borderRadius: 3, backgroundColor: colors.accent },
    count: { width: 48, textAlign: 'center', fontVariant: ['tabular-nums'] },
    content: { paddingBottom: 60 },
    head: { flexDirection: 'row', alignItems: 'center', gap: 12, marginTop: 16, marginHorizontal: 16 },
    titles: { flex: 1, gap: 4 },
    subtitle: { marginTop: 28, marginHorizontal: 16 },
    buttons: { flexDirection: 'row', gap: 12, paddingHorizontal: 16, paddingTop: 10 },
    next: { flex: 1 },
  }),
  ...StyleSheet.create({
    page: { flex: 1, paddingTop: screen.top, backgroundColor: colors.ground },
    pages: { flex: 1 },
  }),
};
