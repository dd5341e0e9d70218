import { useState } from 'react';
import { showSheet } from '#/base/navigation';
import { Picker } from '#/base/views/picker';
import { type AgeRange, agesOf, agesSoughtBy } from '#/components/answers/ages';
import { agesWheels } from '#/components/answers/ask';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { ConditionSheet } from './condition_sheet';
import { SelectAgeAndAreaManager } from './select_age_and_area_manager';

interface AgesProps {
  title?: string;
  /** The condition that the opener shows; without it, the user's own. */
  initialText?: string;
  /** Takes the choice in place of all lists. */
  onChosen?: (ages: AgeRange) => void;
}

export const showAgeConditionSelect = (initialText?: string, onChosen?: AgesProps['onChosen'], title?: string) =>
  showSheet(<AgeConditionSelect initialText={initialText} onChosen={onChosen} title={title} />, { full: true });

/** The ages of the people whom lists show. */
function AgeConditionSelect({
  title = '征友年龄',
  initialText,
  onChosen = SelectAgeAndAreaManager.chooseAges,
}: AgesProps) {
  const [picker] = useState(() => {
    const me = Dadavav.instance.currentLogonUser ?? new UserInfo();
    const adapter = agesWheels(initialText ? agesOf(initialText) : agesSoughtBy(me));
    const onConfirm = () => onChosen(agesOf(String(adapter)));
    return new Picker({ adapter, hideHeader: true, columnPadding: 12, selectedTextStyle: BOLD, onConfirm });
  });
  return (
    <ConditionSheet title={title} onConfirm={() => picker.doCallBackConfirm()}>
      {picker.makePicker()}
    </ConditionSheet>
  );
}

const BOLD = { fontWeight: '600' } as const;
