import { type ReactNode, useEffect, useState } from 'react';
import { Animated, ScrollView, StyleSheet, View } from 'react-native';
import { useModel } from '#/base/controller';
import { glide } from '#/base/motion';
import { useBack } from '#/base/navigation';
import { overPhoneBar, screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { BesideFields } from '#/base/views/beside_fields';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { SoftLight } from '#/components/soft_light';
import { trackFillInfoLoginConditionIgnore } from '#/control/track/track_avatar';
import { SkipButton } from '#/features/new_users/skip_button';
import { Gender } from '#/model/gender';
import { partner, pickBirthday, pickFriendAge, pickLocation, pickMarriage } from './answer_pickers';
import { FillInfoController, type Profile } from './fill_info_controller';
import { RecommendedUsers } from './recommended_users';
import { Question, SelectItem, SelectItemNick } from './select_item';

interface FillInfoProps extends Profile {
  /** 1: about the user. 2: about the partner they look for. 3: recommended people. */
  fillStep?: number;
}

/** Registration: the first questions to a new account. The back key doesn't leave it. */
export default function FillInfo({ fillStep = 1, ...profile }: FillInfoProps) {
  const form = useModel(() => new FillInfoController(profile), true);
  useBack(() => true);
  const Step = STEPS[fillStep] ?? OwnProfile;
  return (
    <View style={s.page}>
      <SoftLight />
      <ScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[s.content, form.genderAnswered && s.aboveButton]}
      >
        <Step form={form} />
      </ScrollView>
      {form.genderAnswered && <StartButton form={form} />}
    </View>
  );
}

/** Asks for the gender first, on an otherwise empty page, and then for the rest. */
function OwnProfile({ form }: { form: FillInfoController }) {
  const genders = (size: number) => (
    <View style={s.genders}>
      <GenderChoice form={form} size={size} gender={Gender.male} label="男士" picture="images/registered_male_on.png" />
      <GenderChoice
        form={form}
        size={size}
        gender={Gender.female}
        label="女士"
        picture="images/registered_female_on.png"
      />
    </View>
  );
  if (!form.genderAnswered)
    return (
      <View style={s.step}>
        <Heading text="要如何介绍你呢？" />
        <View style={s.alone}>
          <Txt size={18} weight={600} color={colors.ink}>
            你的性别是？
          </Txt>
          {genders(128)}
          <Txt size={14} color={colors.faint}>
            性别选择后不可以修改哦
          </Txt>
        </View>
      </View>
    );
  return (
    <Arriving style={s.whole}>
      <BesideFields style={s.step}>
        <Heading text="要如何介绍你呢？" />
        <Question caption="你的性别是？">{genders(isShort ? 64 : 80)}</Question>
        <SelectItemNick
          value={form.nickText}
          isRefused={form.isNickRefused}
          onNickChanged={form.typeNick}
          onRandomTap={form.randomNick}
          onInputDone={() => form.birth || pickBirthday(form)}
        />
        <SelectItem caption="你的生日？" placeholder="选择生日" content={form.birth} onTap={() => pickBirthday(form)} />
        <SelectItem
          caption="你的婚姻状况？"
          placeholder="请选择"
          content={form.marriageStatus}
          onTap={() => pickMarriage(form)}
        />
      </BesideFields>
    </Arriving>
  );
}

const STEPS: Record<number, typeof OwnProfile | undefined> = { 2: Partner, 3: RecommendedUsers };

function Partner({ form }: { form: FillInfoController }) {
  const they = partner(form);
  const skip = () => {
    trackFillInfoLoginConditionIgnore();
    form.leave();
  };
  return (
    <View style={s.step}>
      <SkipButton onPress={skip} style={s.skip} />
      <Heading text="那么，你喜欢谁呢？" />
      <Img src="images/login_people.png" width={isShort ? 260 : 320} />
      <SelectItem
        caption={`${they}多大了？`}
        placeholder="选择年龄"
        content={form.friendsAge}
        onTap={() => pickFriendAge(form)}
      />
      <SelectItem
        caption={`${they}现在在哪？`}
        placeholder="请选择城市"
        content={form.friendsLocations}
        onTap={() => pickLocation(form)}
      />
    </View>
  );
}

const Heading = ({ text }: { text: string }) => (
  <Txt size={24} weight={600} color={colors.ink} style={s.heading}>
    {text}
  </Txt>
);

interface GenderChoiceProps {
  form: FillInfoController;
  size: number;
  gender: Gender;
  label: string;
  picture: string;
}

function GenderChoice({ form, size, gender, label, picture }: GenderChoiceProps) {
  const isChosen = form.gender === gender;
  const isOther = form.gender !== Gender.unknown && !isChosen;
  return (
    <Tap
      sinks
      role="radio"
      aria-checked={isChosen}
      aria-label={label}
      onPress={() => form.chooseGender(gender)}
      style={s.gender}
    >
      <View style={[s.ring, isChosen && s.chosen, isOther && s.other]}>
        <Img src={picture} width={size} height={size} />
        {isChosen && (
          <View style={s.mark}>
            <Icon name="check-bold" size={12} color={colors.white} />
          </View>
        )}
      </View>
      <Txt size={16} weight={isChosen ? 600 : 400} color={isOther ? colors.faint : colors.ink}>
        {label}
      </Txt>
    </Tap>
  );
}

const StartButton = ({ form }: { form: FillInfoController }) => (
  <Arriving style={s.foot}>
    <JhButton text="去相遇" act={form.save} isPale={!form.isComplete} width={260} onPressed={form.startMeeting} />
  </Arriving>
);

/** Fades in and moves up a little. */
function Arriving({ style, children }: { style: object; children: ReactNode }) {
  const [arrival] = useState(() => new Animated.Value(0));
  useEffect(() => glide(arrival, { to: 1, ms: 420 }), [arrival]);
  const translateY = arrival.interpolate({ inputRange: [0, 1], outputRange: [w(24), 0] });
  return <Animated.View style={[style, { opacity: arrival, transform: [{ translateY }] }]}>{children}</Animated.View>;
}

const isShort = screen.height < w(740);
/** Space below the button, for Android's navigation keys. */
const FOOT = Math.max(isShort ? 16 : 34, screen.bottom / w(1));

const s = {
  ...sheet({
    content: { flexGrow: 1, paddingTop: screen.top / w(1), paddingBottom: overPhoneBar(24) },
    aboveButton: { paddingBottom: FOOT + 56 },
    whole: { flexGrow: 1 },
    /** Spreads its content over the height of any screen. */
    step: { flexGrow: 1, alignItems: 'center', justifyContent: 'space-evenly', gap: 12, paddingTop: isShort ? 8 : 24 },
    alone: { alignItems: 'center', gap: 28 },
    heading: { lineHeight: 34 },
    genders: { flexDirection: 'row', justifyContent: 'center', gap: 32 },
    gender: { alignItems: 'center', gap: 6 },
    ring: { padding: 4, borderRadius: 80, borderWidth: 2, borderColor: 'transparent' },
    chosen: { borderColor: colors.accent },
    other: { opacity: 0.35 },
    mark: {
      position: 'absolute',
      right: -2,
      bottom: 0,
      width: 24,
      height: 24,
      borderRadius: 12,
      borderWidth: 2,
      borderColor: colors.white,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: colors.accent,
    },
    skip: { position: 'absolute', right: 16, top: 8 },
    foot: {
      position: 'absolute',
      left: 0,
      right: 0,
      bottom: 0,
      alignItems: 'center',
      paddingBottom: FOOT,
    },
  }),
  ...StyleSheet.create({ page: { flex: 1, backgroundColor: colors.card } }),
};
