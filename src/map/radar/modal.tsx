import { ModalBottom } from '#/components/legacy';
import { OperatorsLight } from '#/components/operators-light';
import { useAppDispatch } from '#/foundation/store';
import { openRadarModal } from '#/rental/actions';
import { RadarTestID } from '../test-ids';
import { RadarContent } from './content';

/** The radar among the older sheets. It closes by itself once the operator has answered. */
export const RadarModal = () => {
  const dispatch = useAppDispatch();
  return (
    <ModalBottom
      isOpen
      backButtonClose
      backdropTransparent
      backdropOpacity={0}
      modalIndicatorTestID={RadarTestID.modalHandle}
      closeModal={() => dispatch(openRadarModal(false))}
      customButtonStyle={{ height: 20 }}
    >
      <OperatorsLight legacy>
        <RadarContent />
      </OperatorsLight>
    </ModalBottom>
  );
};
