import type { ReactNode } from 'react';
import { View } from 'react-native';
import { type Route, useRoute } from '#/base/navigation';
import { sheet, w } from '#/base/screen';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { type QuestionLook, showQuestion } from '#/utils/dialog_util';
import { ButtonRow, Card, Surroundings, type TextLook, Words } from './card';

/** A choice of an alert or of an action sheet. */
export interface ButtonItem {
  title: string;
  textStyle?: TextLook;
  /** Without one, a tap closes the dialog; with one, the dialog stays until the callback closes it. */
  callback?: (dialog: Route) => void;
}

export interface PopAlterProps {
  /** From left to right. Without any, a round button below the card closes the dialog. */
  buttonList: readonly ButtonItem[];
  title?: string;
  titleWidget?: ReactNode;
  titleStyle?: TextLook;
  content?: string;
  contentWidget?: ReactNode;
  contentStyle?: TextLook;
  /** A tap beside the card closes the dialog. */
  isDismissible?: boolean;
  topPadding?: number;
}

/**
 * Asks with a row of buttons, and tells the title of the one that closed the dialog:
 *
 *   const buttonList = [{ title: '放弃' }, { title: '继续编辑' }];
 *   if ((await showPopAlter({ content: '您有未提交的内容是否放弃修改', buttonList })) === '放弃') leave();
 */
export const showPopAlter = (props: PopAlterProps, look?: QuestionLook) =>
  showQuestion<string>(<PopAlter {...props} />, look);

export function PopAlter(props: PopAlterProps) {
  const { buttonList, title, titleWidget, titleStyle, content, contentWidget, contentStyle } = props;
  const { isDismissible, topPadding = 32 } = props;
  const isAlone = content === undefined && !contentWidget;
  const route = useRoute();
  const buttons = buttonList.map(({ title, textStyle, callback }) => ({
    title,
    textStyle,
    guard: true,
    onPress: () => (callback ? callback(route) : route.close(title)),
  }));
  return (
    <>
      <Surroundings onPress={() => isDismissible && route.close()} />
      <Card width={300} radius={16} buttons={buttons.length > 0 && <ButtonRow height={48} buttons={buttons} />}>
        <View style={{ paddingTop: w(topPadding) }}>
          {titleWidget ??
            (title !== undefined && (
              <Words size={20} weight={500} color="#333333" style={[s.title, isAlone && s.alone]} {...titleStyle}>
                {title}
              </Words>
            ))}
          {contentWidget ??
            (content !== undefined && (
              <Words color="#2a2a2a" style={s.content} {...contentStyle}>
                {content}
              </Words>
            ))}
        </View>
      </Card>
      {!buttons.length && (
        <Tap guard accessibilityLabel="关闭" onPress={() => route.close()} style={s.close}>
          <Icon name="x-bold" size={14} color="#ffffff" />
        </Tap>
      )}
    </>
  );
}

const s = sheet({
  title: { marginHorizontal: 16, marginBottom: 15 },
  alone: { marginBottom: 32 },
  content: { marginHorizontal: 16, marginBottom: 32.5 },
  close: {
    marginTop: 30,
    width: 30,
    height: 30,
    borderRadius: 15,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
});
