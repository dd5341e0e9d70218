import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import type { UserInfo } from '#/model/user';
import { getUserBasicInfoText } from '#/utils/user_texts';
import { InvitePopupTip } from './invite_popup_tip';
import { PortraitPopup, RelationshipTag } from './popup';

interface SocialAlertProps {
  activeUser: UserInfo;
  title: string;
  /** Address of a picture that says what the friend is to the user. */
  tag?: string;
  onConfirm: () => void;
  onRefuse: () => void;
}

/** Tells that a friend is live, and offers to watch. */
export function SocialAlertPopupWidget({ activeUser, title, tag, onConfirm, onRefuse }: SocialAlertProps) {
  return (
    <PortraitPopup portrait={activeUser.portrait}>
      <View style={s.line}>
        <Txt size={16} weight={600} color={colors.ink} lines={1} style={s.nick}>
          {activeUser.nick}
        </Txt>
        <RelationshipTag url={tag} height={14.5} />
      </View>
      <Txt size={12} color={colors.faint} style={s.info}>
        {getUserBasicInfoText(activeUser)}
      </Txt>
      <Txt size={20} weight={700} color={colors.ink} style={s.title}>
        {title}
      </Txt>
      <View style={s.buttons}>
        <JhButton text="现在没空" kind="quiet" size="medium" width={124} onPressed={onRefuse} />
        <JhButton text="去围观" size="medium" width={124} onPressed={onConfirm} />
      </View>
      <InvitePopupTip />
    </PortraitPopup>
  );
}

const s = sheet({
  line: { flexDirection: 'row', alignItems: 'center', gap: 3, maxWidth: '100%' },
  nick: { flexShrink: 1 },
  info: { marginTop: 4 },
  title: { marginTop: 18, marginBottom: 24, textAlign: 'center' },
  buttons: { flexDirection: 'row', gap: 10 },
});
