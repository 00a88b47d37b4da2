import { type ImageSourcePropType, PixelRatio } from 'react-native';

const pictures = {
  // The logos are the operator's own: each build takes them from its operator's folder.
  logo: require('#tenant/assets/images/logo.png'),
  logoLight: require('#tenant/assets/images/logoLight.png'),
  logoShort: require('#tenant/assets/images/logoShort.png'),
  loginBackground: require('#tenant/assets/images/loginBackground.png'),
  splashscreen: require('#tenant/assets/images/splashscreen.png'),

  defaultBookingMarker: require('#assets/images/marker/bookingDefault.png'),
  searchLocationPin: require('#assets/images/marker/searchLocationPin.png'),
  selectPin: require('#assets/images/marker/selectPin.png'),
  branchDefault: require('#assets/images/branches/default.png'),
  headingIcon: require('#assets/images/HeadingIndicator.png'),

  idealIcon: require('#assets/images/icons/IDEAL_Logo.png'),
  mastercardIcon: require('#assets/images/icons/mastercard.png'),
  visaIcon: require('#assets/images/icons/visa.png'),
  sofortIcon: require('#assets/images/icons/sofort.png'),
  bancontactIcon: require('#assets/images/wallet/bancontact.png'),
  apayaIcon: require('#assets/images/logoQuensel.png'),
  visa: require('#assets/images/wallet/visa.png'),
  mastercard: require('#assets/images/wallet/mastercard.png'),
  amex: require('#assets/images/wallet/amex.png'),
  paypal: require('#assets/images/wallet/paypal.png'),
  applePay: require('#assets/images/wallet/applePay.png'),
  googlePay: require('#assets/images/wallet/googlePay.png'),
  sepa: require('#assets/images/wallet/sepa.png'),
  paymentBackground: require('#assets/images/background/paymentBackground.png'),
  cardDetailsBackground: require('#assets/images/background/cardDetailsBackground.png'),
  iconInsurance: require('#assets/images/icons/insurance.png'),

  slide01: require('#assets/images/tutorial/slide01.png'),
  slide02: require('#assets/images/tutorial/slide02.png'),
  slide03: require('#assets/images/tutorial/slide03.png'),
  slide04: require('#assets/images/tutorial/slide04.png'),
  googleLogo: require('#assets/images/social/googleLogo.png'),
  facebookLogo: require('#assets/images/social/facebookLogo.png'),
};
export type ImageName = keyof typeof pictures;

const density = Math.min(3, Math.ceil(PixelRatio.get()));

/**
 * A packaged picture in the density of the screen. Phones choose the file themselves; a browser gets the
 * address of the plain one, which looks blurred on most screens.
 */
export const sharp = (picture: ImageSourcePropType): ImageSourcePropType =>
  typeof picture === 'object' && 'uri' in picture && density > 1
    ? { ...picture, uri: picture.uri?.replace('.png', `@${density}x.png`) }
    : picture;

/** The app's pictures by their role. Settings and payment methods name them, so the names stay. */
export const Images = Object.fromEntries(
  Object.entries(pictures).map(([name, picture]) => [name, sharp(picture)]),
) as Record<ImageName, ImageSourcePropType>;

/** A picture by a name from the settings: the operator's logo stands in for one that nobody knows. */
export const getImage = (name: string): ImageSourcePropType =>
  Object.hasOwn(Images, name) ? Images[name as ImageName] : Images.logo;
