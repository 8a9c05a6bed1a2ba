export { plantBoardScreens as default } from '@/business/boards/plant/screens'
