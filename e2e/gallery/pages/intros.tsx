import { View } from 'react-native';
import { IntroCard } from '#/onboarding/intro-card';
import { Sample } from '../gallery';
import { Operator } from '../operator';

export default function Intros() {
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
    </Operator>
  );
}
