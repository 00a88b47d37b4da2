import { useAppSelector } from '#/foundation/store';
import { NetworkTimeout } from './network-timeout';
import { NoConnection } from './no-connection';
import { SlowNetwork } from './slow-network';

/**
 * The panels that tell the rider that the network fails, and what can still be done. Each covers those before it.
 */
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
