#include "engine/scene/Send.h"
#include "engine/core/LentList.h"
#include "engine/core/Log.h"
#include "engine/core/Type.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

namespace engine {

int Send(SceneObject& object, std::string_view method, const std::vector<Value>& arguments) {
    int answered = 0;
    LentList<Ref<Component>> components;  // the calls may change the object
    object.AllOn(*components);
    for (const Ref<Component>& component : *components) {
        if (!component) continue;
        try {
            Value result;
            if (TryCall(*component, method, arguments, result)) ++answered;
        } catch (...) {
            ++answered;
            Log::Exception(std::current_exception(), component);
        }
    }
    return answered;
}

}
