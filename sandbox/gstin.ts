const characters = '0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ';

/** The GSTIN of a PAN's first registration in a state, with its check character. */
export function gstinOf(stateCode: string, pan: string): string {
  const body = `${stateCode}${pan}1Z`;
  const sum = [...body].reduce((total, character, position) => {
    const product = characters.indexOf(character) * (position % 2 === 0 ? 1 : 2);
    return total + Math.floor(product / 36) + (product % 36);
  }, 0);
  return body + characters[(36 - (sum % 36)) % 36];
}
