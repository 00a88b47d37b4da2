import { useAppSelector } from '#/foundation/store';
import { NetworkTimeout } from './network-timeout';
import { NoConnection } from './no-connection';
import { SlowNetwork } from './slow-network';

/** Tell the rider that the network fails, and what can still be done. The later ones cover those before. */
export function NetworkErrors() {
  const isOn = useAppSelector(
    ({ auth }) => auth.settings['network.handling'].additionalNetworkHandling === true,
  );
  return (
    isOn && (
      <>
        <SlowNetwork />
        <NoConnection />
        <NetworkTimeout />
      </>
    )
  );
}
