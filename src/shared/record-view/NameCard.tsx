/*
 * Draws a card from its props alone and keeps no state. Initials stand beside the name, with tags
 * beneath it and contacts below; either list is left out when it has nothing to show. Initials and
 * icons are hidden from screen readers, as the text next to them says enough.
 */
import { IonIcon } from '@ionic/react';
import styles from './cards.module.css';
import { type Contact, nameInitials } from './contacts';

interface NameCardProps {
  title: string;
  name: string;
  initials?: string;
  /** Empty ones are left out. */
  tags?: readonly string[];
  /**
   * The icon is also the key of the row, so it must differ within a card.
   */
  contacts?: readonly Contact[];
}

/** A party or an account: who it is, and how to reach it. */
export function NameCard({
  title,
  name,
  initials = nameInitials(name),
  tags = [],
  contacts = [],
}: NameCardProps) {
  // Filtered before counting, so that `['']` draws no empty list.
  const shownTags = tags.filter(Boolean);
  return (
    <section className={styles.card}>
      <h2>{title}</h2>
      <div className={styles.party}>
        <span className={styles.initials} aria-hidden="true">
          {initials}
        </span>
        <div>
          <strong>{name}</strong>
          {shownTags.length > 0 && (
            <ul className={styles.tags}>
              {shownTags.map((tag) => (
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
