import { useState } from 'react';
import { View } from 'react-native';
import { showSheet, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Picker } from '#/base/views/picker';
import { type PickerAdapter, StringPickerAdapter, StringPickerColumn } from '#/base/views/picker_adapters';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';

interface Question {
  title: string;
  adapter: PickerAdapter;
  /** What the later wheels show belongs to the earlier ones. */
  isChained?: boolean;
}

/** Asks with wheels in a sheet. Gives the chosen rows, or nothing where it was closed without a choice. */
export const chooseAnswer = (question: Question) => showSheet<string[]>(<AnswerSheet {...question} />);

/** Asks for one of several texts. The wheel begins at `selected`. */
export async function chooseOne(title: string, texts: readonly string[], selected?: string) {
  const adapter = new StringPickerAdapter([new StringPickerColumn(texts, selected)]);
  return (await chooseAnswer({ title, adapter }))?.[0];
}

/** Asks for two of the same texts, as the ends of a range. */
export async function chooseTwo(title: string, texts: readonly string[], selected: readonly string[]) {
  const adapter = new StringPickerAdapter(selected.map((text) => new StringPickerColumn(texts, text)));
  return (await chooseAnswer({ title, adapter })) as [string, string] | undefined;
}

function AnswerSheet({ title, adapter, isChained }: Question) {
  const route = useRoute();
  const [picker] = useState(
    () =>
      new Picker({ adapter, hideHeader: true, resetFollowingColumns: isChained, selectedTextStyle: styles.selected }),
  );
  return (
    <Panel radius={20} foot={20}>
      <View style={styles.header}>
        <Txt size={16} weight={600} color={colors.ink}>
          {title}
        </Txt>
        <Tap role="button" aria-label="关闭" onPress={() => route.close()} style={styles.close}>
          <Img src="images/task_close.png" width={30} height={30} />
        </Tap>
      </View>
      {picker.makePicker()}
      <JhButton
        text="确认"
        onPressed={() => route.close(picker.getSelectedValues())}
        color={colors.accent}
        width={240}
        height={44}
        size={17}
        style={styles.confirm}
      />
    </Panel>
  );
}

const styles = sheet({
  header: { height: 60, alignItems: 'center', justifyContent: 'center' },
  close: { position: 'absolute', left: 5, top: 10, padding: 5 },
  selected: { fontWeight: 500 },
  confirm: { marginTop: 8, alignSelf: 'center' },
});
