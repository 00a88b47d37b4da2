import { dialogCheck, openDialog } from '../browser/dialog';
import { keptTexts } from '../browser/kept-texts';
import { hasPage } from '../browser/page';
import type { ConsentEntry, ConsentManager } from './types';

export type * from './types';

const processors = [
  { templateId: 'Sk9kb5VoOi-7', dataProcessor: 'Amplitude' },
  { templateId: 'MMgpupdb_', dataProcessor: 'Braze' },
  { templateId: 'Gx9iMF__f', dataProcessor: 'AppsFlyer' },
];

const kept = keptTexts('localStorage', 'rider-consent:');
const ANSWER = 'answer';

const stored = async (): Promise<ConsentEntry[] | null> => JSON.parse((await kept.getItem(ANSWER)) ?? 'null');

async function decide(allowed: (name: string) => boolean) {
  const consents = processors.map((each) => ({ ...each, status: allowed(each.dataProcessor) }));
  await kept.setItem(ANSWER, JSON.stringify(consents));
  return consents;
}

export const consentManager: ConsentManager = {
  configure: async () => {},

  status: async () => {
    const consents = await stored();
    return { shouldCollectConsent: !consents, consents: consents ?? [] };
  },

  showFirstLayer: () => {
    if (!hasPage) return decide(() => true);
    return new Promise((resolve) => {
      openDialog({
        role: 'dialog',
        title: 'May we measure how you use the app?',
        message: 'A stand-in for the consent service.',
        buttons: [
          { text: 'Only what is needed', style: 'cancel', press: () => resolve(decide(() => false)) },
          { text: 'Choose', style: 'cancel', press: () => resolve(consentManager.showSecondLayer()) },
          { text: 'Accept all', press: () => resolve(decide(() => true)) },
        ],
      });
    });
  },

  showSecondLayer: async () => {
    const before = (await stored()) ?? [];
    if (!hasPage) return before;
    const checks = processors.map(({ dataProcessor }) => {
      const allowed = before.some((each) => each.dataProcessor === dataProcessor && each.status);
      return { dataProcessor, ...dialogCheck(dataProcessor, allowed) };
    });
    return new Promise((resolve) => {
      const save = () =>
        resolve(decide((name) => checks.some((each) => each.dataProcessor === name && each.input.checked)));
      openDialog({
        role: 'dialog',
        title: 'Tracking preferences',
        content: checks.map((each) => each.field),
        buttons: [{ text: 'Save', press: save }],
        onCancel: save,
      });
    });
  },
};
