import { useEffect } from 'react';
import { View } from 'react-native';
import { Button, ToastProvider, useTheme, useToast } from '#/design';
import { Sample } from '../gallery';

/** One store serves every provider, so the first copy of this page shows toasts for all. */
let isFirst = true;

function Controls() {
  const { showError, showSuccess, showInfo, hideToast, hideAllToasts } = useToast();
  useEffect(() => {
    if (!isFirst) return;
    isFirst = false;
    const duration = 'forever';
    showInfo('Covered by three newer ones', { duration });
    showSuccess('Moped 0117 is part of your group', { duration });
    showError('Moped 0118 could not be added', { duration });
    showError('Moped 0119 could not be added');
    const position = 'bottom';
    showInfo('Your group is full, because another rider has just joined it', { position, duration });
  }, []);
  const controls = {
    Fail: () => showError('Moped 0120 could not be added'),
    Succeed: () => showSuccess('Moped 0121 is part of your group', { duration: 1500 }),
    'Hide one': () => hideToast(),
    'Hide all': hideAllToasts,
  };
  return Object.entries(controls).map(([title, onPress]) => (
    <Button key={title} title={title} size="xSmall" fullWidth={false} onPress={onPress} />
  ));
}

export default function Toasts() {
  const { lineHeight } = useTheme().typography.paragraph.small;
  return (
    <Sample name="a stack at the top, one at the bottom">
      <View style={{ width: '100%', height: 16 * lineHeight }}>
        <ToastProvider>
          <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 6 * lineHeight }}>
            <Controls />
          </View>
        </ToastProvider>
      </View>
    </Sample>
  );
}
