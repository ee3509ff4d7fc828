/*
 * Makes the table of parties: customers, then suppliers, then the ledgers. Compact tuples are
 * widened by trader into full rows, a few traders get tax deduction or collection added by name,
 * and only then are ids given by position. The delivery addresses are built last, because they
 * look up the ids of their parties by name. Since ids follow from the order of the lists, that
 * order is part of the data.
 */
import { indianStates } from '@/core/lookups/states';
import type { Row } from '../books';
import { gstinOf } from '../gstin';
import { plainParty, sampleLedgers, tdsLedger } from './ledgers';

/**
 * Names the columns that the code reads with a definite type; the remaining ones are reached
 * through Row.
 */
export interface PartyRow extends Row {
  party_category: number;
  party_code: string;
  party_name: string;
  tin_no: string;
  state_id: number;
  credit_days: number;
}

/**
 * Values are told apart by position alone, and all but the last are strings, so the compiler won't
 * notice two that have been swapped.
 */
export type PartyTuple = [
  name: string,
  /** Empty for a party without GST registration. */
  pan: string,
  gstStateCode: string,
  city: string,
  pincode: string,
  address: string,
  contact: string,
  creditDays: number,
];

/**
 * The place in this list becomes both the id and the number in the code. NoteClerk asks for
 * customers 1, 3 and 4 by plain number, so an entry put in further up would give its vouchers to
 * somebody else. The 27 customers take ids 1 to 27.
 */
const customers: PartyTuple[] = [
  [
    'Ambika Electric Stores',
    'AAFFA4127K',
    '24',
    'Ahmedabad',
    '380001',
    '12 Relief Road',
    'Nilesh Patel',
    30,
  ],
  ['Asha Traders', 'ABCPA9081L', '24', 'Surat', '395003', '4 Zampa Bazaar', 'Asha Desai', 15],
  [
    'Bharuch Hardware Mart',
    'AAKFB2210R',
    '24',
    'Bharuch',
    '392001',
    'Station Road',
    'Imran Malek',
    30,
  ],
  [
    'Coastal Marine Works',
    'AADCC7712E',
    '24',
    'Jamnagar',
    '361001',
    '88 Bedi Port Road',
    'Kirit Vora',
    45,
  ],
  [
    'Deccan Facility Services',
    'AAGCD5180H',
    '27',
    'Pune',
    '411001',
    '21 East Street',
    'Rohit Kulkarni',
    30,
  ],
  ['Eklavya Public School', '', '24', 'Gandhinagar', '382010', 'Sector 12', 'Hetal Joshi', 0],
  [
    'Falcon Interiors',
    'AAHFF3391M',
    '27',
    'Mumbai',
    '400050',
    '7 Hill Road, Bandra',
    'Karen Pinto',
    21,
  ],
  [
    'Girnar Agro Centre',
    'ABJPG6620D',
    '24',
    'Junagadh',
    '362001',
    'Kalva Chowk',
    'Bhavesh Sorathia',
    30,
  ],
  [
    'Himalaya Hotel Supplies',
    'AACFH1188Q',
    '08',
    'Udaipur',
    '313001',
    '5 Lake Palace Road',
    'Mahendra Rathore',
    30,
  ],
  ['Indore Tool House', 'AAEFI4402B', '23', 'Indore', '452001', '33 Siyaganj', 'Sanjay Jain', 30],
  ['Jalaram Provision Stores', '', '24', 'Rajkot', '360001', 'Dharmendra Road', 'Vipul Thakkar', 7],
  [
    'Kaveri Projects',
    'AAFCK8834N',
    '29',
    'Bengaluru',
    '560025',
    '18 Residency Road',
    'Deepa Rao',
    45,
  ],
  [
    'Lotus Laboratories',
    'AAACL2907P',
    '24',
    'Vadodara',
    '390010',
    'Makarpura GIDC',
    'Sneha Trivedi',
    30,
  ],
  [
    'Mahavir Electricals',
    'AAJFM7756C',
    '24',
    'Ahmedabad',
    '380021',
    '2 Rakhial Cross Road',
    'Jignesh Mehta',
    30,
  ],
  [
    'Narmada Builders',
    'AAICN3045G',
    '24',
    'Ankleshwar',
    '393002',
    'GIDC Phase 2',
    'Ramesh Vasava',
    60,
  ],
  [
    'Orbit Cooling Solutions',
    'AAKCO9123F',
    '07',
    'New Delhi',
    '110005',
    '14 Karol Bagh',
    'Vikas Arora',
    30,
  ],
  [
    'Prabhat Stationers',
    'AGKPP4478J',
    '24',
    'Nadiad',
    '387001',
    'Santram Road',
    'Dinesh Prajapati',
    15,
  ],
  [
    'Quality Canteen Services',
    'AAGFQ6019A',
    '24',
    'Sanand',
    '382110',
    'Industrial Estate',
    'Farida Shaikh',
    15,
  ],
  [
    'Ratnakar Diamond Tools',
    'AALFR5567T',
    '24',
    'Surat',
    '395006',
    '61 Varachha Road',
    'Hitesh Kakadiya',
    30,
  ],
  [
    'Shree Ganesh Kirana',
    '',
    '24',
    'Anand',
    '388001',
    'Vallabh Vidyanagar Road',
    'Ganesh Parmar',
    7,
  ],
  [
    'Tapi Engineering Works',
    'AABFT2384V',
    '24',
    'Surat',
    '394210',
    'Udhna Main Road',
    'Suresh Lad',
    30,
  ],
  ['Udaan Coaching Classes', '', '27', 'Nashik', '422001', 'College Road', 'Prajakta Wagh', 0],
  [
    'Vindhya Power Systems',
    'AAFCV1490S',
    '23',
    'Bhopal',
    '462011',
    '9 MP Nagar',
    'Alok Shrivastava',
    45,
  ],
  [
    'Western Fabricators',
    'AADFW8271U',
    '24',
    'Vapi',
    '396195',
    'GIDC Char Rasta',
    'Percy Daruwala',
    30,
  ],
  ['Yamuna Estates', 'AAHCY6643W', '09', 'Noida', '201301', 'Sector 18', 'Neha Tyagi', 60],
  [
    'Zenith Packaging',
    'AAJCZ5032X',
    '33',
    'Chennai',
    '600032',
    '27 Guindy Estate',
    'S. Karthik',
    30,
  ],
  ['Walk-in Customer', '', '24', 'Ahmedabad', '380009', 'Counter', '', 0],
];

