import type { Customer, OnboardingStep } from '../../src/foundation/records';
import { kept } from '../engine/kept';
import type { Tenant } from '../tenants/tenant';

export interface Rider {
  id: number;
  tenant: Tenant;
  /** The rider's record that the app gets; everything else here stays with the operator. */
  customer: Customer;
  password?: string;
  /** The connected accounts, each as "GOOGLE:<e-mail>". */
  accounts: string[];
  /** The terms document that the rider accepted last. */
  acceptedTerms: number | null;
  skippedSteps: string[];
  /** Onboarding steps in place of the operator's usual ones, for riders in a special situation. */
  onboarding?: OnboardingStep[];
  events: { type: string; at: number }[];
  /** Phones that the operator can send messages to. */
  devices: string[];
  /** When the account ends, once the rider has asked for that. */
  closesAt?: number;
  /** What is special about a demo rider, as the control page shows it. */
  situation?: string;
}

interface Book {
  riders: Rider[];
  nextId: number;
}

const bookOf = kept((_tenant: Tenant): Book => ({ riders: [], nextId: 501 }));

export const ridersOf = (tenant: Tenant): readonly Rider[] => bookOf(tenant).riders;

/** Ends closed accounts on the day that their riders were told. */
export function settleRiders(tenant: Tenant) {
  const book = bookOf(tenant);
  const now = tenant.clock.now();
  const isOpen = ({ closesAt = Number.POSITIVE_INFINITY }: Rider) => now < closesAt;
  if (!book.riders.every(isOpen)) book.riders = book.riders.filter(isOpen);
}

export type NewRider = Partial<Omit<Rider, 'id' | 'tenant' | 'customer'>> & { customer?: Partial<Customer> };

export function addRider(tenant: Tenant, { customer, ...rest }: NewRider): Rider {
  const book = bookOf(tenant);
  const id = book.nextId++;
  const rider: Rider = {
    id,
    tenant,
    accounts: [],
    acceptedTerms: null,
    skippedSteps: [],
    events: [],
    devices: [],
    ...rest,
    customer: {
      ...newCustomer,
      referralCode: `RIDE${id}`,
      consent: null,
      customProperties: { acceptTermsAndConditions: false, insurance: false },
      newsletterOptions: {},
      fileIds: [],
      ...customer,
      id,
    },
  };
  book.riders.push(rider);
  return rider;
}

const newCustomer = {
  firstName: '',
  lastName: '',
  birthdate: null,
  email: '',
  phone: '',
  country: '',
  street: '',
  houseNumber: '',
  addressAddition: '',
  postcode: '',
  city: '',
  paymentState: 'NONE',
  signupFeeSettled: false,
  licenseVerificationState: 'UNVERIFIED',
  manualVerificationState: 'UNVERIFIED',
  idVerificationState: 'UNVERIFIED',
  customExternalVerificationState: 'UNVERIFIED',
  emailIsVerified: false,
  phoneIsVerified: false,
  receiveNewsletter: false,
  paymentSourceIsAvailable: false,
  co2SavedInG: 0,
  rides: 0,
  ridesKilometers: 0,
  appsFlyerId: null,
};

export const findRider = (tenant: Tenant, test: (rider: Rider) => boolean) => ridersOf(tenant).find(test);

const sameAddress = (one?: string, other?: string) => !!one && one.toLowerCase() === other?.toLowerCase();
export const findByEmail = (tenant: Tenant, email: string) =>
  findRider(tenant, (rider) => sameAddress(rider.customer.email, email));
export const findByPhone = (tenant: Tenant, phone: string) =>
  findRider(tenant, (rider) => rider.customer.phone === phone);
