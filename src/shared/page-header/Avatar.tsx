import { useState } from 'react';
import styles from './Avatar.module.css';
import { initialsOf } from './profile';

/** Set by the build: an outside service that draws initials. Empty, and nothing is asked outside. */
declare const __AVATAR_SERVICE__: string;

function pictures(): string[] {
  // A deployment may put a picture of its own beside the pages.
  const ofDeployment = '/user_default.png';
  if (!__AVATAR_SERVICE__) return [ofDeployment];
  const query = new URLSearchParams({ name: 'Admin', background: 'fef08a', color: '854d0e' });
  return [ofDeployment, `${__AVATAR_SERVICE__.replace(/\/+$/, '')}/api/?${query}`];
}

/** A picture, tried in turn; where none loads, the user's initials. */
export function Avatar({ userName }: { userName: string }) {
  const [failures, setFailures] = useState(0);
  const picture = pictures()[failures];
  if (!picture) {
    return (
      <span className={styles.avatar} role="img" aria-label="Avatar">
        {initialsOf(userName)}
      </span>
    );
  }
  return (
    <img
      className={styles.avatar}
      src={picture}
      alt="Avatar"
      onError={() => setFailures(failures + 1)}
    />
  );
}
