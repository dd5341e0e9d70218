import { useState } from 'react';
import { showSheet, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { Panel } from '#/base/views/panel';
import { Picker } from '#/base/views/picker';
import { type PickerAdapter, StringPickerAdapter, StringPickerColumn } from '#/base/views/picker_adapters';
import { JhButton } from '#/components/jh_button';
import { SheetHead } from '#/components/sheet_head';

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
    () => new Picker({ adapter, hideHeader: true, resetFollowingColumns: isChained, selectedTextStyle: s.selected }),
  );
  return (
    <Panel foot={20}>
      <SheetHead title={title} onClose={() => route.close()} />
      {picker.makePicker()}
      <JhButton text="确认" onPressed={() => route.close(picker.getSelectedValues())} width={260} style={s.confirm} />
    </Panel>
  );
}

const s = sheet({
  selected: { fontWeight: 500 },
  confirm: { marginTop: 8, alignSelf: 'center' },
});
