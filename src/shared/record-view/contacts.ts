import {
  callOutline,
  globeOutline,
  locationOutline,
  logoWhatsapp,
  mailOutline,
  personOutline,
} from 'ionicons/icons';
import { readLink } from '@/core/links';
import { digitsIn } from '@/core/typed-text';

export interface Contact {
  icon: string;
  text: string;
  link?: string | undefined;
}

interface Way {
  icon: string;
  link?: (text: string) => string | undefined;
}

const ways = {
  contactPerson: { icon: personOutline },
  mobile: { icon: callOutline, link: (number) => `tel:${number.replace(/\s/g, '')}` },
  whatsapp: { icon: logoWhatsapp, link: (number) => outsideLink(whatsappLink(number)) },
  email: { icon: mailOutline, link: mailLink },
  website: { icon: globeOutline, link: (address) => outsideLink(websiteLink(address)) },
  address: { icon: locationOutline },
} satisfies Record<string, Way>;

type WayName = keyof typeof ways;
const wayNames = Object.keys(ways) as WayName[];

/** The ways to reach somebody, as far as there are any. */
export function contactsOf(
  details: Partial<Record<WayName, string>>,
  linked: readonly WayName[] = wayNames,
): Contact[] {
  return wayNames.flatMap((name) => {
    const text = details[name];
    const { icon, link }: Way = ways[name];
    return text ? [{ icon, text, link: linked.includes(name) ? link?.(text) : undefined }] : [];
  });
}

/** Two letters for a picture: of the first two words, or of the only one. */
export function nameInitials(name: string): string {
  const [first = '', second] = name.trim().split(/\s+/);
  return (second ? first.charAt(0) + second.charAt(0) : first.slice(0, 2)).toUpperCase();
}

/** Opens a chat. Indian numbers are mostly written without their country. */
export function whatsappLink(number: string): string {
  const digits = digitsIn(number);
  return `https://wa.me/${digits.length === 10 ? `91${digits}` : digits}`;
}

/** Several may stand there. What follows a question mark would be further readers, or a text to send. */
function mailLink(address: string): string {
  return `mailto:${encodeURIComponent(address).replace(/%(40|2C)/g, decodeURIComponent)}`;
}

/** Websites are written with and without their scheme. */
function websiteLink(website: string): string {
  return website.startsWith('http') ? website : `https://${website}`;
}

/** Anything may stand where a website is meant; only a web address becomes a link. */
function outsideLink(link: string): string | undefined {
  const target = readLink(link);
  return target?.kind === 'outside' ? target.url : undefined;
}
