/*
 * Shows an activity as a large picture with a close mark below it. Either tap closes the dialog
 * first and reports itself last, with the whole activity; the picture's tap opens the link in
 * between. Nothing is handed back to the caller.
 */
import { useRoute } from '#/base/navigation';
import { dealWithImage } from '#/base/picture_address';
import { screen, sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { CloseMark } from '#/components/close_mark';
import { trackCommonActivityAlertClick, trackCommonActivityAlertClose } from '#/control/track/track_personal';
import { showQuestion } from '#/utils/dialog_util';

interface Activity {
  imageUrl: string;
  jumpUri: string;
  openLink: (link: string) => void;
}

export const CommonActivityDialogUtils = {
  /** Announces an activity that the server tells of. Its picture has to be loaded before. */
  showCommonActivityDialog: (activity: Activity) =>
    void showQuestion(<CommonActivityAlertDialog activity={activity} />),
};

function CommonActivityAlertDialog({ activity }: { activity: Activity }) {
  const route = useRoute();
  const { imageUrl, jumpUri, openLink } = activity;
  const open = () => {
    // Closes before the link opens: a route that lies under another one isn't closed by this call,
    // so the dialog could stay behind the new page.
    route.close();
    // A link of blanks only opens nothing, yet the tap still counts as a click.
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
        <Img src={dealWithImage(imageUrl)} width={314} radius={16} fit="contain" style={s.picture} />
      </Tap>
      <Tap accessibilityLabel="关闭" onPress={close} style={s.close}>
        <CloseMark on="page" />
      </Tap>
    </>
  );
}

const s = { ...sheet({ close: { marginTop: 23 } }), picture: { maxHeight: screen.height * 0.7 } };
