export { ListItemRentals } from './ride-card';
