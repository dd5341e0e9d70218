import { View } from 'react-native';
import { emiter } from '#/base/events';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { ButtonRow, Card, CardHead } from '#/components/dialog/card';
import { TrackEventIdUploadAvatar } from '#/control/track/track_avatar';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { showQuestion } from '#/utils/dialog_util';
import { getDataToast, setDataToast } from '#/utils/prefs/profile';

/** Asks a new male user to complete the profile, until it was answered once. Returns whether the question was shown. */
export async function offerProfile(): Promise<boolean> {
  const me = Dadavav.instance.currentLogonUser;
  if (me?.gender !== Gender.male || me.msgComplete !== 0 || !getDataToast()) return false;
  TrackEventIdUploadAvatar.trackHeadMyPopSHow();
  const isWilling = await showQuestion<boolean>(<ProfilePrompt />);
  if (isWilling !== undefined) setDataToast(false);
  if (isWilling) emiter.emit('jump_to_edit');
  return true;
}

function ProfilePrompt() {
  const route = useRoute();
  const buttons = [
    { title: '以后再说', onPress: () => route.close(false) },
    { title: '去完善', onPress: () => route.close(true) },
  ];
  return (
    <Card buttons={<ButtonRow buttons={buttons} />}>
      <CardHead src="images/invite_upload_head.png" />
      <View style={s.words}>
        <Txt size={18} weight={600} color={colors.ink}>
          完善资料，让大家更了解你吧
        </Txt>
        <Txt size={14} color={colors.muted}>
          我们为你推荐最合适的人
        </Txt>
      </View>
    </Card>
  );
}

const s = sheet({
  words: { alignItems: 'center', gap: 10, paddingTop: 14, paddingBottom: 24, paddingHorizontal: 24 },
});
