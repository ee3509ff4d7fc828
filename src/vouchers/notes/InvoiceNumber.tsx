import { closeOutline, searchOutline } from 'ionicons/icons';
import { type KeyboardEvent, useContext, useEffect, useRef, useState } from 'react';
import { responseRows, textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { formatAmount } from '@/core/decimal';
import { isRecord, type JsonRecord } from '@/core/json';
import { recordPath } from '@/core/record-id';
import { useFirmSettings } from '@/core/settings';
import { salesSide } from '@/shared/code-tables/tax-classes';
import type { DocumentValues } from '@/shared/document-form/document-values';
import { noticeTime } from '@/shared/document-form/use-document';
import { notify } from '@/shared/feedback';
import { TextInput } from '@/shared/form/controls';
import { IconButton } from '@/shared/IconButton';
import { useRecord } from '@/shared/reads';
import styles from './InvoiceNumber.module.css';
import { loadReferenceLines, referenceOf } from './invoices';
import { kindOfNote } from './note-kinds';
import { NoteWork } from './note-work';

interface InvoiceNumberProps {
  id: string;
  values: DocumentValues;
}

/** The number of the invoice that a note corrects, found among those of its party. */
export function InvoiceNumber({ id, values }: InvoiceNumberProps) {
  const { party_id, order_type } = values;
  return (
    <>
      {/* No search outlives a change of party or type. */}
      <Search key={`${party_id} ${order_type}`} id={id} values={values} />
      <TakeLines values={values} />
    </>
  );
}
