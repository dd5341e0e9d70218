/** Letters, digits and "-._~" stand as they are, a space is "+", all else is escaped. */
export const encodeQueryComponent = (text: string) =>
  encodeURIComponent(text)
    .replace(/[!'()*]/g, (char) => `%${char.charCodeAt(0).toString(16).toUpperCase()}`)
    .replaceAll('%20', '+');
