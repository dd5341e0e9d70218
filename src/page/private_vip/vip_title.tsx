import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';

interface VipTitleProps {
  title: string;
  /** Leads to the rules. */
  link: string;
  onLink: () => void;
}

/** The bar at the top of the pages about exclusive memberships. */
export const VipTitle = ({ title, link, onLink }: VipTitleProps) => (
  <CommonHeaderWidget
    title={title}
    action={
      <Tap role="button" hitSlop={8} onPress={onLink} style={s.link}>
        <Txt size={14} color={colors.muted}>
          {link}
        </Txt>
        <Icon name="question-fill" size={15} color={colors.faint} />
      </Tap>
    }
  />
);

const s = sheet({
  // Wider than the header's room for an action: it extends to the left.
  link: {
    width: 96,
    height: 44,
    paddingRight: 14,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 4,
  },
});
