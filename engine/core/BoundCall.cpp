#include "engine/core/BoundCall.h"
#include "engine/core/Type.h"

namespace engine {

void BoundCall::Run(std::span<const Value> arguments) const {
    Object* object = on;
    if (!object) return;
    Value result;
    bool called = with.IsNothing() ? TryCall(*object, method, arguments, result) || TryCall(*object, method, {}, result)
                                   : TryCall(*object, method, {&with, 1}, result);
    if (!called) ThrowNoMethod(*object, method);
}

}
