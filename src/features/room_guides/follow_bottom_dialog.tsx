import { View } from 'react-native';
import { friendAction } from '#/api/friend_action';
import { Controller, useModel } from '#/base/controller';
import { nav, type Route, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Panel } from '#/base/views/panel';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { Act } from '#/control/act';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { type ShownGuide, trackFollowGuide } from '#/control/track/track_guides';
import type { RoomController } from '#/features/room/room_controller';
import { Dadavav } from '#/model/dadavav';
import { Attributes, DeltaData } from '#/model/rich_text';
import { showModalBottomSheetWithAlpha } from '#/utils/dialog_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { getNameColor, heOrShe } from '#/utils/user_texts';
import { GuideFace } from './guide_face';

/** Milliseconds until an untouched sheet closes. */
const UNTOUCHED = 15_000;

interface PromptProps {
  room: RoomController;
  /** About the host. */
  guide: ShownGuide;
  text: string;
}

/** Asks a viewer to follow the host. */
export const showFollowBottomDialog = (room: RoomController, guide: ShownGuide, text: string) =>
  showModalBottomSheetWithAlpha(<FollowBottomDialog room={room} guide={guide} text={text} />, {
    full: true,
    draggable: false,
  });

class FollowPrompt extends Controller {
  isFollowed = false;
  readonly toggle = this.own(new Act(() => (this.isFollowed ? this.#unfollow() : this.#follow())));
  /** A touch keeps the sheet from closing by itself. */
  keep = () => {};

  constructor(
    readonly room: RoomController,
    readonly guide: ShownGuide,
    readonly route: Route,
  ) {
    super();
  }

  override onInit() {
    this.keep = this.after(UNTOUCHED, () => nav.remove(this.route));
  }

  async #follow() {
    const { guide, room } = this;
    trackFollowGuide.follow(guide);
    if (!(await friendAction.doPostFollowWithUserId(guide.user.id))) return;
    showToastWidget('关注成功');
    if (!this.route.isOpen) return;
    this.#set(true);
    void tellRoom(room, guide.user.nick);
    this.route.close();
  }

  async #unfollow() {
    if (!(await friendAction.doPostCancleFollowWithUserId(this.guide.user.id))) return;
    showToastWidget('取消关注成功');
    this.#set(false);
  }

  #set(isFollowed: boolean) {
    this.isFollowed = isFollowed;
    this.update();
  }
}

// biome-ignore-start lint/plugin: other apps draw the message in these colours
const [VIEWER, WORDS, HOST] = ['#8FC1FF', '#A1FFFA', '#FFB8C2'];
const look = { type: 'text', fontSize: 15, fontWeight: 500 };
// biome-ignore-end lint/plugin: other apps draw the message in these colours

function tellRoom(room: RoomController, host: string) {
  const me = Dadavav.instance.currentLogonUser;
  const span = (insert: string, fontColor?: string) =>
    new DeltaData({ insert, attributes: new Attributes({ ...look, fontColor }) }).toJson();
  const data = [span(me?.nick ?? '', VIEWER), span(' 关注了 ', WORDS), span(host, HOST)];
  return room.sending.tellAll(Kind.roomRichMessage, { data });
}

function FollowBottomDialog({ room, guide, text }: PromptProps) {
  const route = useRoute();
  const prompt = useModel(() => new FollowPrompt(room, guide, route));
  const { user } = guide;
  const who = heOrShe(user);
  return (
    <View
      style={s.whole}
      onStartShouldSetResponderCapture={() => {
        prompt.keep();
        return false;
      }}
    >
      <Panel foot={20} style={s.panel}>
        <Txt size={18} weight={600} color={getNameColor(user)} lines={1}>
          {user.nick}
        </Txt>
        <Txt size={14} color={colors.muted} style={s.text}>
          {text}
        </Txt>
        <JhButton
          guard
          text={prompt.isFollowed ? '已关注' : `关注${who}`}
          kind={prompt.isFollowed ? 'quiet' : 'main'}
          act={prompt.toggle}
          width={260}
          onPressed={() => void prompt.toggle.run()}
        />
      </Panel>
      <View style={s.face}>
        <GuideFace user={user} size={72} onTap={() => trackFollowGuide.head(guide)} />
      </View>
    </View>
  );
}

const s = sheet({
  whole: { paddingTop: 38 },
  panel: { paddingTop: 52, paddingHorizontal: 32, alignItems: 'center' },
  text: { marginTop: 6, marginBottom: 20, textAlign: 'center' },
  face: { position: 'absolute', top: 0, alignSelf: 'center' },
});
