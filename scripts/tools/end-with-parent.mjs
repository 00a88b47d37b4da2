// A program that outlives the one that started it keeps its port. Loaded with --import.
const parent = process.ppid;
setInterval(() => {
  if (process.ppid !== parent) process.exit(1);
}, 1000).unref();
