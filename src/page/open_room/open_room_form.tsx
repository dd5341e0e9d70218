import type { ReactNode } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { screen, sheet, w } from '#/base/screen';
import { colors, gradients, shadows } from '#/base/theme';
import { BesideFields } from '#/base/views/beside_fields';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Input } from '#/base/views/input';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Tap } from '#/base/views/tap';
import { Toggle } from '#/base/views/toggle';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import type { CameraPreview } from '#/features/room/camera_preview';
import { ShareType } from '#/features/room/share_room';
import { CoverTile } from '#/features/room_card/cover_tile';
import { Dadavav } from '#/model/dadavav';
import { RoomFormState } from './room_form_state';
import type { OpenRoomType, OwnRoom } from './room_kinds';
import { PlayRoomTipsWidget, ShareCornerTipsWidget } from './tips';

interface FormProps {
  openRoomType: OpenRoomType;
  preview: CameraPreview;
}

export function OpenRoomTypeWidget({ openRoomType, preview }: FormProps) {
  const form = useModel(() => new RoomFormState(openRoomType, preview));
  return (
    <BesideFields style={s.form}>
      <Section name="房间类型" isAbove>
        <KindPills form={form} />
      </Section>
      {form.hasTitle && (
        <Section name="直播标题">
          <Input
            value={form.title}
            onChangeText={(title) => form.setTitle(title)}
            limit={8}
            size={18}
            color={colors.white}
            placeholder="写个有趣的标题吧"
            placeholderTextColor={colors.pale}
            style={s.title}
          />
        </Section>
      )}
      {form.hasShare && (
        <Section name="分享给大家">
          <ShareTargets form={form} />
        </Section>
      )}
      {form.hasCover && (
        <Section name="房间封面">
          <View style={s.frame}>
            <CoverTile cover={form.cover} size={96} />
          </View>
        </Section>
      )}
      {Dadavav.instance.isOfficialUser() && (
        <View style={s.row}>
          <Txt size={14} color={colors.white}>
            允许普通用户进入
          </Txt>
          <Toggle
            aria-label="允许普通用户进入"
            value={form.allowNormalUser}
            onValueChange={(allow) => form.setAllowNormalUser(allow)}
            trackColor={{ false: colors.dim, true: colors.accent }}
          />
        </View>
      )}
      <StartBar form={form} />
    </BesideFields>
  );
}

interface SectionProps {
  name: string;
  /** Its hints lie over the next one. */
  isAbove?: boolean;
  children: ReactNode;
}

const Section = ({ name, isAbove, children }: SectionProps) => (
  <View style={[s.section, isAbove && s.above]}>
    <Txt size={14} color={colors.pale}>
      {name}
    </Txt>
    {children}
  </View>
);

function KindPills({ form }: { form: RoomFormState }) {
  const choose = (kind: OwnRoom) => {
    Keyboard.dismiss();
    form.choose(kind);
  };
  return (
    <View style={s.pills} role="radiogroup">
      {form.offered.map((kind) => {
        const isChosen = kind === form.kind;
        return (
          <View key={kind.name}>
            <Tap sinks role="radio" aria-checked={isChosen} onPress={() => choose(kind)}>
              <Gradient colors={isChosen ? gradients.accent : GLASS} style={s.pill}>
                <Txt size={14} weight={isChosen ? 600 : 400} color={isChosen ? colors.white : colors.pale}>
                  {kind.name}
                </Txt>
              </Gradient>
            </Tap>
            {kind.hasCover && <PlayRoomTipsWidget isChosen={isChosen} />}
          </View>
        );
      })}
    </View>
  );
}

const GLASS = [colors.glass, colors.glass];

const TARGETS: [type: ShareType, name: string, picture: string][] = [
  [ShareType.corner, '相亲吧', 'corner'],
  [ShareType.session, '微信好友', 'session'],
  [ShareType.timeline, '朋友圈', 'timeline'],
];

function ShareTargets({ form }: { form: RoomFormState }) {
  return (
    <View style={s.targets}>
      {TARGETS.filter(([type]) => type !== ShareType.corner || form.hasCorner).map(([type, name, picture]) => (
        <Tap
          key={type}
          sinks
          role="checkbox"
          aria-checked={type === form.shareType}
          aria-label={name}
          onPress={() => form.toggleShare(type)}
        >
          <Img
            src={`images/open_room_share_${picture}.png`}
            width={40}
            height={40}
            style={[s.clear, type !== form.shareType && s.dimmed]}
          />
        </Tap>
      ))}
      {form.hasCorner && form.shareType === ShareType.corner && (
        <View style={s.cornerTip}>
          <ShareCornerTipsWidget />
        </View>
      )}
    </View>
  );
}

function StartBar({ form }: { form: RoomFormState }) {
  useRedraw(form.opening);
  const keyboard = useKeyboardHeight();
  return (
    <View style={[s.bar, { bottom: Math.max(screen.bottom + w(78), keyboard + w(12)) }]}>
      {form.hasBeauty && (
        <Tap role="button" onPress={() => form.openBeautyPanel()} style={s.beauty}>
          <Img src="images/open_room_ic_beauty.png" width={30} height={30} style={s.clear} />
          <Txt size={12} color={colors.white}>
            美颜
          </Txt>
        </Tap>
      )}
      <JhButton
        text={form.opening.isUnderWay ? '正在开播…' : '开启直播'}
        width={212}
        onPressed={() => form.start()}
        style={s.start}
      />
    </View>
  );
}

const s = {
  ...sheet({
    section: { gap: 12 },
    above: { zIndex: 1 },
    pills: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 8, rowGap: 8 },
    pill: { height: 32, paddingHorizontal: 13, borderRadius: 16, justifyContent: 'center' },
    title: { height: 40, borderBottomWidth: 0.5, borderBottomColor: colors.dim },
    targets: { flexDirection: 'row', gap: 16 },
    dimmed: { opacity: 0.45 },
    cornerTip: { position: 'absolute', left: 0, bottom: 46 },
    frame: { width: 104, height: 104, padding: 4, borderRadius: 16, backgroundColor: colors.shade },
    row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
    bar: { position: 'absolute', left: 0, right: 0, alignItems: 'center', justifyContent: 'center' },
    beauty: { position: 'absolute', left: 16, height: 52, alignItems: 'center', justifyContent: 'space-between' },
    start: { boxShadow: shadows.float },
    clear: { backgroundColor: 'transparent' },
  }),
  ...StyleSheet.create({
    form: { flex: 1, paddingTop: screen.top + w(64), paddingHorizontal: w(16), gap: w(24) },
  }),
};
