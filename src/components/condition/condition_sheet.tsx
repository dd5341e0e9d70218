import type { ReactNode } from 'react';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';

interface ConditionSheetProps {
  title: string;
  /** Closes the sheet too. */
  onConfirm: () => void;
  children: ReactNode;
}

/** The sheet in which the user chooses one of his conditions for a partner. */
export function ConditionSheet({ title, onConfirm, children }: ConditionSheetProps) {
  const route = useRoute();
  const confirm = () => {
    onConfirm();
    route.close();
  };
  return (
    <Panel foot={16}>
      <Txt size={17} weight={600} color={colors.ink} style={s.title}>
        {title}
      </Txt>
      <Tap guard accessibilityLabel="关闭" onPress={() => route.close()} style={s.close}>
        <Img src="images/area_select_close.png" width={24} height={24} />
      </Tap>
      {children}
      <JhButton
        text="确认"
        guard="own"
        onPressed={confirm}
        color="#f43061"
        width={240}
        height={44}
        size={17}
        style={s.confirm}
      />
    </Panel>
  );
}

const s = sheet({
  title: { lineHeight: 56, textAlign: 'center' },
  close: { position: 'absolute', right: 6, top: 6, padding: 10 },
  confirm: { marginTop: 14, alignSelf: 'center' },
});
