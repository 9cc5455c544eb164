import { testPage } from '../samples'

testPage('pages/no-content/no-content')
testPage('pages/no-internet/no-internet')
