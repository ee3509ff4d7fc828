import { Link, type LinkProps } from 'react-router';
import styles from './WideLink.module.css';

/** A link as large as the row or tile around it, which is positioned for that. */
export function WideLink(props: Pick<LinkProps, 'to' | 'children'>) {
  return <Link {...props} className={styles.link} />;
}
