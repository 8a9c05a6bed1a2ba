export { chosenPlaceText, emptyPlace, placeLevels, placeText, type Place } from './place'
export { placeBasis, placeBeingPicked, usePlaceChoice, type PlaceLookups } from './usePlaceChoice'
export { useStepChoice, type Step } from './useStepChoice'
