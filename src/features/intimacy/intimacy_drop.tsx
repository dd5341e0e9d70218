/*
 * Opens a sheet from the top with a row for each intimacy level, measured against what the chat's
 * badge shows. It starts at half height; the arrow at its foot first extends it to the full screen
 * and then closes it. Closing goes out as an event, since the content holds no handle of its
 * sheet.
 */
import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { emiter } from '#/base/events';
import { screen, sheet, w } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { TopSheet } from '#/components/dialog/top_sheet';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { trackIntimateTipsClick } from '#/control/track/track_social';
import type { ChatIntimacy } from './chat_intimacy';
import { IntimacyLevelItem } from './intimacy_level_item';
import { IntimacyRuleWidget } from './intimacy_rules';

/** All levels, and how far the two of a chat have come. */
export const showIntimacyDrop = (intimacy: ChatIntimacy) =>
  TopSheet.show(<IntimacyDropWidget intimacy={intimacy} />, {
    backgroundColor: 'transparent',
    useSafeArea: false,
    showPopup: false,
    showDragWrap: false,
  });

const close = () => emiter.emit('reward_pop_sheet');

/**
 * The rows use `shown`, as the badge does, so during the animation of a new level they too stay at
 * the old one. The pressable that closes the sheet comes first and fills the page, so the panel
 * lies above it and only touches outside the panel reach it.
 */
function IntimacyDropWidget({ intimacy }: { intimacy: ChatIntimacy }) {
  useRedraw(intimacy);
  const { shown } = intimacy;
  // Taken once when the sheet opens, so a list that replaces it in the config meanwhile doesn't
  // change the rows.
  const [levels] = useState(DorvZTConfigManager.instance.intimacyLevelList);
  // Goes from false to true only: once full, the next press of the arrow closes the sheet instead
  // of halving it.
  const [isFull, setFull] = useState(false);
  return (
    <View style={s.page}>
      <Pressable aria-label="收起亲密值" onPress={close} style={StyleSheet.absoluteFill} />
      <Gradient
        role="dialog"
        aria-label="亲密值"
        direction="down"
        colors={gradients.sky}
        style={[s.panel, isFull ? s.full : s.half]}
      >
        <View style={s.head}>
          <Txt size={18} weight={600} color={colors.ink}>
            亲密值
          </Txt>
          <Tap guard role="button" aria-label="亲密值规则" onPress={showRules} style={s.question}>
            <Img src="images/personal_question.png" width={20} height={20} style={s.clear} />
          </Tap>
        </View>
        <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={s.levels}>
          {levels.map((level) => (
            <IntimacyLevelItem key={level.level} level={level} info={shown} />
          ))}
        </ScrollView>
        <Gradient direction="down" colors={[`${colors.ground}00`, colors.ground, colors.ground]} style={s.foot}>
          <Tap
            role="button"
            aria-label={isFull ? '收起' : '展开'}
            onPress={() => (isFull ? close() : setFull(true))}
            style={s.arrow}
          >
            <Img src="images/intimacy_btn.png" width={46} height={18} style={[s.clear, isFull && s.up]} />
          </Tap>
        </Gradient>
      </Gradient>
    </View>
  );
}

function showRules() {
  void showConfirmDialog(
    { title: '亲密值', content: <IntimacyRuleWidget />, singleButton: true },
    { dismissible: true },
  );
  // The dialog isn't awaited, so the click is tracked when the rules open, not when they are
  // closed.
  trackIntimateTipsClick();
}

/**
 * The foot lies over the end of the list and is 58 high; the list's bottom padding of 74 lets the
 * last row scroll clear of it with 16 to spare. The foot's gradient appends "00" to
 * `colors.ground` for full transparency, so that colour must stay a six-digit hex value. The
 * second group holds sizes taken from the screen or already passed through `w`; `half` adds the
 * top inset because the panel starts at the screen's upper edge and pads by that much.
 */
const s = {
  ...sheet({
    clear: { backgroundColor: 'transparent' },
    head: { height: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
    /** As wide as a finger, with the title still in the middle. */
    question: { width: 44, height: 44, marginRight: -44, alignItems: 'center', justifyContent: 'center' },
    levels: { paddingBottom: 74 },
    foot: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 58, alignItems: 'center' },
    arrow: { width: 86, height: 58, alignItems: 'center', justifyContent: 'center' },
    up: { transform: [{ rotate: '180deg' }] },
  }),
  ...StyleSheet.create({
    page: { width: screen.width, height: screen.height },
    panel: { width: screen.width, paddingTop: screen.top, overflow: 'hidden', backgroundColor: colors.ground },
    half: { height: w(406) + screen.top, borderBottomLeftRadius: w(20), borderBottomRightRadius: w(20) },
    full: { height: screen.height, paddingBottom: screen.bottom },
  }),
};
