import { useIsFocused } from '@react-navigation/native';
import { StatusBar } from 'expo-status-bar';

/** Makes the phone's status bar white over a dark picture, for as long as no other screen lies on top. */
export const LightStatusBar = () => (useIsFocused() ? <StatusBar style="light" /> : null);
