import { StyleSheet, View } from 'react-native';
import { toastFailure } from '#/api/request';
import { countCharacters, firstCharacters } from '#/base/characters';
import { Controller, useModel } from '#/base/controller';
import { type Route, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Input } from '#/base/views/input';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { Act } from '#/control/act';
import { updateSelf } from '#/control/user/update_self';
import { Dadavav } from '#/model/dadavav';
import { LONGEST_NICK } from '#/model/profile';
import { UserChannel } from '#/plugins/user_channel/user_channel';
import { showToastWidget } from '#/utils/toast/toast_util';
import { SaveButton } from '../save_button';

/** Changes the nickname, and gives it to the page that opened this one. */
export default function EditNickPage() {
  const route = useRoute();
  const state = useModel(() => new EditNickState(route));
  return (
    <View style={s.page}>
      <CommonHeaderWidget
        title="修改昵称"
        action={<SaveButton act={state.saving} text="完成" onPress={state.submit} />}
      />
      <View style={s.row}>
        <Input
          autoFocus
          aria-label="昵称"
          size={18}
          value={state.nickText}
          onChangeText={state.type}
          limit={nickOf}
          onSubmitEditing={state.submit}
          style={s.input}
        />
        <Txt size={14} color={colors.faint}>
          {`${countCharacters(state.nickText)}/${LONGEST_NICK}`}
        </Txt>
      </View>
      <Txt size={12} color={colors.faint} style={s.hint}>
        {'*请输入中文，不包括@<>/等无效字符哦～'}
      </Txt>
    </View>
  );
}

const nickOf = (text: string) => firstCharacters(text.replaceAll(' ', ''), LONGEST_NICK);

class EditNickState extends Controller {
  nickText = '';
  readonly saving = this.own(new Act(() => this.#save()));

  constructor(readonly route: Route) {
    super();
  }

  readonly type = (text: string) => {
    this.nickText = text;
    this.update();
  };

  readonly submit = () => void this.saving.run();

  async #save() {
    const nick = nickOf(this.nickText);
    if (!nick) return showToastWidget('昵称不能为空');
    if (!(await UserChannel.checkIsChineseCharacter(nick))) return showToastWidget('请输入正确的昵称');
    const answer = await updateSelf({ nick });
    if (answer.errorCode !== 0) return toastFailure(answer);
    showToastWidget('修改成功');
    this.route.close(Dadavav.instance.currentLogonUser?.nick);
  }
}

const s = {
  ...sheet({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      height: 56,
      marginTop: 12,
      marginHorizontal: 16,
      paddingHorizontal: 16,
      borderRadius: 16,
      backgroundColor: colors.ground,
    },
    input: { flex: 1, height: 56 },
    hint: { marginTop: 12, marginHorizontal: 20 },
  }),
  ...StyleSheet.create({ page: { flex: 1, backgroundColor: colors.card } }),
};
