// An error in the log ends the benchmarks with one: then ./bench shows the log.
#include <benchmark/benchmark.h>

#include "engine/core/log.h"

int main(int argc, char** argv) {
  benchmark::Initialize(&argc, argv);
  if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 1;
  return benchmark::RunSpecifiedBenchmarks() == 0 || errorCount() > 0;
}
