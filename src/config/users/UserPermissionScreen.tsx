/*
 * Decides whose rights are shown and holds what outlives a single user. The address gives the user
 * to start with, `PermissionsOfUsers` keeps the chosen one, the view and a counter, and the matrix
 * below does the reading and saving. Two keys settle what is forgotten: another user in the
 * address resets everything, while a choice or a copy resets the matrix alone, so tab, search and
 * folded groups stay.
 */
import { IonContent, IonPage } from '@ionic/react';
import { useMemo, useState } from 'react';
import { useSearchParams } from 'react-router';
import { PageHeader } from '@/shared/page-header/PageHeader';
import { useFailureLog, useRecord } from '@/shared/reads';
import { PermissionMatrix } from './PermissionMatrix';
import type { PermissionView } from './permission-view';
import { type ChosenUser, firstUser, usersIn } from './user-choice';

/** What each user may open and change. The address names the one to begin with. */
export default function UserPermissionScreen() {
  const [params] = useSearchParams();
  const named = params.get('userId');
  const [userId, setUserId] = useState(named || firstUser.id);
  // The menu leads here without a user: whoever is shown stays, and so does what was changed for him.
  if (named && named !== userId) setUserId(named);
  return (
    <IonPage>
      <PageHeader title="User Permission" showBack />
      <IonContent>
        <PermissionsOfUsers key={userId} startId={userId} />
      </IonContent>
    </IonPage>
  );
}

const hundredUsers = { page: 1, per_page: 100 };

function PermissionsOfUsers({ startId }: { startId: string }) {
  const { data, error } = useRecord('users', hundredUsers);
  useFailureLog('Failed to load users list, using defaults:', error);
  // Empty while the answer is pending, which the matrix takes as "not known yet". After a failure
  // the list holds the first user.
  const users = useMemo(() => (data || error ? usersIn(data) : []), [data, error]);
  // Used until the list contains this id. Nobody counts as an owner before the list says so.
  const [user, setUser] = useState<ChosenUser>({
    ...firstUser,
    id: startId,
    code: '',
    isOwner: false,
  });
  const [view, setView] = useState<PermissionView>({ tab: 'screens', search: '', folded: [] });
  const [readings, setReadings] = useState(0);
  // A new count is a new key, so React mounts a fresh matrix that reads again. A count above 0
  // also puts the focus back on its picker.
  const readAnew = () => setReadings((count) => count + 1);
  return (
    <PermissionMatrix
      key={readings}
      isChosen={readings > 0}
      user={users.find(({ id }) => id === user.id) ?? user}
      users={users}
      view={view}
      changeView={(change) => setView((known) => ({ ...known, ...change }))}
      onChoose={(chosen) => {
        setUser(chosen);
        readAnew();
      }}
      onCopied={readAnew}
    />
  );
}
