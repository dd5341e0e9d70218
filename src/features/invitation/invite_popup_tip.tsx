import { useEffect, useState } from 'react';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import {
  getIsUserShieldModalSelect,
  getUserShieldModalDuration,
  setLastUserChangeShieldModalSelect,
} from '#/utils/prefs/login';

/** A tick against further invitations for a while. It takes effect when the card is closed. */
export function InvitePopupTip() {
  const [isTicked, setIsTicked] = useState(getIsUserShieldModalSelect);
  // A tick left over from an earlier card doesn't count on this one.
  useEffect(() => void setLastUserChangeShieldModalSelect(getIsUserShieldModalSelect()), []);
  const minutes = getUserShieldModalDuration();
  if (minutes <= 0) return null;
  const time = minutes < 60 ? `${minutes}分钟` : `${Math.trunc(minutes / 60)}小时`;
  const toggle = () => {
    setLastUserChangeShieldModalSelect(!isTicked);
    setIsTicked(!isTicked);
  };
  return (
    <Tap role="checkbox" aria-checked={isTicked} onPress={toggle} style={s.row}>
      <Img src={`images/shield_modal_${isTicked ? 'select' : 'normal'}.png`} width={12} height={12} />
      <Txt size={12} color={colors.faint}>
        {time}内不再收到邀请弹窗
      </Txt>
    </Tap>
  );
}

const s = sheet({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 4, marginTop: 18 },
});
