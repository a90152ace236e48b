// Each measurement stands beside its plain counterpart, so that one run on one machine compares them.
//   build/benchmarks --benchmark_filter=Label
#include <benchmark/benchmark.h>

BENCHMARK_MAIN();
