import { View } from 'react-native';
import { blindAction } from '#/api/blind_action';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { jumpUtil } from '#/components/open_person';
import { RowsView } from '#/components/rows_view';
import { PagedRows } from '#/control/paged_rows';
import { PersonRow } from '#/features/avatar/person_row';
import { SocialHeadWidget } from '#/features/conversations/social_head';
import { CardAdmirer } from '#/model/listed_users';
import { readEach } from '#/utils/read_each';
import { userInfoTitle } from '#/utils/user_texts';

class CardAdmirers extends PagedRows<CardAdmirer> {
  protected override async load(offset = 0) {
    const answer = await blindAction.getBlindSlideBelikedList(offset);
    const page = answer?.read(({ list, next_offset, has_more }) => ({
      items: readEach(list, CardAdmirer),
      next: has_more === true ? Number(next_offset) || 0 : undefined,
    }));
    return page ?? answer ?? { errorCode: -1 };
  }
}

/** People who like the user's marriage card. */
export default function BlindLikedMeWidget() {
  const list = useModel(() => new CardAdmirers());
  return (
    <View style={s.page}>
      <SocialHeadWidget title="喜欢我的人" fromPage="" />
      <RowsView
        list={list}
        nobody="暂时没有收到喜欢"
        picture="images/like_me_place_hold.png"
        row={(user) => (
          <PersonRow
            user={user}
            avatar={{ fromPage: 'blind_date_card', showUserOnlineStatus: false, tagHeight: 12 }}
            about={userInfoTitle({ age: user.age, location: user.location })}
            onPress={() => void jumpUtil.jumpToImScreenPage(user, { fromPage: 'homepage' })}
          >
            <Txt size={12} color={colors.faint}>
              {user.belikedTimeDesc}
            </Txt>
          </PersonRow>
        )}
      />
    </View>
  );
}

const s = sheet({ page: { flex: 1, backgroundColor: colors.card } });
