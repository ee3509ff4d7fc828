/*
 * Shows one picture of the firm form with its caption and buttons, and takes a new file for it.
 * The value lives with the caller: a chosen file is checked for type and size, read into a data
 * URL, decoded, and then handed up through `change`. Nothing is sent to the service from here; a
 * new picture waits among the form entries.
 */
import { openOutline, trashOutline } from 'ionicons/icons';
import { useState } from 'react';
import { openExternalUrl } from '@/core/links';
import { FileButton } from '@/shared/FileButton';
import { inform, notify } from '@/shared/feedback';
import { IconButton } from '@/shared/IconButton';
import type { NewestWork } from '@/shared/newest-work';
import {
  isUnsavedPicture,
  pictureRefusal,
  readPicture,
  resolveFirmImageUrl,
} from './firm-pictures';
import styles from './PictureSlot.module.css';

interface PictureSlotProps {
  id: string;
  /** What messages call the picture. */
  name: string;
  /** A data URL, the address of a stored picture, or empty. */
  value: string;
  change: (value: string) => void;
  /** Reads the file that was chosen last. */
  reading: NewestWork;
}

/** A picture of the firm: chosen, looked at, taken away. */
export function PictureSlot({ id, name, value, change, reading }: PictureSlotProps) {
  // For loading and viewing; the caption works on the raw value. A stored `/up/a.png` becomes the
  // service address followed by `/up/a.png`, while a data URL stays as it is.
  const url = resolveFirmImageUrl(value);
  const pickFirmImage = (file: File) => {
    const refusal = pictureRefusal(file, name);
    // A refused file starts no reading and leaves the present picture in place.
    if (refusal) return void inform(refusal, { title: 'Validation' });
    reading.run(readPicture(file), (picture) => {
      if (picture === undefined) return notify(`${name} could not be read.`, { tone: 'danger' });
      change(picture);
      notify(`${name} selected successfully!`, { tone: 'success', duration: 2000 });
    });
  };
  return (
    <div className={styles.slot}>
      {value && (
        <>
          <Preview key={url} url={url} />
          <span className={styles.texts}>
            <span className={styles.caption}>
              {isUnsavedPicture(value)
                ? 'Image uploaded (Ready to save)'
                : value.slice(value.lastIndexOf('/') + 1)}
            </span>
            <small>Active Asset</small>
          </span>
          {url.startsWith('http') && (
            <IconButton
              icon={openOutline}
              label={`View ${name}`}
              onClick={() => openExternalUrl(url)}
            />
          )}
          <IconButton
            icon={trashOutline}
            label={`Remove ${name}`}
            onClick={() => {
              // Comes before the emptying, so that a file still being read does not fill the slot
              // again.
              reading.drop();
              change('');
            }}
          />
        </>
      )}
      <FileButton id={id} accept="image/*" onChoose={pickFirmImage}>
        {value ? 'Change File' : 'Upload File'}
      </FileButton>
    </div>
  );
}

/** Not there when the picture cannot be loaded. */
function Preview({ url }: { url: string }) {
  // Once true it stays so; the slot keys the preview by `url`, so another address starts afresh.
  const [isBroken, setBroken] = useState(false);
  if (isBroken) return null;
  return <img className={styles.preview} src={url} alt="" onError={() => setBroken(true)} />;
}
