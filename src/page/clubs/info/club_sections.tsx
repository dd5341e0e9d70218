import type { ReactNode } from 'react';
import { View } from 'react-native';
import { toPage } from '#/base/navigation';
import { numerals } from '#/base/numerals';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { UnreadNumberWidget } from '#/components/badge/unread_number';
import { LinkRow, SwitchRow } from '#/components/setting_rows';
import { GuildPresident } from '#/features/clubs/guild_president';
import { Dadavav } from '#/model/dadavav';
import { type Group, GroupRole } from '#/model/group';
import type { ClubInfoState } from './club_info_state';

/** For users who may want to join. */
export function ClubFacts({ club }: { club: Group }) {
  const { ageTag, activeUserNum, femaleNum } = club;
  const facts = [
    { value: ageTag, label: '成员年龄' },
    { value: activeUserNum > 0 && String(activeUserNum), label: '昨日活跃人数' },
    { value: femaleNum > 0 && String(femaleNum), label: '女生人数' },
  ];
  return (
    <Section title="吧信息">
      <View style={s.facts}>
        {facts.map(
          ({ value, label }) =>
            !!value && (
              <View key={label} style={s.fact}>
                <Txt size={18} weight={700} color={colors.ink} lines={1} style={s.value}>
                  {value}
                </Txt>
                <Txt size={12} color={colors.faint}>
                  {label}
                </Txt>
              </View>
            ),
        )}
      </View>
    </Section>
  );
}

/** Only for the head of the club's guild. */
export function CornerGuildWidget({ club }: { club: Group }) {
  const me = Dadavav.instance.currentLogonUser;
  if (!me || club.guildHost !== me.id) return null;
  return (
    <Section title="公会">
      <View style={s.host}>
        <GuildPresident />
        <View style={s.gap} />
        <Tap guard role="button" onPress={toPage('/guild_page')} style={s.look}>
          <Txt size={12} color={colors.faint}>
            查看
          </Txt>
          <Icon name="caret-right-bold" size={13} color={colors.faint} />
        </Tap>
      </View>
    </Section>
  );
}

/** For members. Only those who run the club see the applications. */
export function ClubSettings({ about }: { about: ClubInfoState }) {
  const { role, newMemberCount, isMuted } = about;
  return (
    <Section title="吧设置">
      {role !== GroupRole.member && (
        <LinkRow
          title="新成员申请"
          value={<UnreadNumberWidget count={newMemberCount} />}
          onPress={about.openApplications}
        />
      )}
      <SwitchRow title="消息免打扰" value={isMuted} onChange={about.mute} isLast />
    </Section>
  );
}

const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <View style={s.section}>
    <Txt size={16} weight={600} color={colors.ink} style={s.title}>
      {title}
    </Txt>
    {children}
  </View>
);

const s = sheet({
  section: { paddingTop: 16, borderTopWidth: 0.5, borderColor: colors.line },
  title: { marginHorizontal: 16 },
  facts: { flexDirection: 'row', gap: 8, paddingHorizontal: 16, paddingVertical: 12 },
  fact: {
    flex: 1,
    maxWidth: 109,
    height: 72,
    borderRadius: 16,
    gap: 4,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.ground,
  },
  value: { fontFamily: numerals, lineHeight: 24 },
  host: { height: 62, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 8 },
  gap: { flex: 1 },
  look: { height: 44, flexDirection: 'row', alignItems: 'center', gap: 2 },
});
