// State words of connections and addresses.
export default {
  confirmed: 'confirmed',
  connected: 'connected',
  deleting: 'Deleting',
  loading: 'Loading',
  needsAnAddress: 'needs an address',
  none: 'none',
  notConnected: 'not connected',
  off: 'Off',
  on: 'On',
  unconfirmed: 'unconfirmed',
  waitingOnTheLink: 'waiting on the link',
} as const;
