import './styles.css'
import { startApp } from './start'

void startApp(location.hash.slice(1))

if (import.meta.env.PROD && 'serviceWorker' in navigator) void navigator.serviceWorker.register('/offline.js').catch(console.info)
