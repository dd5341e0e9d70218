import { roomAction } from '#/api/room_action';
import { Logger } from '#/base/logger';
import { useRoute, whileHere } from '#/base/navigation';
import { bool, record, text } from '#/base/record';
import { screen, sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { CloseMark } from '#/components/close_mark';
import { followLink } from '#/features/links/follow';
import { showHouseNotice } from '#/features/start/supervisor_notice';
import { showQuestion } from '#/utils/dialog_util';

/** Why the platform's supervision has closed a broadcast, if it has. */
export interface Removal {
  kickOffBySysCtrl: boolean;
  kickOffTitle?: string;
  kickOffMsg?: string;
  /** A page with details. */
  kickOffJumpUri?: string;
  /** The end page shows the reason only with 0. */
  kickOffAlertStyle: number;
}

export function showRemoval({ kickOffBySysCtrl, kickOffAlertStyle, ...about }: Removal, as?: 'guest') {
  if (!kickOffBySysCtrl || kickOffAlertStyle !== 0) return;
  Logger.info('show supervisor operate alert dialog in live host stop');
  const { kickOffTitle: title, kickOffMsg: why = '', kickOffJumpUri: link = '' } = about;
  void showHouseNotice({ title, text: why, link, as }, { dismissible: true });
}

class News extends record({ isPopup: bool(false), img: text(''), url: text('') }) {}

/** Shows the picture that the server may have for hosts at the end of a broadcast. */
export async function showNews() {
  const answer = await whileHere(roomAction.getRoomCloseDialogShow());
  const news = answer?.read((data) => News.fromJson(data));
  if (news?.isPopup) void showQuestion(<NewsDialog news={news} />, { dim: 0.68 });
}

function NewsDialog({ news: { img, url } }: { news: News }) {
  const route = useRoute();
  return (
    <>
      <Tap sinks guard role="button" disabled={!url} onPress={() => followLink(url)}>
        <Img src={img} width={300} radius={16} fit="contain" style={s.picture} />
      </Tap>
      <Tap guard role="button" aria-label="关闭" onPress={() => route.close()} style={s.close}>
        <CloseMark on="page" />
      </Tap>
    </>
  );
}

const s = { ...sheet({ close: { marginTop: 24 } }), picture: { maxHeight: screen.height * 0.7 } };
