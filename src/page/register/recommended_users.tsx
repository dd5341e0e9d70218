import { useEffect } from 'react';
import { View } from 'react-native';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { showQuickUploadAvatar } from '#/features/avatar/quick_upload_avatar';
import { FaceTile } from '#/features/new_users/face_tile';
import { SkipButton } from '#/features/new_users/skip_button';
import type { UserInfo } from '#/model/user';
import { getAge } from '#/utils/user_texts';
import { partner } from './answer_pickers';
import type { FillInfoController } from './fill_info_controller';

const MOST = 4;
/** Two rows fill the page between the title and the button. */
const TILE = { width: 158, height: Math.min(236, (screen.height - screen.top) / w(2) - 118) };

/** Blurred portraits of people who match the user's wishes. They are greeted once the user uploads a portrait. */
export function RecommendedUsers({ form }: { form: FillInfoController }) {
  useEffect(() => void form.recommend(), [form]);
  const upload = () => showQuickUploadAvatar({ title: '上传头像', fromPage: 'register' });
  return (
    <View style={s.step}>
      <SkipButton onPress={() => form.leave()} style={s.skip} />
      <Txt size={24} weight={600} color={colors.ink}>
        {partner(form)}们和你很般配
      </Txt>
      <View style={s.people}>
        {form.recommendUserList.slice(0, MOST).map((user) => (
          <BlurredUser key={user.id} user={user} />
        ))}
      </View>
      <JhButton text="上传头像" onPressed={() => void upload()} width={260} />
    </View>
  );
}

const BlurredUser = ({ user }: { user: UserInfo }) => (
  <FaceTile user={user} width={TILE.width} height={TILE.height} radius={16} shade={90} blur={8}>
    <View style={s.about}>
      <Txt size={16} weight={600} color={colors.white} lines={1}>
        {user.nick}
      </Txt>
      <Txt size={14} color={colors.pale} lines={1}>
        {getAge(user.age)} | {user.location}
      </Txt>
    </View>
  </FaceTile>
);

const s = sheet({
  step: { flexGrow: 1, alignItems: 'center', justifyContent: 'space-evenly', paddingTop: 36 },
  skip: { position: 'absolute', right: 16, top: 8 },
  people: {
    width: 2 * TILE.width + 10,
    minHeight: 2 * TILE.height + 10,
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: 10,
  },
  about: { padding: 12, gap: 2 },
});
