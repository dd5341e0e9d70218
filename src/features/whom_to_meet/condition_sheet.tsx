import type { ReactNode } from 'react';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { Panel } from '#/base/views/panel';
import { JhButton } from '#/components/jh_button';
import { SheetHead } from '#/components/sheet_head';

interface ConditionSheetProps {
  title: string;
  /** Closes the sheet too. */
  onConfirm: () => void;
  children: ReactNode;
}

/** The sheet in which the user chooses a condition for a partner. */
export function ConditionSheet({ title, onConfirm, children }: ConditionSheetProps) {
  const route = useRoute();
  const confirm = () => {
    onConfirm();
    route.close();
  };
  return (
    <Panel foot={16}>
      <SheetHead title={title} onClose={() => route.close()} />
      {children}
      <JhButton text="确认" guard="own" onPressed={confirm} width={260} style={s.confirm} />
    </Panel>
  );
}

const s = sheet({
  confirm: { marginTop: 14, alignSelf: 'center' },
});
