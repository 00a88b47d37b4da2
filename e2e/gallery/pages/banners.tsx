import { Banner } from '#/design';
import { Sample } from '../gallery';

export default function Banners() {
  return (
    <>
      <Sample name="title, description and a way out" stacked>
        <Banner backgroundColor="state.warning.lighter" contentColor="state.warning.dark">
          <Banner.Icon name="AlertFill" />
          <Banner.Content>
            <Banner.Title>Your licence is missing</Banner.Title>
            <Banner.Description>Add it before you rent a car.</Banner.Description>
          </Banner.Content>
          <Banner.Dismiss onPress={() => {}} />
        </Banner>
      </Sample>
      <Sample name="with an action" stacked>
        <Banner backgroundColor="state.error.lighter" contentColor="state.error.dark">
          <Banner.Icon name="CloudOff" />
          <Banner.Content>
            <Banner.Description>The terms could not be loaded.</Banner.Description>
          </Banner.Content>
          <Banner.Action label="Retry" onPress={() => {}} backgroundColor="bg.white" />
        </Banner>
      </Sample>
      <Sample name="in the operator's colour" stacked>
        <Banner backgroundColor="brand.base" contentColor="brand.onFill">
          <Banner.Icon name="Clock" />
          <Banner.Content>
            <Banner.Title>Reserved for another 14:58</Banner.Title>
          </Banner.Content>
          <Banner.Action icon="Plus" label="Extend" onPress={() => {}} />
        </Banner>
      </Sample>
    </>
  );
}
