import { useState } from 'react';
import { type NewsletterChoices, NewsletterOptions } from '#/auth/newsletter-options';
import { selectCustomer, selectNewsletterOptionsSetting } from '#/backend/auth/selectors';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useAppSelector } from '#/foundation/store';
import { diffNewsletterOptions } from '../newsletter-consent';
import { EditorFrame, type EditorProps } from './frame';

/**
 * The editor for newsletters. It shows what the rider has agreed to, never what the operator proposes to new
 * riders.
 */
export function NewsletterEditor({ onSave }: EditorProps) {
  const { track } = useAnalytics();
  const stored = useAppSelector(selectCustomer).newsletterOptions ?? {};
  const offered = useAppSelector(selectNewsletterOptionsSetting);
  const [choices, setChoices] = useState<NewsletterChoices>(stored);

  const save = () => {
    // A channel that isn't offered any more isn't on the screen either, and stays as it was.
    const kept = Object.entries(stored).filter(([channel]) => !offered[channel]?.enabled);
    const wanted = { ...Object.fromEntries(kept), ...choices };
    const changes = diffNewsletterOptions(stored, wanted);
    for (const change of changes)
      track(AnalyticsEvent.ConsentChoiceSubmitted, { ...change, surface: 'profile' });
    onSave({ newsletterOptions: changes.length ? wanted : stored });
  };
  return (
    <EditorFrame canSave onSave={save}>
      <NewsletterOptions onChange={setChoices} preselect={stored} />
    </EditorFrame>
  );
}
