// Node's channel reaches all threads, so test files that run side by side would act as tabs of one browser.
Object.assign(globalThis, {
  BroadcastChannel: class {
    postMessage() {}
    close() {}
  },
})
