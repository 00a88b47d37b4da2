// Ends this program with the one that started it: a program that outlives that one keeps its port. Loaded with
// --import.
const parent = process.ppid;
setInterval(() => {
  if (process.ppid !== parent) process.exit(1);
}, 1000).unref();
