/*
 * Lays out toolkit pieces with fixed sample content, so that the theme can be judged by eye: title
 * bar, segment, list, toggle, colour samples, buttons, action sheet and popover. It keeps no state
 * and handles no events of its own; the two overlays are opened by Ionic through the ids of their
 * buttons.
 */
import {
  IonActionSheet,
  IonButton,
  IonContent,
  IonHeader,
  IonItem,
  IonLabel,
  IonList,
  IonPage,
  IonPopover,
  IonSegment,
  IonSegmentButton,
  IonToggle,
} from '@ionic/react';

/**
 * Each name is put into two CSS variables, one for the text and one for the ground behind it:
 * "accent" gives `--nv-accent` on `--nv-accent-weak`. A name added here needs both in the theme.
 */
const tones = ['accent', 'success', 'warning', 'danger'];
/**
 * The names serve as React keys as well, so they must differ from each other.
 */
const rows = ['Shree Traders', 'Himalaya Hotel Supplies'];

/** The toolkit's pieces as the theme draws them. */
export default function ThemeSpecimen() {
  // Each `trigger` must equal the `id` of its button, or the press opens nothing. The entries in
  // the action sheet and the popover have no handlers: they are there for their looks, such as
  // that of the destructive role.
  return (
    <IonPage>
      <IonHeader>
        <div className="nv-title-bar">
          <h1>Sales Quotation</h1>
        </div>
      </IonHeader>
      <IonContent className="ion-padding">
        <IonSegment value="pending">
          <IonSegmentButton value="pending">Pending</IonSegmentButton>
          <IonSegmentButton value="approved">Approved</IonSegmentButton>
        </IonSegment>
        <IonList>
          {rows.map((row) => (
            <IonItem key={row} button>
              <IonLabel>
                <h2>{row}</h2>
                <p>31-12-2026 • SQ/26-27/0068</p>
              </IonLabel>
              <span slot="end">₹1,24,742.00</span>
            </IonItem>
          ))}
          <IonItem>
            <IonToggle checked>Show closed</IonToggle>
          </IonItem>
        </IonList>
        <p>
          {tones.map((tone) => (
            <span
              key={tone}
              style={{
                color: `var(--nv-${tone})`,
                background: `var(--nv-${tone}-weak)`,
                padding: 8,
              }}
            >
              {tone}
            </span>
          ))}
        </p>
        <IonButton id="open-actions">Actions</IonButton>
        <IonButton id="open-popover" fill="outline">
          More
        </IonButton>
        <IonActionSheet
          trigger="open-actions"
          header="SQ/26-27/0068"
          buttons={[
            { text: 'Edit' },
            { text: 'Delete', role: 'destructive' },
            { text: 'Cancel', role: 'cancel' },
          ]}
        />
        <IonPopover trigger="open-popover">
          <IonList>
            <IonItem button>Print</IonItem>
            <IonItem button>Share</IonItem>
          </IonList>
        </IonPopover>
      </IonContent>
    </IonPage>
  );
}
