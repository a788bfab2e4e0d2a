#include <benchmark/benchmark.h>
#include "engine/core/Type.h"
#include "engine/scene/frame/Steps.h"

int main(int count, char** arguments) {
    engine::Types::Complete();
    benchmark::Initialize(&count, arguments);
    benchmark::RunSpecifiedBenchmarks();
    engine::Steps::DestroyEverything();
}
