import './styles.css'
import { watchForUpdates } from './kit/update'
import { startApp } from './start'

watchForUpdates()
void startApp(location.hash.slice(1))

if (import.meta.env.PROD && 'serviceWorker' in navigator) void navigator.serviceWorker.register('/offline.js').catch(console.info)
