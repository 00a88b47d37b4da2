import { View } from 'react-native';
import { Page } from '#/components/layouts';
import {
  ActionBar,
  EmptyState,
  FailureState,
  Figure,
  ListRow,
  Radio,
  Section,
  SkeletonRows,
  StatRow,
  Toggle,
} from '#/design';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { BookingTheme } from '../booking-theme';
import { Sample } from '../gallery';

const nothing = () => {};

/** The texts in the longest language, and in one that runs the other way. */
const german = {
  rates: 'Tarife für dieses Fahrzeug',
  all: 'Alle anzeigen',
  minute: 'Minutentarif',
  minuteInfo: 'Entsperren kostenlos, danach minutengenaue Abrechnung',
  day: 'Tagestarif mit Freikilometern',
  account: 'Konto',
  licence: 'Führerscheinüberprüfung',
  news: 'Benachrichtigungen über Neuigkeiten',
  leave: 'Benutzerkonto löschen',
  distance: 'Entfernung',
  charge: 'Ladestand',
  time: 'Reservierungszeit',
  none: 'Noch keine Buchungen',
  noneInfo: 'Buche ein Fahrzeug im Voraus, dann wartet es zur gewünschten Zeit auf dich.',
  book: 'Fahrzeug vorausbuchen',
  reserve: 'Kostenlos reservieren',
  later: 'Später entscheiden',
  note: 'Danach 0,09 € pro Minute. Du kannst jederzeit abbrechen.',
};
const arabic: typeof german = {
  rates: 'أسعار هذه المركبة',
  all: 'عرض الكل',
  minute: 'سعر الدقيقة',
  minuteInfo: 'فتح القفل مجاني، ثم الحساب بالدقيقة',
  day: 'سعر اليوم',
  account: 'الحساب',
  licence: 'التحقق من رخصة القيادة',
  news: 'إشعارات الأخبار',
  leave: 'حذف الحساب',
  distance: 'المسافة',
  charge: 'الشحن',
  time: 'مدة الحجز',
  none: 'لا توجد حجوزات بعد',
  noneInfo: 'احجز مركبة مسبقًا لتكون بانتظارك في الوقت المطلوب.',
  book: 'احجز مركبة',
  reserve: 'احجز مجانًا',
  later: 'لاحقًا',
  note: 'بعد ذلك 0.09 € للدقيقة. يمكنك الإلغاء في أي وقت.',
};

export default function Pieces() {
  const texts = isRtlSet() ? arabic : german;
  return (
    <>
      <Sample name="a screen with its main action" stacked>
        <BookingTheme>
          <View style={{ height: 640, margin: -16 }}>
            <Page
              footer={
                <ActionBar
                  note={texts.note}
                  main={{ title: texts.reserve, onPress: nothing }}
                  second={{ title: texts.later, onPress: nothing }}
                />
              }
            >
              <StatRow
                items={[
                  { label: texts.distance, value: '1,2 km' },
                  { label: texts.charge, value: '84 %' },
                  { label: texts.time, value: '15:00' },
                ]}
              />
              <Section title={texts.rates} action={{ title: texts.all, onPress: nothing }}>
                <ListRow
                  title={texts.minute}
                  description={texts.minuteInfo}
                  value="0,29 €"
                  LeftElement={<Radio selected aria-hidden />}
                  isChosen
                  onPress={nothing}
                  RightElement={null}
                />
                <ListRow
                  title={texts.day}
                  value="1.149,00 €"
                  LeftElement={<Radio aria-hidden />}
                  isChosen={false}
                  onPress={nothing}
                  RightElement={null}
                />
              </Section>
            </Page>
          </View>
        </BookingTheme>
      </Sample>
      <Section title={texts.account}>
        <ListRow icon="DrivingLicense" title={texts.licence} onPress={nothing} />
        <ListRow
          icon="Notification"
          title={texts.news}
          RightElement={<Toggle size={24} value accessibilityLabel={texts.news} />}
        />
        <ListRow icon="Trash" title={texts.leave} isCritical onPress={nothing} />
      </Section>
      <Sample name="figures">
        <Figure size="small" value="0,29 €" unit="/ min" />
        <Figure value="11,10 €" unit="/ h" />
        <Figure size="large" value="12:04" />
        <Figure size="xLarge" value="84 %" />
      </Sample>
      <Sample name="nothing here" stacked>
        <EmptyState
          icon="CalendarEventLine"
          title={texts.none}
          description={texts.noneInfo}
          action={{ title: texts.book, onPress: nothing }}
        />
      </Sample>
      <Sample name="couldn't be loaded" stacked>
        <FailureState onRetry={nothing} />
      </Sample>
      <Sample name="on its way" stacked>
        <SkeletonRows />
      </Sample>
    </>
  );
}
