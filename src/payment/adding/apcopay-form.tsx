import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { selectPayment } from '#/backend/auth/selectors';
import { Spinner } from '#/components/legacy';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { isEmpty } from '#/foundation/values';
import { WebView } from '#/platform/web-view';
import { getApcoPayment, getBusinessCreditCards, getCreditCards, postApcoPayment } from '../actions';
import { WayToPage } from './way-to-page';

const signs: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' };
const inMarkup = (value: unknown) => String(value ?? '').replace(/[&<>"']/g, (sign) => signs[sign]);

/** A page that leads on to the provider's, which wants to be asked with a form. */
export const buildFormPage = (url: unknown, xml: unknown) =>
  `<!doctype html><html><body><form name="apcopay" id="apcopay" method="post" action="${inMarkup(url)}">` +
  `<input type="hidden" name="params" value="${inMarkup(xml)}">` +
  '<input type="submit" value="Add Credit Card" style="display:none;width:0;height:0"></form></body></html>';

/** This script also runs in the provider's own pages, which have no such form. */
const SUBMIT = 'document.forms.apcopay && document.forms.apcopay.submit()';

/** Operators write the address of their page with "https://" or without. */
const withoutScheme = (address: string) => address.replace(/^https?:\/\//i, '');

/** The provider asks for the card on a page of its own. */
export function ApcoPayForm({ userGroupId }: { userGroupId?: number }) {
  const dispatch = useAppDispatch();
  const setup = useAppSelector(({ payment }) => payment.getApcoPayment.response);
  const isPosting = useAppSelector(({ payment }) => payment.postApcoPayment.inProgress);
  const website = useAppSelector((state) => selectPayment(state).website);
  const [visible, setVisible] = useState(true);
  const isDone = useRef(false);

  useEffect(() => {
    dispatch(getApcoPayment({ userGroupId }));
  }, []);

  const follow = (address: string) => {
    // What stands behind "?" may name the operator's page while the rider is still at the provider's.
    const [place = ''] = address.split('?');
    if (!website || !place.includes(withoutScheme(website)) || isDone.current) return;
    isDone.current = true;
    dispatch(postApcoPayment());
  };
  // The list of cards is loaded only after the operator's answer: before it, the new card may be missing.
  useEffect(() => {
    if (!isDone.current || isPosting) return;
    dispatch(userGroupId ? getBusinessCreditCards({ userGroupId }) : getCreditCards());
  }, [isPosting]);

  if (isEmpty(setup)) return <WayToPage userGroupId={userGroupId} />;
  return (
    <View style={styles.whole}>
      <WebView
        html={buildFormPage(setup.url, setup.xml)}
        script={SUBMIT}
        onAddress={follow}
        onLoadEnd={() => setVisible(false)}
        style={styles.whole}
      />
      {visible && (
        <View pointerEvents="none" style={styles.waiting}>
          <Spinner size={30} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  whole: { flex: 1 },
  waiting: { ...StyleSheet.absoluteFill, justifyContent: 'center' },
});
