import { getDeviceInfo } from '#/platform/device';
import { Env } from './env';

/** Version of the installed program. */
export const getCustomerBinaryVersion = () => getDeviceInfo().binaryVersion;

/** The version that the backend is told, and that it holds against the oldest one that it still serves. */
export const getCustomerRuntimeVersion = () => Env.BUILD_VERSION_NAME || getCustomerBinaryVersion();

export const getWhiteLabelRuntimeVersion = () => Env.MAIN_VERSION || undefined;

export const getBuildCommit = () => Env.BUILD_COMMIT || undefined;

/** "2.3.0 (5.1+abc123)", without the parts that the build doesn't name. */
export function getAppVersionLabel() {
  const build = [getWhiteLabelRuntimeVersion(), getBuildCommit()].filter(Boolean).join('+');
  return build ? `${getCustomerBinaryVersion()} (${build})` : getCustomerBinaryVersion();
}
