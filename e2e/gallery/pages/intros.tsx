/*
 * Shows the onboarding intro card twice, once with a second text button and once with a partner's
 * picture, both inside Operator.
 */
import { View } from 'react-native';
import { Images } from '#/design/images';
import { IntroCard } from '#/onboarding/intro-card';
import { Sample } from '../gallery';
import { Operator } from '../operator';

export default function Intros() {
  // Each card sits in a View of fixed height, which stands in for the screen that would otherwise
  // bound it. The one with the picture gets 560 and the other 480, so there are 80 more for the
  // image and its caption.
  return (
    <Operator>
      <Sample name="with a second way on" stacked>
        <View style={{ height: 480 }}>
          <IntroCard
            iconName="briefcase"
            text="Ride for your company"
            description="Your company pays for the rides that you take for it."
            buttonText="Get started"
            hasTextButton
            textButtonText="Join a company"
          />
        </View>
      </Sample>
      <Sample name="with a partner's picture" stacked>
        <View style={{ height: 560 }}>
          <IntroCard
            iconName="shield"
            text="Insurance"
            description="Pay less when something happens to the vehicle."
            buttonText="Get started"
            hasImage
            imageText="POWERED BY"
            imageSource={Images.iconInsurance}
          />
        </View>
      </Sample>
    </Operator>
  );
}
