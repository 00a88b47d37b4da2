export { getDistanceString } from './costs';
export { FixedPrice, TaxTransparency } from './prices';
export { ListItemRentals } from './ride-card';
export { Tag } from './tag';
