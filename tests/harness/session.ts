/**
 * Signs a user in over the sandbox's HTTP interface and gathers what a signed-in client would find
 * in local storage. The calls go in a fixed order: login, list of firms, switch of firm, then
 * settings and rights side by side. Token and firm id lie in variables that the inner request
 * function reads afresh each time, so a step has to store its result before the next one asks.
 */
export const samplePassword = 'norvane';

export interface SampleSession {
  userCode: string;
  userId: number;
  firmId: number;
  financialYear: string;
  token: string;
}

interface StorageEntry {
  name: string;
  value: string;
}

// biome-ignore lint/suspicious/noExplicitAny: answers of the service are read here as they come.
type Payload = any;

/**
 * Signs in as the client does, and tells both who is signed in and what the client would have kept
 * in its storage by then. A test that starts here skips the sign-in screen, not its effects.
 */
export async function signInToSandbox(
  sandboxUrl: string,
  userCode: string,
): Promise<{ session: SampleSession; storage: StorageEntry[] }> {
  let token = '';
  let firmId = 0;

  // Posts when there is a body and reads otherwise. The login goes out without token and firm,
  // because both headers wait for a token that is not empty.
  async function ask(path: string, body?: object): Promise<Payload> {
    const response = await fetch(`${sandboxUrl}/api/v1/${path}`, {
      method: body ? 'POST' : 'GET',
      headers: {
        Accept: 'application/json',
        'Content-Type': 'application/json',
        ...(token && { Authorization: `Bearer ${token}`, 'X-Firm-ID': String(firmId) }),
      },
      ...(body && { body: JSON.stringify(body) }),
    });
    const answer = (await response.json()) as Payload;
    if (!response.ok || answer.status === false) {
      throw new Error(`The sandbox refused ${path}: ${response.status} ${answer.message ?? ''}`);
    }
    return answer.data ?? answer;
  }

  const signedIn = await ask('auth/login', { username: userCode, password: samplePassword });
  token = signedIn.token;
  firmId = Number(signedIn.user.last_firm_id ?? signedIn.active_firm?.id ?? 0);

  const firms = await ask('firm/list');
  const firm = firms.find((entry: Payload) => Number(entry.id) === firmId) ?? firms[0];
  const years: Payload[] = firm.financial_years ?? [];
  const financialYear: string = (years.find((year) => Number(year.is_active) === 1) ?? years[0])
    .financial_year;
  const switched = await ask('auth/switch-firm', { firm_id: firmId, year: financialYear });
  // Has to be replaced before the two requests below, which carry it; if the switch brings no new
  // one, the login's token stays.
  token = switched?.token ?? token;

  const userId = Number(signedIn.user.id);
  const [settings, rights] = await Promise.all([
    ask('firm/settings'),
    ask(`users/${userId}/permissions`),
  ]);
  const activeFirm = {
    ...signedIn.active_firm,
    id: firmId,
    firm_name: firm.firm_name,
    financial_year: financialYear,
  };
  // Turns the list of screens into an object, so that a right is found by its key.
  const permissions = Object.fromEntries(
    (rights.screens ?? []).map((screen: Payload) => [screen.key, screen]),
  );
  const kept: Record<string, unknown> = {
    nv_auth_token: token,
    nv_firm_id: String(firmId),
    nv_selected_fy: financialYear,
    nv_user_session: { ...signedIn, token, firms, active_firm: activeFirm },
    firm_settings: settings,
    nv_firm_settings: settings,
    nv_user_permissions: permissions,
    ...(rights.ai_permission && { nv_ai_permissions: rights.ai_permission }),
  };
  // Local storage holds text only: a string goes in bare, anything else as JSON.
  return {
    session: { userCode, userId, firmId, financialYear, token },
    storage: Object.entries(kept).map(([name, value]) => ({
      name,
      value: typeof value === 'string' ? value : JSON.stringify(value),
    })),
  };
}
