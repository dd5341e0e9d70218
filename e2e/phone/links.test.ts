import { SYSTEMS, test } from './phone';

test.concurrent.for(SYSTEMS)('%s: a link that starts the app waits for its user', async (system, { take }) => {
  const phone = take(system, { lab: 'home', as: '陈默', link: 'quelvar://com.tesmar.morva/wallet' });
  await phone.tap('陈默');
  await phone.see('钱包');
});
