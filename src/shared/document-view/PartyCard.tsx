import { IonIcon } from '@ionic/react';
import {
  callOutline,
  globeOutline,
  locationOutline,
  logoWhatsapp,
  mailOutline,
  personOutline,
} from 'ionicons/icons';
import { readLink } from '@/core/links';
import styles from './cards.module.css';
import type { ShownDocument } from './document-description';
import {
  type DocumentParty,
  initialsOf,
  partyOf,
  websiteLink,
  whatsappLink,
} from './document-party';

export function PartyCard({ document, record }: ShownDocument) {
  const party = partyOf(record);
  const name = party.name || document.party.unknown;
  const tags = [
    party.code && `Code: ${party.code}`,
    party.gstin && `GSTIN: ${party.gstin}`,
    party.pan && `PAN: ${party.pan}`,
    party.state && `State: ${party.state}`,
    party.distance > 0 ? `${party.distance} km` : '',
  ].filter(Boolean);
  const contacts = contactsOf(party);
  return (
    <section className={styles.card}>
      <h2>{document.party.title}</h2>
      <div className={styles.party}>
        <span className={styles.initials} aria-hidden="true">
          {initialsOf(name)}
        </span>
        <div>
          <strong>{name}</strong>
          {tags.length > 0 && (
            <ul className={styles.tags}>
              {tags.map((tag) => (
                <li key={tag}>{tag}</li>
              ))}
            </ul>
          )}
        </div>
      </div>
      {contacts.length > 0 && (
        <ul className={styles.contacts}>
          {contacts.map(({ icon, text, link }) => (
            <li key={icon}>
              <IonIcon icon={icon} aria-hidden="true" />
              {link ? (
                <a
                  href={link}
                  {...(link.startsWith('http') && { target: '_blank', rel: 'noopener noreferrer' })}
                >
                  {text}
                </a>
              ) : (
                <span>{text}</span>
              )}
            </li>
          ))}
        </ul>
      )}
    </section>
  );
}

interface Contact {
  icon: string;
  text: string;
  link?: string;
}

function contactsOf(party: DocumentParty): Contact[] {
  const { contactPerson, mobile, whatsapp, email, website, address } = party;
  return [
    { icon: personOutline, text: contactPerson && `${contactPerson} (Contact Person)` },
    { icon: callOutline, text: mobile, link: `tel:${mobile}` },
    { icon: logoWhatsapp, text: whatsapp, link: outsideLink(whatsappLink(whatsapp)) },
    { icon: mailOutline, text: email, link: `mailto:${email}` },
    { icon: globeOutline, text: website, link: outsideLink(websiteLink(website)) },
    { icon: locationOutline, text: address },
  ].filter(({ text }) => text);
}

/** Anything may stand where a website is meant; only a web address becomes a link. */
function outsideLink(link: string): string | undefined {
  const target = readLink(link);
  return target?.kind === 'outside' ? target.url : undefined;
}
