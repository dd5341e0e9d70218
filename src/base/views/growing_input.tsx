import { type ComponentProps, useState } from 'react';
import { w } from '#/base/screen';
import { Input } from '#/base/views/input';

interface GrowingInputProps extends Omit<ComponentProps<typeof Input>, 'multiline'> {
  /** In design units. */
  lineHeight: number;
  /** The number of lines while it is empty, and the most before it scrolls. */
  least?: number;
  most?: number;
}

/** A text field as high as what is written in it. */
export function GrowingInput({ lineHeight, least = 1, most = Infinity, style, ...rest }: GrowingInputProps) {
  const line = w(lineHeight);
  const [height, setHeight] = useState(0);
  const lines = rest.value ? Math.min(Math.max(height / line, least), most) : least;
  return (
    <Input
      {...rest}
      multiline
      onContentSizeChange={({ nativeEvent }) => setHeight(nativeEvent.contentSize.height)}
      style={[{ height: lines * line, lineHeight: line }, style]}
    />
  );
}
