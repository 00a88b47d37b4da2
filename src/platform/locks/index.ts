import { BleManager, type Characteristic, type Device } from 'react-native-ble-plx';
import type { GetLockRadio, LockCharacteristic, LockDevice } from './types';

export type * from './types';

const toCharacteristic = (characteristic: Characteristic): LockCharacteristic => ({
  uuid: characteristic.uuid,
  read: async () => (await characteristic.read()).value,
  write: async (value) => {
    await characteristic.writeWithResponse(value);
  },
  subscribe(report) {
    const subscription = characteristic.monitor((error, heard) => report(error, heard?.value ?? null));
    return () => subscription.remove();
  },
});

const toDevice = (device: Device): LockDevice => ({
  id: device.id,
  name: device.name,
  services: async () =>
    (await device.services()).map((service) => ({
      uuid: service.uuid,
      characteristics: async () => (await service.characteristics()).map(toCharacteristic),
    })),
  isConnected: () => device.isConnected(),
  disconnect: async () => {
    await device.cancelConnection();
  },
});

export const getLockRadio: GetLockRadio = () => {
  const manager = new BleManager();
  return {
    state: () => manager.state(),
    scan(_name, report) {
      const fail = (error: Error) => report(error, null);
      manager
        .startDeviceScan(null, { allowDuplicates: false }, (error, device) => {
          if (error || !device) return report(error, null);
          report(null, {
            id: device.id,
            name: device.name,
            connect: async () => {
              const connected = await device.connect({ autoConnect: true, refreshGatt: 'OnConnected' });
              return toDevice(await connected.discoverAllServicesAndCharacteristics());
            },
            letGo: async () => {
              await manager.cancelDeviceConnection(device.id);
            },
          });
        })
        .catch(fail);
      return () => {
        manager.stopDeviceScan().catch(() => {});
      };
    },
  };
};
