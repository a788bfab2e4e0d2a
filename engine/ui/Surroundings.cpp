#include "engine/ui/Surroundings.h"
#include <vector>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

namespace engine {

Surroundings Surroundings::Of(const SceneObject& element) {
    static std::vector<Ref<ISurround>> around;  // kept for its memory
    element.AllAbove(around);
    Surroundings result;
    for (const Ref<ISurround>& each : around) each->Surround(result);
    return result;
}

static void Describe(TypeBuilder<ISurround>& type) { type.Name("Engine", "ISurround"); }

}

template struct Registered<engine::ISurround>;
