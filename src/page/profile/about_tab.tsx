/*
 * Lays out what a profile tells in words, with the person's clubs, gifts and guards. The
 * introduction needs only the user and is drawn at once; the other sections wait together until
 * the honours have settled. Introduction and Facts draw nothing when they have no text, so that no
 * heading stands over an empty space.
 */
import { View } from 'react-native';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon, type IconName } from '#/base/views/icon';
import { Txt } from '#/base/views/txt';
import type { UserInfo } from '#/model/user';
import { Clubs } from './clubs';
import { GiftWall, Guards } from './honours';
import type { ProfileHonours } from './profile_honours';
import { incomeOf, introductionOf, professionOf } from './profile_texts';
import { Section } from './section';

interface AboutTabProps {
  user: UserInfo;
  honours: ProfileHonours;
}

/** The first tab: what the person has written, and what others gave them. */
export const AboutTab = ({ user, honours }: AboutTabProps) => (
  <View style={{ paddingBottom: screen.bottom + w(24) }}>
    <Introduction user={user} />
    {honours.isSettled && (
      <>
        <Clubs user={user} clubs={honours.clubs} />
        <Facts user={user} />
        <GiftWall user={user} honours={honours} />
        <Guards user={user} guards={honours.guards} />
      </>
    )}
  </View>
);

function Introduction({ user }: { user: UserInfo }) {
  const { selfIntroduce, friendIntroduce } = user;
  // Asks the two raw fields, not introductionOf: whatever text that gives for a person who has
  // written nothing, it can't open the section by itself.
  if (!selfIntroduce && !friendIntroduce) return null;
  return (
    <Section title="自我介绍">
      <Words label="关于我自己：" text={introductionOf(user)} />
      <Words label="关于另一半：" text={friendIntroduce} />
    </Section>
  );
}

/**
 * An empty text takes its label with it, so a person who wrote only one of the two gets one
 * paragraph. The label is nested in the outer Txt, and both wrap as one run of text.
 */
const Words = ({ label, text }: { label: string; text: string }) =>
  text ? (
    <Txt size={16} color={colors.ink} style={s.words}>
      <Txt color={colors.faint}>{label}</Txt>
      {text}
    </Txt>
  ) : null;

function Facts({ user }: { user: UserInfo }) {
  // The icon is also the key of its row below, so no two facts may share one.
  const facts: [IconName, string][] = [
    ['briefcase-fill', professionOf(user)],
    ['coins-fill', incomeOf(user)],
    ['hand-heart-fill', user.marriagePlan],
    ['house-fill', user.hometown],
  ];
  // Facts without text drop out and the others close up in the same order: with only a profession
  // and a hometown, two chips remain. With none, the whole section goes.
  const told = facts.filter(([, text]) => text);
  if (!told.length) return null;
  return (
    <Section title="个人信息">
      <View style={s.facts}>
        {told.map(([icon, text]) => (
          <View key={icon} style={s.fact}>
            <Icon name={icon} size={16} color={colors.accentSoft} />
            <Txt size={14} color={colors.ink} lines={1} style={s.fits}>
              {text}
            </Txt>
          </View>
        ))}
      </View>
    </Section>
  );
}

const s = sheet({
  words: { lineHeight: 24 },
  facts: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  fact: {
    maxWidth: '100%',
    height: 36,
    paddingHorizontal: 13,
    borderRadius: 18,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    backgroundColor: colors.ground,
  },
  fits: { flexShrink: 1 },
});
