/*
 * Draws the foot of a profile from the state in ProfileRelation, and nothing until that is known.
 * The first button changes its words and its action with the relation; the second is there only
 * until the person is followed.
 */
import { sheet } from '#/base/screen';
import type { IconName } from '#/base/views/icon';
import { JhButton } from '#/components/jh_button';
import { PageFoot } from '#/components/page_foot';
import type { ProfileRelation } from './profile_relation';

/** The buttons with which the user greets, writes to or follows the person on the page. */
export function ActionBar({ relation }: { relation: ProfileRelation }) {
  const { isKnown, mayWrite, isFollowed, isProposed, greet, greetForPay, follow, talk } = relation;
  if (!isKnown) return null;
  // isProposed outranks mayWrite, here as in the text below: with both true, the hand stays and
  // the button reads 搭讪.
  const icon: IconName = mayWrite && !isProposed ? 'chat-circle-dots-fill' : 'hand-waving-fill';
  const look = isFollowed ? { width: 260 } : { style: s.button };
  return (
    <PageFoot>
      <JhButton
        guard="own"
        icon={icon}
        text={isProposed ? '搭讪' : mayWrite ? '发消息' : '打招呼'}
        act={isProposed ? greetForPay : greet}
        onPressed={talk}
        {...look}
      />
      {!isFollowed && (
        <JhButton
          icon="plus-bold"
          text="关注"
          kind="quiet"
          act={follow}
          onPressed={() => void follow.run()}
          {...look}
        />
      )}
    </PageFoot>
  );
}

const s = sheet({ button: { flex: 1 } });
