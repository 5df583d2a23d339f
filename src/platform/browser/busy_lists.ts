/**
 * A virtual list draws its further rows when the browser is idle, and a busy one never is: the list would stop short
 * of its end. With a deadline the library takes a timer for that; only the browser's leaves import this.
 */
import { InteractionManager } from 'react-native';

InteractionManager.setDeadline(16);
