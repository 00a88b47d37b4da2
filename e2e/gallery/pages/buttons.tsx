/*
 * Shows the design system's Button in each variant, each size and at full width. The loops read
 * ButtonVariant and ButtonSize at run time, so a value added to either object appears here without
 * a change to the page.
 */
import { Button, ButtonSize, ButtonVariant, Icon } from '#/design';
import { Sample } from '../gallery';

const nothing = () => {};

/**
 * The fullWidth={false} on the first two groups lets several buttons stand side by side; the last
 * sample leaves it out to show the default width. In the size loop the icon takes its colour and
 * size from what the button hands to renderLeftElement, so it follows the label.
 */
export default function Buttons() {
  return (
    <>
      {Object.values(ButtonVariant).map((variant) => (
        <Sample key={variant} name={`${variant}: plain, disabled, loading`}>
          <Button title="Scan" variant={variant} size="medium" fullWidth={false} onPress={nothing} />
          <Button title="Scan" variant={variant} size="medium" fullWidth={false} disabled />
          <Button title="Scan" variant={variant} size="medium" fullWidth={false} isLoading />
        </Sample>
      ))}
      <Sample name="sizes">
        {Object.values(ButtonSize).map((size) => (
          <Button
            key={size}
            title={size}
            size={size}
            fullWidth={false}
            renderLeftElement={({ textColor, fontSize }) => (
              <Icon name="QrScanLine" color={textColor} size={fontSize} />
            )}
            onPress={nothing}
          />
        ))}
      </Sample>
      <Sample name="as wide as the screen, and a title that is too long" stacked>
        <Button title="Reserve for free" onPress={nothing} />
        <Button title="Not now" variant="outline" onPress={nothing} />
        <Button
          title="Continue to the payment of your reservation of a car"
          size="medium"
          onPress={nothing}
        />
      </Sample>
    </>
  );
}