/**
 * Ids go on from the customers: the ten suppliers are 28 to 37, and the ledgers start at 38 with
 * cash. There is no gap, so one more trader in either list would collide with the cash ledger
 * unless the ledger ids move too.
 */
const suppliers: PartyTuple[] = [
  [
    'Aravalli Cables',
    'AAACA6612Z',
    '08',
    'Jaipur',
    '302013',
    'VKI Area Road 9',
    'Lokesh Sharma',
    45,
  ],
  [
    'Bright Star Lighting',
    'AAFCB3379Y',
    '24',
    'Ahmedabad',
    '382415',
    'Odhav GIDC',
    'Tejas Panchal',
    30,
  ],
  ['Chambal Cement Depot', 'AAGFC9940K', '08', 'Kota', '324005', 'Transport Nagar', 'Om Meena', 15],
  [
    'Dhanlaxmi Paints',
    'AAKFD1856L',
    '24',
    'Vadodara',
    '390016',
    'Gorwa Estate',
    'Kaushal Amin',
    30,
  ],
  [
    'Everest Power Tools',
    'AAECE7205M',
    '27',
    'Thane',
    '400604',
    'Wagle Estate',
    'Milind Gokhale',
    45,
  ],
  [
    'Gokul Oil Mill',
    'AABFG4463N',
    '24',
    'Gondal',
    '360311',
    'National Highway 27',
    'Chirag Dobariya',
    7,
  ],
  [
    'Nilgiri Tea Company',
    'AADCN8018P',
    '33',
    'Coonoor',
    '643101',
    'Bedford Circle',
    'Anitha Thomas',
    21,
  ],
  ['Om Sai Transport', '', '24', 'Ahmedabad', '382210', 'Narol Circle', 'Pravin Gohil', 0],
  [
    'Reliable Switchgear',
    'AAHCR2591Q',
    '27',
    'Mumbai',
    '400072',
    'Saki Vihar Road',
    'Vivek Nair',
    60,
  ],
  [
    'Saurashtra Paper House',
    'AAJFS6734R',
    '24',
    'Rajkot',
    '360002',
    'Gondal Road',
    'Mitesh Kotecha',
    30,
  ],
];

/**
 * Account groups of the two kinds of trader; trader picks one by category.
 */
const sundryDebtors = 27;
const sundryCreditors = 19;

/**
 * Widens a tuple into a row without an id. The number counts within its category, 1 for customers
 * and 2 for suppliers, so C001 and S001 can both exist.
 */
