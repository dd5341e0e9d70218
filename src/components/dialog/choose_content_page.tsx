/*
 * Shows two sheets that let the user pick one text from a list. Each row closes its sheet with its
 * own text, which settles the promise the caller waits for. Every other button closes it without a
 * value, so undefined means that nothing new was picked.
 */
import { View } from 'react-native';
import { showSheet, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { SheetHead } from '#/components/sheet_head';

/** Offers a short list of texts in a sheet, and gives the chosen one. */
export const showChooseContentPage = (items: readonly string[]) =>
  showSheet<string>(<ChooseContentPage items={items} />, { full: true });

/**
 * The texts serve as keys and as results, so they must differ from one another. An empty list
 * leaves just the row that cancels.
 */
function ChooseContentPage({ items }: { items: readonly string[] }) {
  const route = useRoute();
  return (
    <Panel foot={8}>
      <View style={s.strip} />
      {items.map((item) => (
        <Choice key={item} text={item} onPress={() => route.close(item)} />
      ))}
      <View style={s.gap} />
      <Choice text="取消" onPress={() => route.close()} />
      <View style={s.foot} />
    </Panel>
  );
}

/**
 * The caller keeps the present choice: the sheet doesn't hand `selected` back, so on undefined the
 * old value has to stand.
 */
interface NewChooseContentProps {
  title: string;
  items: readonly string[];
  /** The one chosen before. */
  selected?: string;
}

/** The same with a title and the present choice marked. "确定" closes the sheet without a new one. */
export const showNewChooseContentPage = (props: NewChooseContentProps) =>
  showSheet<string>(<NewChooseContentPage {...props} />, { full: true });

/**
 * A tap on a row decides at once and closes the sheet; the button below has no pending choice to
 * confirm. The mark is found by exact comparison, so a `selected` that isn't among the items marks
 * none.
 */
function NewChooseContentPage({ title, items, selected }: NewChooseContentProps) {
  const route = useRoute();
  return (
    <Panel foot={8}>
      <SheetHead title={title} />
      <View style={s.choices}>
        {items.map((item) => (
          <Choice key={item} text={item} chosen={item === selected} onPress={() => route.close(item)} />
        ))}
      </View>
      <JhButton text="确定" onPressed={() => route.close()} width={260} style={s.confirm} />
      <View style={s.foot} />
    </Panel>
  );
}

/**
 * Also draws the row that cancels, which passes no `chosen` and so gets the plain ink colour.
 */
function Choice({ text, chosen, onPress }: { text: string; chosen?: boolean; onPress: () => void }) {
  return (
    <Tap role="button" onPress={onPress} style={s.choice}>
      <Txt size={18} color={chosen ? colors.accent : colors.ink}>
        {text}
      </Txt>
    </Tap>
  );
}

const s = sheet({
  strip: { height: 10 },
  choice: {
    height: 57,
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: 0.5,
    borderColor: colors.white,
  },
  gap: { height: 10, backgroundColor: colors.ground },
  foot: { height: 3 },
  choices: { marginBottom: 20, borderTopWidth: 0.5, borderColor: colors.white },
  confirm: { alignSelf: 'center' },
});
