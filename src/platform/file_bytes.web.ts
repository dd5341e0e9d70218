/** The content of a file at an address. */
export async function fileBytes(file: number | string): Promise<Uint8Array> {
  const answer = await fetch(String(file));
  if (!answer.ok) throw new Error(`${file}: ${answer.status}`);
  return new Uint8Array(await answer.arrayBuffer());
}
