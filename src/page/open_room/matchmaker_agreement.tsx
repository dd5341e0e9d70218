import { View } from 'react-native';
import { nav, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { WebPage } from '#/base/views/web_page';
import { JhButton } from '#/components/jh_button';
import { settings } from '#/config/settings';
import { HOME } from '#/features/room/room_pages';
import { ConfigUrlTool } from '#/model/config_url_tool';
import { showQuestion } from '#/utils/dialog_util';

/** Shows what matchmakers have to accept before they open a room. Closing it leads to the home page. */
export const showMatchmakerAgreement = () => showQuestion(<MatchmakerAgreement />, { dim: 0.2 });

function MatchmakerAgreement() {
  const dialog = useRoute();
  return (
    <View style={s.card}>
      <Txt size={18} weight={600} color={colors.ink} style={s.title}>
        红娘协议书
      </Txt>
      <View style={s.text}>
        <WebPage url={ConfigUrlTool.urlWithSid(`${settings.web.activities}/852`)} />
      </View>
      <JhButton text="同意并继续" onPressed={() => dialog.close()} width={260} style={s.agree} />
      <Tap role="button" aria-label="不同意" onPress={() => nav.popUntil(HOME)} style={s.leave}>
        <Img src="images/agreement_introduce.png" width={55} height={55} style={s.clear} />
      </Tap>
    </View>
  );
}

const s = sheet({
  card: {
    width: 320,
    height: 425,
    borderRadius: 16,
    overflow: 'hidden',
    alignItems: 'center',
    backgroundColor: colors.card,
  },
  title: { marginTop: 22, marginBottom: 14 },
  text: { alignSelf: 'stretch', flex: 1 },
  agree: { marginVertical: 15 },
  leave: { position: 'absolute', top: 0, right: 0 },
  clear: { backgroundColor: 'transparent' },
});
