/** Libraries whose licence covers only the service's customers, each with the keys that make the operator one. */
const licensed = { '@braze/react-native-sdk': ['IOS_BRAZE_API_KEY', 'BRAZE_ENDPOINT'] };

/** The libraries that this build must do without, both its program and its native half. */
module.exports = Object.keys(licensed).filter((name) => !licensed[name].every((key) => process.env[key]));
