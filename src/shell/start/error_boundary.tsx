/*
 * Keeps a drawing error from leaving an empty window. React first calls
 * `getDerivedStateFromError`, whose state makes `render` choose the error page over the children,
 * and then `componentDidCatch`, which reports the error. The button clears that state through
 * `reset`, so the children are mounted afresh; if they throw again, the same path brings the page
 * back.
 */
import { Component, type ErrorInfo, type ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { report } from '@/core/report';
import { failureText } from '@/core/server/replies';

interface State {
  hasError: boolean;
  /**
   * Unknown because JavaScript lets code throw something other than an `Error`; `failureText`
   * turns it into words.
   */
  error?: unknown;
  info?: ErrorInfo;
}

/**
 * Takes the place of the whole application when something below fails to draw. Its texts are fixed, since it stands
 * outside the language provider.
 */
export class ErrorBoundary extends Component<{ children: ReactNode }, State> {
  override state: State = { hasError: false };

  /** Builds everything below anew, which reads its stored state again. */
  reset = () => this.setState({ hasError: false, error: undefined, info: undefined });

  /**
   * Side effects belong here, since React calls this once the error page is in place. `setState`
   * merges, so `hasError` and `error` stay as they were.
   */
  override componentDidCatch(error: unknown, info: ErrorInfo) {
    report('drawing', error);
    this.setState({ info });
  }

  override render() {
    if (!this.state.hasError) return this.props.children;
    return (
      <View style={styles.screen}>
        <Text style={styles.sign}>{'\u26A0\uFE0F'}</Text>
        <Text accessibilityRole="header" style={styles.title}>
          {"L'application a rencontre un probleme"}
        </Text>
        <Text style={styles.message}>{failureText(this.state.error, 'Erreur inattendue')}</Text>
        <Pressable accessibilityRole="button" onPress={this.reset} style={styles.button}>
          <Text style={styles.buttonText}>Reessayer</Text>
        </Pressable>
      </View>
    );
  }

  /**
   * Runs while React is still rendering, so it must only compute state and not report or store
   * anything.
   */
  static getDerivedStateFromError(error: unknown): State {
    return { hasError: true, error };
  }
}

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24, backgroundColor: '#0f172a' },
  sign: { fontSize: 56, marginBottom: 16 },
  title: { color: '#ffffff', fontSize: 18, fontWeight: '600', textAlign: 'center' },
  message: { color: '#94a3b8', fontSize: 14, textAlign: 'center', marginTop: 8, marginBottom: 24 },
  button: {
    minHeight: 48,
    justifyContent: 'center',
    paddingHorizontal: 28,
    borderRadius: 10,
    backgroundColor: '#3b82f6',
  },
  buttonText: { color: '#ffffff', fontSize: 15, fontWeight: '600' },
});
