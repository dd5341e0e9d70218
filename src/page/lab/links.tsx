import { useState } from 'react';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Input } from '#/base/views/input';
import { settings } from '#/config/settings';
import { router } from '#/features/links/router';
import { askedUser, enter } from './home';
import { Ways } from './ways';

const links: Record<string, string> = {
  网页和应用: `web_page?link=${encodeURIComponent(`${settings.web.service}/sandbox/web/bridge`)}&title=网页和应用`,
  充值: 'charge',
  钱包: 'wallet',
};

/** Links that wait for a login: the home page opens them. */
export default function LinksLab() {
  const [typed, setTyped] = useState('quelvar://com.tesmar.morva/');
  const follow = (uri: string) => {
    router.setOuterUri(uri);
    void enter(askedUser);
  };
  const ways = Object.fromEntries(
    Object.entries(links).map(([name, path]) => [name, () => follow(`quelvar://com.tesmar.morva/${path}`)]),
  );
  return (
    <Ways ways={ways}>
      <Input size={14} value={typed} onChangeText={setTyped} onSubmitEditing={() => follow(typed)} style={s.typed} />
    </Ways>
  );
}

const s = sheet({
  typed: {
    height: 52,
    paddingHorizontal: 18,
    borderRadius: 16,
    backgroundColor: colors.card,
    boxShadow: shadows.card,
  },
});
