/*
 * Lays out a titled panel with a scrolling list of tappable options, an optional question above
 * them and an optional note below. It keeps no state: the caller supplies the options, the
 * highlighted key and the running act, and learns of a tap through onChoose. Closing the sheet is
 * left to the caller too.
 */
import type { ReactNode } from 'react';
import { ScrollView } from 'react-native';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { type Acting, ActWords } from '#/components/act_words';
import { SheetHead } from '#/components/sheet_head';

/**
 * Acting contributes act, which is handed to ActWords together with the option's key, so that
 * progress can be tied to the option tapped.
 */
interface OptionSheetProps extends Acting {
  title: string;
  /** Beside the title. */
  corner?: ReactNode;
  question?: string;
  /**
   * Keys must be unique within the list: they identify the row for React, the choice for onChoose
   * and the target for ActWords.
   */
  options: readonly { key: number; text: string }[];
  /** The key of the highlighted option. */
  chosen?: number;
  onChoose: (key: number) => void;
  note?: string;
  /** Shown when there are no options. */
  empty: ReactNode;
}

/** A sheet of greetings or answers: a tap sends one. */
export function OptionSheet(props: OptionSheetProps) {
  // Without chosen no option is highlighted, as undefined equals no key. An empty question or note
  // leaves out its text altogether.
  const { title, corner, question, options, chosen, onChoose, note, empty, act } = props;
  return (
    <Panel foot={20} style={s.panel}>
      <SheetHead title={title} action={corner} />
      <ScrollView style={s.box} contentContainerStyle={s.content} bounces={false}>
        {!!question && (
          <Txt size={18} weight={600} color={colors.ink} style={s.question}>
            {question}
          </Txt>
        )}
        {options.map(({ key, text }) => (
          <Tap
            key={key}
            sinks
            role="button"
            onPress={() => onChoose(key)}
            style={[s.option, key === chosen && s.chosen]}
          >
            <ActWords act={act} to={key} color={colors.accent}>
              <Txt size={16} color={key === chosen ? colors.accent : colors.muted} lines={1}>
                {text}
              </Txt>
            </ActWords>
          </Tap>
        ))}
        {!options.length && empty}
      </ScrollView>
      {!!note && (
        <Txt size={12} color={colors.faint} style={s.note}>
          {note}
        </Txt>
      )}
    </Panel>
  );
}

/**
 * Options have a border in their own background colour, so highlighting one changes colours
 * without shifting its content. The box stands apart from sheet and applies w to its radius
 * itself. It doesn't grow, so a short list stays short, and from 56% of the screen height on it
 * scrolls: 448 on a height of 800.
 */
const s = {
  ...sheet({
    panel: { paddingHorizontal: 16, backgroundColor: colors.ground },
    content: { padding: 16, gap: 10 },
    question: { marginTop: 4, marginBottom: 10, lineHeight: 24, textAlign: 'center' },
    option: {
      height: 44,
      paddingHorizontal: 16,
      borderRadius: 22,
      borderWidth: 1,
      borderColor: colors.ground,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: colors.ground,
    },
    chosen: { borderColor: colors.accentSoft, backgroundColor: colors.blush },
    note: { marginTop: 14, lineHeight: 18, textAlign: 'center' },
  }),
  box: { flexGrow: 0, maxHeight: screen.height * 0.56, borderRadius: w(18), backgroundColor: colors.card },
};
