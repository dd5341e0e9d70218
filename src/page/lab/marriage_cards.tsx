import { nav } from '#/base/navigation';
import { Dadavav } from '#/model/dadavav';
import IndexBlindDatePage from '#/page/marriage_cards/card_tab';
import { enterAsAsked } from './home';
import { Ways } from './ways';

/** Marriage cards over a home page. */
export default function MarriageCardsLab() {
  return (
    <Ways
      ways={{
        我的征婚卡: enterAsAsked(() => {
          const user = Dadavav.instance.currentLogonUser;
          if (user) void nav.push('/blind_date_my_card_b', { user });
        }),
        征婚卡的标签页: enterAsAsked(() => nav.pushView(<IndexBlindDatePage />)),
      }}
    />
  );
}
