import { useEffect, useState } from 'react';
import { selectNewsletterOptionsSetting } from '#/backend/auth/selectors';
import { SwitchRow } from '#/components/forms';
import { useAppSelector } from '#/foundation/store';
import { textOr } from '#/foundation/texts/text';
import { strings } from '#/foundation/texts/translations';

/** The newsletter channels that the rider wants; others are left out. */
export type NewsletterChoices = Record<string, boolean>;

interface NewsletterOptionsProps {
  /** Called with every choice, and at once with what the switches show at first. */
  onChange(choices: NewsletterChoices): void;
  /** What the rider chose before; without it the operator's own proposal shows. */
  preselect?: NewsletterChoices;
}

/** One switch for each newsletter that the operator offers. */
export function NewsletterOptions({ onChange, preselect }: NewsletterOptionsProps) {
  const offered = Object.entries(useAppSelector(selectNewsletterOptionsSetting)).filter(
    ([, { enabled }]) => enabled,
  );
  const [choices, setChoices] = useState(() => {
    const isChosen = ([channel, { selected }]: (typeof offered)[number]) =>
      preselect ? preselect[channel] : selected;
    return Object.fromEntries(offered.filter(isChosen).map(([channel]) => [channel, true]));
  });

  useEffect(() => onChange(choices), [choices]);

  const flip = (channel: string, isOn: boolean) => {
    const { [channel]: _, ...others } = choices;
    setChoices(isOn ? { ...others, [channel]: true } : others);
  };

  return offered.map(([channel]) => (
    <SwitchRow
      key={channel}
      markdownText={textOr(`account.${channel}.text`, strings('Profile.emailNewsletter'))}
      onValueChange={(isOn) => flip(channel, isOn)}
      value={Boolean(choices[channel])}
    />
  ));
}
