import { View } from 'react-native';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { trackDynamicV2MapClick, trackDynamicV2TopicClick } from '#/control/track/track_dynamic';
import type { DynamicInfo } from '#/model/moment';
import { getCity, heOrShe } from '#/utils/user_texts';
import { looks } from './looks';

const { link } = looks.page;

/** The topics of a moment. A tap on one opens its page. */
export function DynamicCardTopicList({ moment }: { moment: DynamicInfo }) {
  const topics = moment.content?.topic?.flatMap((topic) => (topic?.topicName ? topic : [])) ?? [];
  if (!topics.length) return null;
  return (
    <View style={s.topics}>
      {topics.map(({ topicCode = '', topicName = '' }, i) => (
        <Tap
          // biome-ignore lint/suspicious/noArrayIndexKey: a topic may be there twice
          key={i}
          role="link"
          hitSlop={8}
          onPress={() => {
            void nav.push('/near_action_page', { topicCode, topicName, type: 1 });
            trackDynamicV2TopicClick();
          }}
          style={s.topic}
        >
          <Img src="images/dynamic_topic_icon.png" width={13} height={13} fit="contain" />
          <Txt size={12} weight={600} color={link} lines={1} style={s.name}>
            {topicName}
          </Txt>
        </Tap>
      ))}
    </View>
  );
}

/** Where a moment was posted. A tap opens the page of that place. */
export function DynamicCardLocation({ moment }: { moment: DynamicInfo }) {
  const locationName = moment.geoinfo?.publishUserLocation;
  if (!locationName) return null;
  const open = () => {
    void nav.push('/near_action_page', { locationName, type: 2 });
    trackDynamicV2MapClick();
  };
  return (
    <Tap role="link" hitSlop={6} onPress={open} style={s.place}>
      <Img src="images/dynamic_location_pos.png" width={15} height={15} />
      <Txt size={14} color={link} lines={1} style={s.name}>
        {getCity(locationName)}
      </Txt>
      <Img src="images/dynamic_location_arrow.png" width={12} height={12} />
    </Tap>
  );
}

/** Invites the reader to greet a new user. */
export const DynamicCardNewMember = ({ moment: { user } }: { moment: DynamicInfo }) => (
  <View style={s.member}>
    <Txt size={12} color={colors.accent}>
      {heOrShe(user, '她')}是新人，快去打个招呼吧
    </Txt>
  </View>
);

const s = sheet({
  topics: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 12, rowGap: 4, paddingHorizontal: 16, marginTop: 8 },
  topic: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 2,
    height: 23,
    maxWidth: 343,
    paddingLeft: 7.5,
    paddingRight: 8,
    borderRadius: 11.5,
    backgroundColor: colors.ground,
  },
  name: { flexShrink: 1 },
  place: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: 2,
    height: 28,
    maxWidth: 343,
    marginTop: 4,
    marginLeft: 14,
  },
  member: {
    alignSelf: 'flex-start',
    marginTop: 8,
    marginLeft: 16,
    height: 23,
    paddingHorizontal: 10,
    borderRadius: 11.5,
    justifyContent: 'center',
    backgroundColor: colors.blush,
  },
});
