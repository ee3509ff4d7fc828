/*
 * Makes three sample follow-ups for the last enquiry of party 1, two with named fields and one
 * with only the raw columns.
 */
import type { Row } from '../books';

/** The first customer has been called three times about the latest enquiry. */
export function sampleFollowUps(enquiries: readonly Readonly<Row>[]): Row[] {
  // Takes the last match by position, so the enquiries must come oldest first. Without a match
  // there are no follow-ups.
  const enquiry = enquiries.findLast(({ party_id }) => party_id === 1);
  if (!enquiry) return [];
  const contact = (id: number, time: string, by: number, note: string) => ({
    id,
    main_ref_id: enquiry.id,
    date_time_col_1: `${enquiry.trans_date} ${time}`,
    i_col_1: by,
    i_col_2: 0,
    t_col_1: note,
  });
  // Repeats the raw columns under readable names and keeps both, adding the caller's name, which
  // the raw row lacks.
  const named = (row: ReturnType<typeof contact>, followup_by_name: string) => ({
    ...row,
    followup_date: row.date_time_col_1,
    followup_by: row.i_col_1,
    followup_by_name,
    followup_status: row.i_col_2,
    followup_note: row.t_col_1,
  });
  return [
    named(contact(1, '09:05:00', 2, 'Wants the goods before the holidays.'), 'Karan Bhatt'),
    // As an older screen has left it.
    contact(2, '09:20:00', 3, 'Asked for a better price on the larger quantity.'),
    named(
      contact(3, '09:40:00', 2, 'Will decide this week.\nCall again on Friday, after 4.'),
      'Karan Bhatt',
    ),
  ];
}
