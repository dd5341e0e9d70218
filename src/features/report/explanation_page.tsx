import { ScrollView, View } from 'react-native';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';

/** The rules for reports. */
export default function ReportExplanationPage() {
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="举报须知" />
      <ScrollView contentContainerStyle={{ paddingBottom: screen.bottom + w(20) }}>
        <View style={s.panel}>
          <Txt size={14} color={colors.muted} style={s.text}>
            {NOTICE}
          </Txt>
        </View>
      </ScrollView>
    </View>
  );
}

const NOTICE = `1、请您本着诚信原则举报，确保举报出于您本人的真实意愿；
2、您需对举报内容的真实性负责。捏造事实、伪造证据或诬告陷害他人的，将被严肃处理，并可能承担法律责任；
3、请客观反映事实，如实提供被举报人的相关情况；
4、同城暖柚作为中立的服务提供者，将依据相关法律法规，及时、独立地处理您的举报；
5、同城暖柚会采取合理措施保护您的个人信息。除法律法规另有规定外，未经您的同意，不会向任何第三方披露；
6、请勿重复举报、恶意举报，或以其他方式扰乱平台秩序。`;

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  panel: { marginVertical: 12, marginHorizontal: 16, padding: 16, borderRadius: 16, backgroundColor: colors.card },
  text: { lineHeight: 25 },
});