export function trader(tuple: PartyTuple, category: 1 | 2, number: number) {
  const [party_name, pan, stateCode, city, party_pincode, party_address, contact, days] = tuple;
  // Ten digits as long as the last part has five, which holds up to number 656: 10000 + 656 * 137
  // = 99872. The category keeps customers and suppliers with the same number apart.
  const mobile = `98${category}50${String(10000 + number * 137)}`;
  // Each run of characters other than a to z becomes one hyphen, so 'Walk-in Customer' turns into
  // walk-in-customer. The domain ends in .example, which is reserved and belongs to nobody.
  const mail = party_name.toLowerCase().replace(/[^a-z]+/g, '-');
  // The defaults come first so that later fields win. An empty contact also empties the mobile,
  // WhatsApp and mail fields; an empty PAN gives registration type 4 and no GSTIN. A state code
  // that isn't in the lookup ends as state 0.
  return {
    ...plainParty,
    party_category: category,
    party_code: `${category === 1 ? 'C' : 'S'}${String(number).padStart(3, '0')}`,
    party_name,
    contact_person: contact,
    party_mobile: contact ? mobile : '',
    whatsapp_no: contact ? mobile : '',
    party_email: contact ? `accounts@${mail}.example` : '',
    registration_type: pan ? 1 : 4,
    tin_no: pan ? gstinOf(stateCode, pan) : '',
    pan_no: pan,
    group_id: category === 1 ? sundryDebtors : sundryCreditors,
    state_id: indianStates.find(({ code }) => code === stateCode)?.id ?? 0,
    district_name: city,
    city,
    party_address,
    party_pincode,
    credit_days: days,
  };
}

/**
 * Numbering starts again at 1 for the suppliers, whereas the ids given below run on through both
 * lists.
 */
const traders = [
  ...customers.map((tuple, at) => trader(tuple, 1, at + 1)),
  ...suppliers.map((tuple, at) => trader(tuple, 2, at + 1)),
];

/**
 * The rate of 2 is the one that the ledger named by tds_acc_id carries as well; change both
 * together.
 */
const contractor = {
  tds_applicable: 'YES-FROM-START',
  tds_per: 2,
  tds_acc_id: tdsLedger,
  // A resident company.
  tds_class_id: 5,
};
/**
 * Collection of 0.1 with a limit of 5,000,000. No ledger is named here, unlike for the
 * contractors.
 */
const largeBuyer = { tcs_applicable: 'YES-SALES', tcs_per: 0.1, tcs_limit: 5_000_000 };

/**
 * Keys must equal the party names letter by letter; a misspelt one is passed over without an
 * error, and the trader keeps the 'NO' of plainParty. The first three are suppliers, the others
 * customers.
 */
const taxedTraders: Record<string, typeof contractor | typeof largeBuyer> = {
  'Dhanlaxmi Paints': contractor,
  'Reliable Switchgear': contractor,
  'Saurashtra Paper House': contractor,
  'Kaveri Projects': largeBuyer,
  'Prabhat Stationers': largeBuyer,
  'Udaan Coaching Classes': largeBuyer,
};

/**
 * Spreading undefined adds nothing, so traders without an entry stay unchanged. The ledgers bring
 * fixed ids of their own and are appended as they are, not renumbered.
 */
export const parties: PartyRow[] = [
  ...traders.map((party, at) => ({ ...party, ...taxedTraders[party.party_name], id: at + 1 })),
  ...sampleLedgers,
];

type AddressTuple = [
  party: string,
  shipTo: string,
  stateCode: string,
  city: string,
  pin: string,
  address: string,
];

/**
 * A party may have several places, and its name must match one in the list of parties.
 */
const deliveryPlaces: AddressTuple[] = [
  ['Ambika Electric Stores', 'Ambika Godown', '24', 'Ahmedabad', '382405', 'Narol-Aslali Highway'],
  ['Asha Traders', 'Asha Traders Udhna', '24', 'Surat', '394210', '12 Udhna Magdalla Road'],
  ['Asha Traders', 'Asha Traders Navsari', '24', 'Navsari', '396445', 'Station Road'],
  ['Deccan Facility Services', 'Tower B Site Store', '27', 'Pune', '411014', 'Kharadi Bypass'],
  ['Deccan Facility Services', 'Main Store', '27', 'Pune', '411028', 'Hadapsar Estate'],
  ['Kaveri Projects', 'Whitefield Site', '29', 'Bengaluru', '560066', 'ITPL Main Road'],
];

/**
 * Unlike in trader, a party or state that isn't found leaves undefined instead of 0. The city
 * fills both district and village, and only the place called 'Main Store' is a default, so the
 * other parties here have none.
 */
export const deliveryAddresses: Row[] = deliveryPlaces.map(
  ([party, ship_to, stateCode, city, party_pincode, party_address], at) => ({
    id: at + 1,
    party_id: parties.find(({ party_name }) => party_name === party)?.id,
    ship_to,
    tin_no: '',
    country_id: 101,
    state_id: indianStates.find(({ code }) => code === stateCode)?.id,
    district_name: city,
    village_name: city,
    party_pincode,
    distance: 0,
    party_address,
    is_default: ship_to === 'Main Store' ? 1 : 0,
  }),
);
