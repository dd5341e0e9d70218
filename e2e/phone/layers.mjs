import { animatedStyle } from './modules/animated.mjs';

/** A view's own style, with what moves. */
export const styleOf = (node) => ({ ...node.props, ...animatedStyle(node.tag) });

/** After ViewShadowNode.cpp: what lies in other views stands among the layers of their parent. */
export function holdsItsChildren({ name, props }) {
  const { collapsable, pointerEvents, nativeID, accessible, opacity, transform, zIndex, overflow } = props;
  return (
    name !== 'RCTView' ||
    collapsable === false ||
    /none|box-only/.test(pointerEvents) ||
    !!(nativeID || accessible || transform?.length) ||
    (opacity ?? 1) !== 1 ||
    (zIndex ?? null) !== null ||
    /hidden|scroll/.test(overflow) ||
    Object.keys(props).some((key) => /^on(?!Layout)/.test(key) && props[key])
  );
}

/** Views from below, with their places, after sliceChildShadowNodeViewPairs.cpp. */
export const layers = (nodes) =>
  within(nodes, [0, 0]).sort((one, other) => (one.node.props.zIndex ?? 0) - (other.node.props.zIndex ?? 0));

const within = (nodes, [right, down]) =>
  nodes.flatMap((node) => {
    if (node.props.display === 'none') return [];
    const { x, y } = node.family.box;
    const place = [right + x, down + y];
    return [{ node, place }, ...(holdsItsChildren(node) ? [] : within(node.children, place))];
  });
