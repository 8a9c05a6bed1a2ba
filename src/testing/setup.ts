import '@/polyfills'
import '@/styles.css'
