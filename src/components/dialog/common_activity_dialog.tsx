import { useRoute } from '#/base/navigation';
import { dealWithImage } from '#/base/picture_address';
import { screen, sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import {
  trackCommonActivityAlertClick,
  trackCommonActivityAlertClose,
  trackCommonActivityAlertOpen,
} from '#/control/track/track_personal';
import { Dadavav } from '#/model/dadavav';
import { fetchPicture } from '#/platform/picture';
import { showQuestion } from '#/utils/dialog_util';

interface Activity {
  imageUrl: string;
  jumpUri: string;
  openLink: (link: string) => void;
}

export const CommonActivityDialogUtils = {
  /** Announces an activity that the server tells of, once its picture is there. */
  async showCommonActivityDialog(activity: Activity) {
    trackCommonActivityAlertOpen(activity);
    const picture = dealWithImage(activity.imageUrl);
    const isThere = await fetchPicture(picture);
    if (isThere && Dadavav.instance.indexPageContext)
      void showQuestion(<CommonActivityAlertDialog picture={picture} activity={activity} />);
  },
};

function CommonActivityAlertDialog({ picture, activity }: { picture: string; activity: Activity }) {
  const route = useRoute();
  const { jumpUri, openLink } = activity;
  const open = () => {
    route.close();
    if (jumpUri.trim()) openLink(jumpUri);
    trackCommonActivityAlertClick(activity);
  };
  const close = () => {
    route.close();
    trackCommonActivityAlertClose(activity);
  };
  return (
    <>
      <Tap sinks onPress={open}>
        <Img src={picture} width={314} radius={16} fit="contain" style={s.picture} />
      </Tap>
      <Tap accessibilityLabel="关闭" onPress={close} style={s.close}>
        <Img src="images/webview_close.png" width={36} height={36} />
      </Tap>
    </>
  );
}

const s = { ...sheet({ close: { marginTop: 23 } }), picture: { maxHeight: screen.height * 0.7 } };
