/*
 * Lets the user pick a party, filter its entries and settle or unsettle them. The screen holds the
 * chosen party and the question, while usePartyBills holds what was read for them. Choosing a
 * party or another status asks at once; other filters wait until the form is submitted. Automatic
 * settling and unsettling both go through ask, which puts a question about a record and hands
 * billsChanged along.
 */
import { IonContent, IonPage } from '@ionic/react';
import { useState } from 'react';
import { useApp } from '@/core/app-context';
import { FormSection } from '@/shared/form/FormFields';
import type { RecordQuestion } from '@/shared/list/list-description';
import { askAbout } from '@/shared/list/record-question';
import { PageHeader } from '@/shared/page-header/PageHeader';
import { SearchableSelect } from '@/shared/picker/SearchableSelect';
import { useInvalidated } from '@/shared/remembered';
import { usePartySearch } from '../party-search';
import { BillFilterForm } from './BillFilterForm';
import styles from './BillSettlementScreen.module.css';
import { billsChanged } from './bills-changed';
import { PartyEntries } from './PartyEntries';
import { traderOption } from './party-bills';
import { SettlementTotals } from './SettlementTotals';
import {
  type ChosenParty,
  settleAllQuestion,
  settlePartyQuestion,
  unsettleQuestion,
} from './settlement-questions';
import { type BillQuestion, usePartyBills } from './use-party-bills';

const traders = { group_code: 'SD,SC' };
/**
 * The question the screen starts with: pending entries, with no limit by number or date. Edits
 * replace it with copies, so this object stays as it is.
 */
const everything: BillQuestion = { status: 'pending', search: '', from_date: '', to_date: '' };

/** Sets the bills of a customer or supplier against what was paid, one by one or all at once. */
export default function BillSettlementScreen() {
  const { hasPermission } = useApp();
  // Settling needs the write permission; unsettling is judged separately by the remove permission.
  const mayWrite = hasPermission('billSettlement', 'write');
  const search = usePartySearch(traderOption, traders);
  const [party, setParty] = useState<ChosenParty>({ id: '', name: '' });
  const [question, setQuestion] = useState(everything);
  const bills = usePartyBills(question.status);

  useInvalidated('bill-settlements', bills.again);

  // The filter form calls this bare, and the question of the current render is used. A caller that
  // has just changed the question must pass the new one, because the state still holds the old one
  // until the next render.
  const load = (next = question) => bills.ask(party.id, next);
  // The parameter named question is what to put to the user about the record, and hides the filter
  // question of the same name.
  const ask = <R extends object>(record: R, question: RecordQuestion<R>) =>
    void askAbout(
      record,
      question,
      { path: 'bill-settlements', noticeDuration: 2500 },
      billsChanged,
    );

  // The party id is the key of PartyEntries, so another party starts there without the old filter
  // or an open sheet. Without the remove permission, unsettle is passed as undefined.
  return (
    <IonPage>
      <PageHeader title="Bill Settlement" />
      <IonContent>
        <div className={styles.page}>
          <div className={styles.party}>
            <FormSection title="Party Details">
              <SearchableSelect
                {...search}
                aria-label="Party"
                placeholder="Select Customer / Supplier (SD, SC)"
                headerTitle="Select Party (SD / SC)"
                clearable
                value={party.id}
                selectedLabel={party.name}
                onSelect={(id, option) => {
                  // Clearing the choice brings no option, so the name falls back to ''.
                  setParty({ id, name: option?.label ?? '' });
                  // Asks with the id just chosen, since party.id is still that of the previous
                  // party here. The filters are kept from one party to the next.
                  bills.ask(id, question);
                }}
              />
              {bills.mode !== 'BILLWISE' && <ModeWarning mode={bills.mode} />}
            </FormSection>
          </div>
          <aside className={styles.side}>
            <BillFilterForm
              question={question}
              change={(next) => {
                setQuestion(next);
                // Status decides which list is shown below, so a change of it loads straight away,
                // with next and not the older question.
                if (next.status !== question.status) load(next);
              }}
              load={load}
              canLoad={party.id !== ''}
              isLoading={bills.isReading}
            />
            <SettlementTotals {...bills} status={question.status} />
            {mayWrite && (
              <div className={styles.buttons}>
                {party.id && (
                  <button
                    type="button"
                    className="nv-button"
                    onClick={() => ask(party, settlePartyQuestion(party))}
                  >
                    Auto Settle Selected Party
                  </button>
                )}
                <button
                  type="button"
                  className="nv-button"
                  onClick={() => ask({ id: 'auto-all' }, settleAllQuestion)}
                >
                  Auto Settle All Parties
                </button>
              </div>
            )}
          </aside>
          <div className={styles.entries}>
            <PartyEntries
              key={party.id}
              hasParty={party.id !== ''}
              status={question.status}
              bills={bills}
              mayWrite={mayWrite}
              unsettle={
                hasPermission('billSettlement', 'remove')
                  ? (record) => ask(record, unsettleQuestion)
                  : undefined
              }
            />
          </div>
        </div>
      </IonContent>
    </IonPage>
  );
}

/** The firm works out what is due without looking at settlements. */
function ModeWarning({ mode }: { mode: string }) {
  // Shown for whatever mode is not BILLWISE, and names that mode. It only informs; settling stays
  // possible.
  return (
    <p className={styles.warning}>
      Settlements are saved, but <strong>Due Payment Calculation Type</strong> is{' '}
      <strong>{mode}</strong> in Firm Settings, so Due Payments reports use ledger balance. Set to{' '}
      <strong>BILLWISE</strong> to show settlements in reports.
    </p>
  );
}
