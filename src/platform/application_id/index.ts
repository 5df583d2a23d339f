/** The installed package's id; a browser has none. */
export { applicationId } from 'expo-application';
