import { useState } from 'react';
import { nav } from '#/base/navigation';
import { page } from '#/base/navigator/lazy_page';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import '#/features/start/connections';
import { labs } from './labs';
import { Ways } from './ways';

/** The lab page of the name; without one, the list of them all. */
export default function LabPage({ name }: { name: string }) {
  const load = Object.hasOwn(labs, name) ? labs[name] : undefined;
  const [lab] = useState(() => load && page(load).view());
  return lab ?? <LabList />;
}

const LabList = () => (
  <Ways ways={Object.fromEntries(Object.keys(labs).map((name) => [name, () => nav.push('/lab', { name })]))}>
    <Txt size={24} weight={600} color={colors.ink}>
      试验场
    </Txt>
  </Ways>
);
