import { Fragment, type ReactNode } from 'react';
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { dealWithImage } from '#/base/picture_address';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { FirstTaps } from '#/base/views/first_taps';
import { Gradient } from '#/base/views/gradient';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { Card, Words } from '#/components/dialog/card';
import { JhButton } from '#/components/jh_button';
import type { UserInfo } from '#/model/user';
import type { LeavingRequest, LeavingTogether } from './leaving_together';

interface LeavingPopupProps {
  leaving: LeavingTogether;
  request: LeavingRequest;
  title: string;
  /** Below the title. */
  tips?: string;
  /** From the left, in place of the order of the request. */
  people?: readonly UserInfo[];
  /** The sign on the portrait of a user who has agreed. */
  colorOf?: (user: UserInfo) => string;
  /** A date: a heart stands between the two, and a cross closes the popup. */
  isForTwo?: boolean;
  /** What it costs, and what it means. */
  children?: ReactNode;
  /** On the button. */
  price?: string;
}

/** Shows who wants to leave the room together, and who has agreed. Those who are asked answer here, the others wait. */
export function LeavingPopup(props: LeavingPopupProps) {
  const { leaving, request, title, tips, isForTwo, children, price } = props;
  const { people = request.people, colorOf = () => colors.accent } = props;
  useRedraw(leaving);
  return (
    <Card>
      <Gradient colors={gradients.dawn} direction="down" style={s.card}>
        <Txt size={18} weight={600} color={colors.ink}>
          {title}
        </Txt>
        {!!tips && (
          <Words size={14} color={colors.muted} style={s.tips}>
            {tips}
          </Words>
        )}
        <View style={s.people}>
          {people.map((user, at) => (
            <Fragment key={user.id}>
              {isForTwo && at > 0 && <Icon name="heart-fill" size={22} color={colors.accent} />}
              <Person user={user} color={request.agreed.has(user.id) ? colorOf(user) : undefined} />
            </Fragment>
          ))}
        </View>
        {children}
        <Answers {...{ leaving, request, price }} />
        {isForTwo && <Cross />}
      </Gradient>
    </Card>
  );
}

/** `color`: of the sign, once the person has agreed. */
const Person = ({ user, color }: { user: UserInfo; color?: string }) => (
  <View style={s.person}>
    <Img
      src={dealWithImage(user.portrait, { width: 128 })}
      width={72}
      height={72}
      radius={36}
      placeholder="images/avatar_default.png"
    />
    <View style={[s.sign, color ? { backgroundColor: color } : undefined]}>
      <Txt size={12} color={color ? colors.white : colors.muted}>
        {color ? '已同意' : '待同意'}
      </Txt>
    </View>
    <Txt size={14} color={colors.ink} lines={1} style={s.nick}>
      {user.nick}
    </Txt>
  </View>
);

type AnswersProps = Pick<LeavingPopupProps, 'leaving' | 'request' | 'price'>;

function Answers({ leaving, request, price }: AnswersProps) {
  const { awaitsMe, needsMe, secondsLeft } = request;
  if (!awaitsMe)
    return (
      <View style={s.answers}>
        <JhButton
          text={needsMe ? `等待对方同意(${secondsLeft}s)` : `等待双方嘉宾同意(${secondsLeft})`}
          style={s.agree}
        />
      </View>
    );
  return (
    <View style={s.answers}>
      <JhButton guard kind="quiet" text="拒绝" onPressed={() => leaving.refuse()} width={88} />
      <JhButton
        text={`同意(${secondsLeft}s)`}
        note={price}
        act={leaving.agreeing}
        onPressed={() => void leaving.agreeing.run()}
        style={s.agree}
      />
      <FirstTaps />
    </View>
  );
}

/** What follows is in `CompanyDate.dismiss`. */
function Cross() {
  const route = useRoute();
  return (
    <Tap guard role="button" aria-label="关闭" onPress={() => route.close()} style={s.close}>
      <Icon name="x-bold" size={16} color={colors.faint} />
    </Tap>
  );
}

const s = sheet({
  card: { paddingTop: 24, paddingBottom: 20, paddingHorizontal: 20, alignItems: 'center' },
  tips: { marginTop: 8 },
  people: { marginTop: 18, marginBottom: 14, flexDirection: 'row', alignItems: 'center', gap: 12 },
  person: { width: 80, alignItems: 'center' },
  sign: {
    height: 20,
    marginTop: -12,
    paddingHorizontal: 8,
    borderRadius: 10,
    justifyContent: 'center',
    backgroundColor: colors.ground,
  },
  nick: { marginTop: 4 },
  answers: { marginTop: 18, height: 48, alignSelf: 'stretch', flexDirection: 'row', gap: 12 },
  agree: { flex: 1 },
  close: {
    position: 'absolute',
    right: 2,
    top: 2,
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
