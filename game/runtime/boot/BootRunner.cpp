#include "game/runtime/boot/BootRunner.h"
#include <algorithm>
#include "engine/core/Log.h"
#include "engine/core/Stopwatch.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Scenes.h"
#include "game/runtime/boot/BootStepBase.h"

void BootRunner::Start() { Run(); }

Task<> BootRunner::Run() {
    std::vector<Ref<BootStepBase>> steps;
    Scenes::All(steps);
    std::stable_sort(steps.begin(), steps.end(), [](const auto& a, const auto& b) { return a->Order() < b->Order(); });
    Ref<BootRunner> self = this;
    for (Ref<BootStepBase>& step : steps) {
        if (!step) continue;
        std::string name = step->Text();
#ifdef DEVELOPMENT
        Log::Info("Running step " + name, step);
        Stopwatch stopwatch;
#endif
        Task<> run = step->RunAsync(self);
        co_await run;
#ifdef DEVELOPMENT
        Log::Info("Running step " + name + " took " + std::to_string(static_cast<int64_t>(stopwatch.Milliseconds())) +
                  " miliseconds");
#endif
    }
}

void BootRunner::Describe(TypeBuilder<BootRunner>& type) {
    type.Name("Game", "Zandrel.Core.BootRunner");
    type.Base<ZDBehaviour>();
}
template struct Registered<BootRunner>;
