function varint(value: number): Buffer {
  const digits: number[] = [];
  let rest = value;
  while (rest > 127) {
    digits.push((rest & 127) | 128);
    rest >>>= 7;
  }
  return Buffer.from([...digits, rest]);
}

/** The fields of a protocol-buffers message, each by its number. */
export const int = (id: number, value: number) => Buffer.concat([varint(id * 8), varint(value)]);

export function bytes(id: number, value: Buffer | string): Buffer {
  const content = Buffer.from(value as string);
  return Buffer.concat([varint(id * 8 + 2), varint(content.length), content]);
}

/** Numbered from 1 on; a 0 is left out. */
export function floats(...values: number[]): Buffer {
  return Buffer.concat(
    values.flatMap((value, i) => {
      if (!value) return [];
      const field = Buffer.alloc(5);
      field[0] = (i + 1) * 8 + 5;
      field.writeFloatLE(value, 1);
      return [field];
    }),
  );
}
