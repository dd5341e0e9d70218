import { lengthenNames, SYSTEMS, test } from './phone';

const SHARES = 2;
const shares = SYSTEMS.flatMap((system) => Array.from({ length: SHARES }, (_, share) => ({ system, share })));

test.concurrent.for(shares)(
  '$system: each page opens by its route, share $share',
  async ({ system, share }, { take, services, expect }) => {
    lengthenNames(services.world, '陈默');
    const phone = take(system, { lab: 'pages', as: '陈默' });
    expect(await phone.openPages(share, SHARES)).toEqual([]);
  },
);
