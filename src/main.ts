/*
 * Starts the app with the hash after its '#', and registers the offline worker in production
 * builds only.
 */
import './styles.css'
import { watchTaps } from './kit/taps'
import { watchForUpdates } from './kit/update'
import { startApp } from './start'

watchForUpdates()
watchTaps()
void startApp(location.hash.slice(1))

if (import.meta.env.PROD && 'serviceWorker' in navigator) void navigator.serviceWorker.register('/offline.js').catch(console.info)
