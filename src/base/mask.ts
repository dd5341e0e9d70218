const secret =
  'ss_s|sid|sign|secret|\\w*session|\\w*token|\\w*phone|mobile|imei|meid|idno|id_no|id_card|card_?no|cert_no|identity';
/** What people write to each other or of themselves, and where they are. */
const words = '(?:\\w+_)?(?:content|text)|words|desc(?:ription)?';
const place = 'atid|ongd|latitude|longitude|province|city|district|street|(?:\\w+_)?address|(?:\\w+_)?location';
/** Words that mean something else in a sentence: only where they are keys. */
const personal = `code|authorizationcode|(?:real_?|user_?)?name|(?:zfb_)?account|${words}|${place}`;

/** In JSON, which may stand as text in other JSON: `{\"sid\":\"…\"}`. */
const inJson = new RegExp(`(?<!\\\\)(\\\\*")(${secret}|${personal})\\1(\\s*:\\s*)\\1.*?(?<!\\\\)\\1`, 'gi');
const placeInJson = new RegExp(`("(?:${place})\\\\*"\\s*:\\s*)-?[\\d.]+`, 'gi');
const inQuery = new RegExp(`([?&](?:${secret}|${personal})=)[^&#\\s"'\\\\]*`, 'gi');
const inText = new RegExp(`((?<!\\w)(?:${secret})\\s*[=:]\\s*)[^\\s&,;"'\\\\)}\\]]+`, 'gi');
const phoneNumber = /(?<!\d)((?:86)?1[3-9]\d)\d{4}(\d{4})(?!\d)/g;
const mailAddress = /(?<![\w.+-])[\w.+-]{1,64}@(?=[\w-]{1,64}\.)/g;
const identityNumber = /(?<!\d)\d{17}[\dx](?!\w)/gi;

/** A text without credentials, accounts, phone and identity numbers, people's words and whereabouts: fit for logs and reports. */
export const masked = (text: string) =>
  text
    .replace(inJson, '$1$2$1$3$1***$1')
    .replace(placeInJson, '$1***')
    .replace(inQuery, '$1***')
    .replace(inText, '$1***')
    .replace(phoneNumber, '$1****$2')
    .replace(mailAddress, '***@')
    .replace(identityNumber, '***');
