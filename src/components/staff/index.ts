export { StaffSlot } from './StaffSlot'
