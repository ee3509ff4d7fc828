import { IonContent, IonPage } from '@ionic/react';
import { LinkRow, RowGroup, RowPage } from '@/shared/LinkRows';
import { PageHeader } from '@/shared/page-header/PageHeader';
import { configurationCards } from './configuration-cards';

/** The way to every master and to the settings, whatever the user may open of them. */
export default function ConfigurationHub() {
  return (
    <IonPage>
      <PageHeader title="Configuration" />
      <IonContent>
        <RowPage>
          <RowGroup title="Configuration Masters">
            {configurationCards.map(({ title, icon, desc, path }) => (
              <LinkRow key={path} icon={icon} title={title} hint={desc} path={path} />
            ))}
          </RowGroup>
        </RowPage>
      </IonContent>
    </IonPage>
  );
}
