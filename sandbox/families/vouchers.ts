/*
 * Answers what number a new voucher of a given type would get, together with the series to choose
 * from. The type is looked up first, then adjusted to the desk, and only then are its series and
 * stored rows read.
 */
import { type Api, deskOf, text } from '../desk';
import { ok, refuse } from '../envelope';
import { asNumbered } from '../vouchers/voucher-series';
import { nextNumber, seriesOf, voucherTypeOf } from '../vouchers/voucher-types';

/** The next free number of any voucher: of a prefix, of a series, or of the everyday one. */
export default function vouchers(api: Api): void {
  api.get('/vouchers/next-number', (request) => {
    const desk = deskOf(request);
    const { vou_name_s, trans_prefix, series_id } = request.req.query();
    const known = voucherTypeOf(text(vou_name_s));
    if (!known) throw refuse('Voucher type not found.', 404);
    const type = asNumbered(known, desk);
    const series = seriesOf(type, desk.year, vou_name_s);
    // A prefix outranks a series id, and with neither the first series is taken. A prefix that
    // belongs to no series is still numbered, with a series_id of null.
    const chosen = series.find(({ id, vou_prefix }) =>
      trans_prefix ? vou_prefix === trans_prefix : !series_id || text(id) === series_id,
    );
    const prefix = trans_prefix || chosen?.vou_prefix;
    const next = nextNumber(type, desk.read(type.table), desk.year, prefix);
    return ok({ ...next, series_id: chosen?.id ?? null, series });
  });
}
