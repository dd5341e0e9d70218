import { View } from 'react-native';
import { useRoute } from '#/base/navigation';
import { dealWithImage } from '#/base/picture_address';
import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { CloseCorner } from '#/components/close_corner';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { followLink } from '#/features/links/follow';
import { prompt } from '#/features/room/prompt';
import { Dadavav } from '#/model/dadavav';
import { fetchPicture } from '#/platform/picture';
import { showQuestion } from '#/utils/dialog_util';
import { registerUserShowTaskCenter, saveRegisterUserShowTaskCenter } from '#/utils/prefs/new_user';
import { daysSince } from '#/utils/time_util';

/** Leads a user who has registered within a day to the task centre, once. */
export async function showTaskCenterIntroduce() {
  const tasks = DorvZTConfigManager.instance.taskCenterTaskABModel;
  const { registerTime } = Dadavav.instance.currentLogonUser ?? {};
  if (!tasks?.onoff || !tasks.bgUrl || !registerTime || isProfitHidden()) return;
  if (daysSince(registerTime) > 0 || !registerUserShowTaskCenter()) return;
  const picture = dealWithImage(tasks.bgUrl);
  if (!(await fetchPicture(picture))) return;
  prompt(() => {
    saveRegisterUserShowTaskCenter();
    void showQuestion(<NewUserTaskCenterIntroduce picture={picture} link={tasks.jumpUri} />);
  });
}

/** The picture shows a button at its lower edge. */
function NewUserTaskCenterIntroduce({ picture, link }: { picture: string; link: string }) {
  const route = useRoute();
  const open = () => route.close() && followLink(link);
  return (
    <View>
      <Img src={picture} width={330.5} height={371} fit="contain" style={s.clear} />
      <Tap guard role="button" aria-label="去看看" onPress={open} style={s.button} />
      <CloseCorner />
    </View>
  );
}

const s = sheet({
  clear: { backgroundColor: 'transparent' },
  button: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 100 },
});
